#include "SharedModel/Models/Designs/CharacterDesign.h"

namespace SharedModel {

DESCRIBE(CharacterDesign, DesignRecord)
    MEMBERS(CharacterDesignName, GenderType, RaceType, Level, MinShipLevel, Rarity)
    MEMBER(Chance, NoJson)
    MEMBERS(ProgressionType, CharacterDesignDescription, XpRequirementScale, MaxCharacterLevel, TrainingCapacity,
            EquipmentMask, SpeechVoice, SpeechPhrases, SpeechRate, SpeechPitch, Flags, CollectionDesignId)
    MEMBER(DesignNotes, NoJson)
    MEMBERS(MaxCount, SkeletonType, SkeletonAssetId, Tags, DamagePoint, AccuracyPoint, DodgePoint, StaminaPoint,
            HealthPoint, LuckPoint, FireResistancePoint, BiologicalDamageResistancePoint, EMPResistancePoint,
            ColdResistancePoint, EngineeringPoint, WeaponPoint, PilotPoint, SciencePoint, AbilityDesignId, AbilityPoint,
            RandomPoint, InitialSkin, EquipmentTags, Dialog, BonjourText, HDSkeletonAssetId, DrawRequirementString)
END

DESCRIBE(CharacterDesignAction, DesignRecord)
    MEMBERS(CharacterDesignId, CharacterDesignActionIndex, ConditionTypeId, ActionTypeId)
END

DESCRIBE(CharacterPart, DesignRecord)
END

}  // namespace SharedModel
