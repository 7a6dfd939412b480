#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// The names that AbilityDesign::Key can hold.
ENUM(AbilityKey, NONE = 0, FIRST_AID = 1, HEALING_RAIN = 2, RUSH_COMMAND = 3, SYSTEM_HACK = 4, URGENT_REPAIR = 5,
     ULTRA_DISMANTLE = 6, POISON_GAS = 7, CRITICAL_ATTACK = 8, ARSON = 9, TELEPORT = 10, CRYO_BLAST = 11,
     BLAZE_WALK = 12, PHASE_SHIFT = 13, STASIS_SHIELD = 14, BLOODLUST = 15)

// A special ability of crew members. The default one matches no ability.
struct AbilityDesign : DesignBaseModel<AbilityDesign> {
    Text Name = "";
    Text Description = "";
    int Argument = 0;  // the factor of the ability's strength
    Text Key = "";
    int IconAssetId = 0;
    AbilityKey Power() const;    // NONE for a key that no battle knows
    bool IsForBoarders() const;  // it harms rooms, and spares those of the own ship
    bool WorksAnywhere() const;  // also while they walk; the others need the room where they are to stay
    RECORD
};

}  // namespace SharedModel
