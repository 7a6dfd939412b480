#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Finished research and the building of missiles.
struct ShipResearch {};

}  // namespace SharedModel
