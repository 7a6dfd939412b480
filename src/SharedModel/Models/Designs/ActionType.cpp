#include "SharedModel/Models/Designs/ActionType.h"

namespace SharedModel {

DESCRIBE(ActionType, DesignRecord)
    MEMBERS(ActionTypeName, RoomType, ActionTypeCategory, ActionTypeKey, ActionTypeParameterValue,
            ActionTypeDescription, ActionTypeParameterRelativity, ConditionTypeCategory, RequiredResearchDesignId,
            ConditionTypeParameter, ColorString, OrderIndex, IconAssetId, PrefixDescription)
END

}  // namespace SharedModel
