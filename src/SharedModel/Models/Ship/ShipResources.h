#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Currencies, costs and loot.
struct ShipResources {};

}  // namespace SharedModel
