#include "SharedModel/Models/Designs/ActionType.h"

#include <algorithm>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(ActionType, DesignRecord)
    MEMBERS(ActionTypeName, RoomType, ActionTypeCategory, ActionTypeKey, ActionTypeParameterValue,
            ActionTypeDescription, ActionTypeParameterRelativity, ConditionTypeCategory, RequiredResearchDesignId,
            ConditionTypeParameter, ColorString, OrderIndex, IconAssetId, PrefixDescription)
    // Unlisted: TargetTag
END

void ActionType::OnInstall() {
    const auto* const named = std::ranges::find(ActionTypeKeys::ByTag, ActionTypeKey.Value(),
                                                &std::pair<std::string_view, std::string_view>::first);
    TargetTag = named == std::end(ActionTypeKeys::ByTag) ? 0 : 1 << (named - ActionTypeKeys::ByTag);
}

bool ActionType::IsAvailable(const Ship& ship) const {
    const int researchDesignId = RequiredResearchDesignId.value_or(0);
    return researchDesignId == 0 || RoomDesign::IsResearchFinished(ship.Researches, researchDesignId);
}

// Actions that pick a kind of enemy target by themselves.
static bool PicksTarget(const ActionType& action) {
    using enum ConditionTypeCategory;
    return action.ActionTypeCategory == ActionTypeCategory::Target &&
           action.ActionTypeKey != ActionTypeKeys::TargetConditionRoom && action.ConditionTypeCategory != YourShip &&
           action.ConditionTypeCategory != OriginRoom && action.ConditionTypeCategory != CurrentRoom;
}

static bool TargetsConditionRoom(const ActionType& action) {
    return action.ActionTypeKey == ActionTypeKeys::TargetConditionRoom;
}

std::vector<const ActionType*> ActionType::ListAllowedRoomActionTypes(const Room* targetRoom,
                                                                      const ConditionType* conditionType,
                                                                      const Ship& ship) {
    using Category = SharedModel::ActionTypeCategory;
    if (!conditionType) return {};
    const RoomDesign* design = targetRoom ? targetRoom->RoomDesign() : nullptr;
    const SharedModel::RoomType type = design ? design->RoomType : SharedModel::RoomType::None;
    const bool weapon = type == SharedModel::RoomType::Weapon || type == SharedModel::RoomType::Carrier ||
                        type == SharedModel::RoomType::StationMissile;
    const bool powered = design && design->MaxSystemPower > 0;
    const bool takesItems = design && design->CanEquipItems() && design->RefillUnitCost < 1;
    const bool conditionRoom =
        weapon && conditionType->ConditionTypeCategory == SharedModel::ConditionTypeCategory::EnemyRoom;

    std::vector<const ActionType*> allowed;
    for (const ActionType* action : AllDesignsList()) {
        if (!action->IsAvailable(ship)) continue;
        const Category category = action->ActionTypeCategory;
        const bool fits[] = {weapon && PicksTarget(*action), powered && category == Category::SetPower,
                             takesItems && category == Category::SetItem,
                             conditionRoom && TargetsConditionRoom(*action),
                             powered && category == Category::SetDoorState};
        allowed.insert(allowed.end(), std::ranges::count(fits, true), action);
    }
    return allowed;
}

GBChangePositionType ActionType::GetChangePositionTypeFromActionKey(std::string_view key) {
    if (key == ActionTypeKeys::GBMoveForward) return GBChangePositionType::Forward;
    if (key == ActionTypeKeys::GBMoveBackward) return GBChangePositionType::Backward;
    if (key == ActionTypeKeys::GBMoveStay) return GBChangePositionType::Stay;
    return GBChangePositionType::None;
}

// ---- Named, but read by nobody ----

std::vector<const ActionType*> ActionType::ListAllowedCharacterActionTypes(const Character* targetCharacter,
                                                                           const ConditionType* conditionType,
                                                                           const Ship& ship) {
    using Category = SharedModel::ConditionTypeCategory;
    if (!conditionType) return {};
    const CharacterDesign* design = targetCharacter ? targetCharacter->CharacterDesign() : nullptr;
    const bool ability = design && design->AbilityDesignId;
    const bool conditionRoom = conditionType->ConditionTypeCategory == Category::EnemyRoom ||
                               (conditionType->ConditionTypeCategory == Category::YourRoom && targetCharacter);

    std::vector<const ActionType*> allowed;
    for (const ActionType* action : AllDesignsList()) {
        if (!action->IsAvailable(ship)) continue;
        const bool fits[] = {PicksTarget(*action), conditionRoom && TargetsConditionRoom(*action),
                             ability && action->ActionTypeCategory == SharedModel::ActionTypeCategory::UseSpecialPower};
        allowed.insert(allowed.end(), std::ranges::count(fits, true), action);
    }
    return allowed;
}

}  // namespace SharedModel
