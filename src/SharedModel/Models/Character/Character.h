#pragma once
#include "SharedModel/Models/Character/CharacterBattle.h"
#include "SharedModel/Models/Character/CharacterEquipment.h"
#include "SharedModel/Models/Character/CharacterProgress.h"
#include "SharedModel/Models/Character/CharacterRecord.h"
#include "SharedModel/Models/Character/CharacterRequirements.h"

namespace SharedModel {

// A crew member, put together from its topics.
struct Character : CharacterRecord, CharacterBattle, CharacterProgress, CharacterEquipment, CharacterRequirements {
    RECORD
};

}  // namespace SharedModel
