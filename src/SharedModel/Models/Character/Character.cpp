#include "SharedModel/Models/Character/Character.h"

namespace SharedModel {

DESCRIBE(Character, CharacterRecord)
    MEMBER(BattleCharacterHp, NoCopy)
    MEMBERS(Id, CharacterDesignId, CharacterName, Level, Xp, DeploymentDate, ShipId, OwnerShipId, AvailableDate,
            TrainingDesignId, TrainingEndDate, HpImprovement, PilotImprovement, RepairImprovement, WeaponImprovement,
            ScienceImprovement, EngineImprovement, AttackImprovement, AbilityImprovement, StaminaImprovement, Fatigue,
            Flags, TrainingData, CharacterLookJson, DamagePoint, AccuracyPoint, DodgePoint, StaminaPoint, HealthPoint,
            LuckPoint, FireResistancePoint, BiologicalDamageResistancePoint, EMPResistancePoint, ColdResistancePoint,
            EngineeringPoint, WeaponPoint, PilotPoint, SciencePoint, StatPoints, CurrentHp, UpdatedAt, Stars,
            OwnerUsername, PreviousCharacterLayoutJson)
    MEMBER(ImpactActionType, NoCopy, Key("ipat"))
    MEMBER(GroundBattlePositionIndex, NoCopy)
    MEMBER(GroundBattleAiLayouts, NoCopy)
END

}  // namespace SharedModel
