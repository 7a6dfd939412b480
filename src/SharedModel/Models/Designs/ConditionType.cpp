#include "SharedModel/Models/Designs/ConditionType.h"

#include "Core/Bits.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(ConditionType, DesignRecord)
    MEMBERS(ConditionTypeName, ConditionTypeDescription)
    BITS(ConditionTypeAvailability, SharedModel::ConditionTypeAvailability)
    MEMBERS(ConditionTypeCategory, ConditionTypeComparison, ConditionTypeParameterValue, ConditionTypeKey, RoomType,
            RequiredResearchDesignId, ConditionTypeParameter, ColorString, OrderIndex, IconAssetId, PrefixDescription)
END

bool ConditionType::IsAvailable(const Ship& ship) const {
    const int researchDesignId = RequiredResearchDesignId.value_or(0);
    return researchDesignId == 0 || RoomDesign::IsResearchFinished(ship.Researches, researchDesignId);
}

// ---- Named, but read by nobody ----

std::vector<const ConditionType*> ConditionType::ListAllowedConditionTypes(const Ship& ship) {
    constexpr int crew = static_cast<int>(SharedModel::ConditionTypeAvailability::Character);
    std::vector<const ConditionType*> allowed;
    for (const ConditionType* condition : AllDesignsList())
        if (condition->IsAvailable(ship) && (condition->ConditionTypeAvailability & crew)) allowed.push_back(condition);
    return allowed;
}

}  // namespace SharedModel
