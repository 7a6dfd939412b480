#pragma once
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/RoomTypes.h"

namespace SharedModel {

struct Ship;

ENUM(ConditionTypeCategory, YourShip = 0, YourRoom = 1, YourCharacter = 2, EnemyShip = 3, EnemyRoom = 4,
     EnemyCharacter = 5, None = 6, Current = 7, EnemyCraft = 8, TargetRoom = 9, YourCraft = 10, CurrentRoom = 11,
     OriginRoom = 12)
ENUM(ConditionTypeParameter, None = 0, Hp = 1, Shield = 2, Count = 3, FriendlyCount = 4, EnemyCount = 5,
     CloakingDuration = 6, SystemDamage = 7, HullDamage = 8, StunLength = 9, EMPDamage = 10, CharacterDamage = 11,
     FireDamage = 12, BreachChance = 13, Speed = 14, DirectSystemDamage = 15, ShieldDamage = 16, Cost = 17,
     PoweredRoom = 18, FrozenDamage = 19, BioDamage = 20)
ENUM(ConditionTypeComparison, Higher = 0, Lower = 1, Equal = 2, HigherPercentage = 3, LowerPercentage = 4,
     EqualPercentage = 5, NotEqual = 6, HigherOrEqualPercentage = 7, LowerOrEqualPercentage = 8)
// The bits of ConditionType::ConditionTypeAvailability: whose commands may use a condition.
ENUM(ConditionTypeAvailability, Room = 1, Character = 2)

// When an AI command applies.
struct ConditionType : DesignBaseModel<ConditionType> {
    Text ConditionTypeName = "";
    Text ConditionTypeDescription = "";
    int ConditionTypeAvailability = 0;
    SharedModel::ConditionTypeCategory ConditionTypeCategory = SharedModel::ConditionTypeCategory::YourShip;
    SharedModel::ConditionTypeComparison ConditionTypeComparison = SharedModel::ConditionTypeComparison::Higher;
    int ConditionTypeParameterValue = 0;
    Text ConditionTypeKey = "";
    SharedModel::RoomType RoomType = SharedModel::RoomType::None;
    std::optional<int> RequiredResearchDesignId;
    SharedModel::ConditionTypeParameter ConditionTypeParameter = SharedModel::ConditionTypeParameter::None;
    Text ColorString = "";
    int OrderIndex = 0;
    std::optional<int> IconAssetId;
    Text PrefixDescription;

    // Whether the ship has finished the research that unlocks the condition.
    bool IsAvailable(const Ship& ship) const;
    RECORD

    // ---- Named, but read by nobody ----
    // What the commands of crew members may use.
    static std::vector<const ConditionType*> ListAllowedConditionTypes(const Ship& ship);
};

}  // namespace SharedModel
