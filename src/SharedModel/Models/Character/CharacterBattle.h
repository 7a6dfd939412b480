#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// The state of a crew member in a battle.
struct CharacterBattle {};

}  // namespace SharedModel
