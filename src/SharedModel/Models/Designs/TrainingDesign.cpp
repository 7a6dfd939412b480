#include "SharedModel/Models/Designs/TrainingDesign.h"

namespace SharedModel {

DESCRIBE(TrainingActionDesign, DesignRecord)
    MEMBERS(TrainingDesignId, TrainingCharacterStatDesignId, MaximumValue)
END

DESCRIBE(TrainingDesign, DesignRecord)
    MEMBERS(TrainingName, GasCost, MineralCost, Duration, RequiredRoomLevel, HpChance, AttackChance, PilotChance,
            RepairChance, WeaponChance, ScienceChance, EngineChance, StaminaChance, AbilityChance, TrainingDescription,
            Rank, RequiredResearchDesignId, RequiredTrainingDesignId, TrainingAnimationStyle, XpChance, Fatigue,
            MinimumGuarantee, CostString, ProfileImageAssetId)
END

}  // namespace SharedModel
