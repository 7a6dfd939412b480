#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Travel between planets and star systems.
struct ShipTravel {};

}  // namespace SharedModel
