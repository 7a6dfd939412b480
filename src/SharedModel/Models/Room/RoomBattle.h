#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// Power, weapons, modules and crew of a room in a battle.
struct RoomBattle {};

}  // namespace SharedModel
