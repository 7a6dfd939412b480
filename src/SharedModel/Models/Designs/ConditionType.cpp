#include "SharedModel/Models/Designs/ConditionType.h"

namespace SharedModel {

DESCRIBE(ConditionType, DesignRecord)
    MEMBERS(ConditionTypeName, ConditionTypeDescription, ConditionTypeAvailability, ConditionTypeCategory,
            ConditionTypeComparison, ConditionTypeParameterValue, ConditionTypeKey, RoomType, RequiredResearchDesignId,
            ConditionTypeParameter, ColorString, OrderIndex, IconAssetId, PrefixDescription)
END

}  // namespace SharedModel
