#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Power, shield, evasion and the other numbers that a battle asks for.
struct ShipBattleStats {};

}  // namespace SharedModel
