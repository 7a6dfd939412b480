#include "SharedModel/Models/Designs/ActionType.h"

#include <algorithm>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(ActionType, DesignRecord)
    MEMBERS(ActionTypeName, RoomType, ActionTypeCategory, ActionTypeKey, ActionTypeParameterValue,
            ActionTypeDescription, ActionTypeParameterRelativity, ConditionTypeCategory, RequiredResearchDesignId,
            ConditionTypeParameter, ColorString, OrderIndex, IconAssetId, PrefixDescription)
END

bool ActionType::IsAvailable(const Ship& ship) const {
    return !RequiredResearchDesignId || *RequiredResearchDesignId == 0 ||
           RoomDesign::IsResearchFinished(ship.Researches, *RequiredResearchDesignId);
}

GBChangePositionType ActionType::GetChangePositionTypeFromActionKey(std::string_view key) {
    if (key == ActionTypeKeys::GBMoveForward) return GBChangePositionType::Forward;
    if (key == ActionTypeKeys::GBMoveBackward) return GBChangePositionType::Backward;
    if (key == ActionTypeKeys::GBMoveStay) return GBChangePositionType::Stay;
    return GBChangePositionType::None;
}

}  // namespace SharedModel
