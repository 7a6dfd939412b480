#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

// What a crew member wears.
struct CharacterEquipment {};

}  // namespace SharedModel
