#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Construction drones, lent crew and other questions.
struct ShipQueries {};

}  // namespace SharedModel
