#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Lifts, the walk map and the grid on which the crew finds its way.
struct ShipPaths {};

}  // namespace SharedModel
