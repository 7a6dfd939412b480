#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// The bonuses of room combos and layouts.
struct ShipBonuses {};

}  // namespace SharedModel
