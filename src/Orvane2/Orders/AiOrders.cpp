#include "Orvane2/Orders/AiOrders.h"

#include <algorithm>

#include "Orvane2/Api/AiOrderOperations.h"
#include "Orvane2/Api/UndoIfRefused.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAction.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {

using SharedModel::AILayout, SharedModel::ActionType, SharedModel::ConditionType, SharedModel::Ship;

// ---- Whose they are ----

const SharedModel::Room* OrdersOwner::Room() const {
    return Kind == AIEditTarget::Room ? PlayersShip().GetRoom(Id) : nullptr;
}

std::shared_ptr<SharedModel::Character> OrdersOwner::Character() const {
    return Kind == AIEditTarget::Character ? Deeds::CrewMember(Id) : nullptr;
}

std::string OrdersOwner::Name() const {
    const SharedModel::Room* const room = Room();
    const auto member = Character();
    return room ? room->Design().RoomNameOnly() : member ? member->FullName() : "";
}

const std::vector<AILayout>* OrdersOf(const OrdersOwner& owner) {
    if (owner.Kind == AIEditTarget::Character) {
        const SharedModel::CharacterLayout* const place = PlayersShip().GetCharacterLayout(owner.Id);
        return place ? &place->AILayouts : nullptr;
    }
    const SharedModel::RoomLayout* const place = PlayersShip().FindRoomLayout(owner.Id);
    return place ? &place->AILayouts : nullptr;
}

int MaximumOrdersOf(const OrdersOwner& owner) {
    return owner.Kind == AIEditTarget::Room ? PlayersShip().MaximumAICommands() : PlayersShip().MaximumCrewAICommands();
}

bool FollowsOrders(const OrdersOwner& owner) {
    return owner.Kind == AIEditTarget::Character || PlayersShip().HasRoomOfType(SharedModel::RoomType::Command);
}

std::vector<AILayout> OrdersInBattle(const OrdersOwner& owner) {
    const SharedModel::Room* const room = owner.Room();
    if (room && !FollowsOrders(owner)) return SharedModel::RoomDesignAction::DefaultCommands(room->RoomDesignId);
    const std::vector<AILayout>* const orders = OrdersOf(owner);
    return orders ? *orders : std::vector<AILayout>();
}

bool SayTheSame(const AILayout& order, const AILayout& other) {
    return order.ConditionTypeId == other.ConditionTypeId && order.ActionTypeId == other.ActionTypeId;
}

// Of several that say the same, nobody knows which one is gone: it may be this one.
std::optional<int> PlaceNow(const OrdersOwner& owner, std::span<const AILayout> before, int index) {
    const auto placesIn = [&](std::span<const AILayout> orders) {
        std::vector<int> places;
        for (size_t i = 0; i < orders.size(); ++i)
            if (SayTheSame(orders[i], before[index])) places.push_back(static_cast<int>(i));
        return places;
    };
    const std::vector<AILayout>* const orders = OrdersOf(owner);
    if (!orders) return {};
    const std::vector<int> old = placesIn(before), now = placesIn(*orders);
    if (now.size() < old.size()) return {};
    return now[std::ranges::find(old, index) - old.begin()];
}

// The room that the requests speak of; 0 for none.
static int RoomIdOf(const OrdersOwner& owner) {
    if (owner.Kind == AIEditTarget::Room) return owner.Id;
    const SharedModel::RoomLayout* const place = PlayersShip().GetCharacterRoomLayout(owner.Id);
    return place ? place->Id : 0;
}

// ---- Changes ----

// Later changes speak of places in the list, so that a single one cannot be taken back by itself.
template <class T>
static void Tell(int roomId, Engine::Operation<Answer<T>> asked) {
    UndoIfRefused(std::move(asked), [](Ship&) {}, {roomId});
}

void AddOrder(const OrdersOwner& owner, int conditionTypeId, int actionTypeId) {
    const int room = RoomIdOf(owner);
    if (owner.Kind == AIEditTarget::Room) {
        PlayersShip().AddRoomLayoutAction(room, conditionTypeId, actionTypeId);
        Tell(room, CreateRoomAction(room, actionTypeId, conditionTypeId));
    } else {
        PlayersShip().AddCharacterLayoutAction(room, owner.Id, conditionTypeId, actionTypeId);
        Tell(room, CreateCharacterAction(room, owner.Id, actionTypeId, conditionTypeId));
    }
}

void EditOrder(const OrdersOwner& owner, int index, int conditionTypeId, int actionTypeId) {
    const int room = RoomIdOf(owner);
    if (owner.Kind == AIEditTarget::Room) {
        PlayersShip().EditRoomLayoutAction(room, index, conditionTypeId, actionTypeId);
        Tell(room, EditRoomAction(room, index, actionTypeId, conditionTypeId));
    } else {
        PlayersShip().EditCharacterLayoutAction(room, owner.Id, index, conditionTypeId, actionTypeId);
        Tell(room, EditCharacterAction(room, owner.Id, index, actionTypeId, conditionTypeId));
    }
}

void RemoveOrder(const OrdersOwner& owner, int index) {
    const int room = RoomIdOf(owner);
    if (owner.Kind == AIEditTarget::Room) {
        PlayersShip().RemoveRoomLayoutAction(room, index);
        Tell(room, DeleteRoomAction(room, index));
    } else {
        PlayersShip().RemoveCharacterLayoutAction(room, owner.Id, index);
        PlayersShip().MoveCharacterLayoutAction(room, owner.Id, 0, 0);  // counts the others anew
        Tell(room, DeleteCharacterAction(room, owner.Id, index));
    }
}

void MoveOrder(const OrdersOwner& owner, int fromIndex, int toIndex) {
    const int room = RoomIdOf(owner);
    if (owner.Kind == AIEditTarget::Room) {
        PlayersShip().MoveRoomLayoutAction(room, fromIndex, toIndex);
        Tell(room, MoveRoomAction(room, fromIndex, toIndex));
    } else {
        PlayersShip().MoveCharacterLayoutAction(room, owner.Id, fromIndex, toIndex);
        Tell(room, MoveCharacterAction(room, owner.Id, fromIndex, toIndex));
    }
}

void CopyOrders(const OrdersOwner& from, const OrdersOwner& to) {
    const int source = RoomIdOf(from), target = RoomIdOf(to);
    if (to.Kind == AIEditTarget::Room) {
        PlayersShip().CopyRoomLayoutAction(source, target);
        Tell(target, CopyRoomAction(source, target));
    } else {
        PlayersShip().CopyCharacterLayoutAction(source, from.Id, target, to.Id);
        Tell(target, CopyCharacterAction(source, from.Id, target, to.Id));
    }
}

std::vector<AILayout> OrdersToCopy(const OrdersOwner& from, const OrdersOwner& to) {
    if (to.Kind == AIEditTarget::Room) return PlayersShip().ListAILayoutsToCopy(from.Id, to.Id);
    const std::vector<AILayout>* const orders = OrdersOf(from);
    return orders ? *orders : std::vector<AILayout>();
}

// ---- What can be ordered ----

std::vector<const ConditionType*> ConditionsFor(const OrdersOwner& owner) {
    using enum SharedModel::ConditionTypeAvailability;
    const int needed = static_cast<int>(owner.Kind == AIEditTarget::Room ? Room : Character);
    std::vector<const ConditionType*> conditions;
    for (const ConditionType* const condition : ConditionType::AllDesignsList())
        if (condition->IsAvailable(PlayersShip()) && (condition->ConditionTypeAvailability & needed))
            conditions.push_back(condition);
    return conditions;
}

static bool MayDo(const SharedModel::CharacterDesign& member, const ActionType& action,
                  const ConditionType& condition) {
    using enum SharedModel::ConditionTypeCategory;
    if (action.ActionTypeKey == SharedModel::ActionTypeKeys::TargetConditionRoom)
        return condition.ConditionTypeCategory == YourRoom || condition.ConditionTypeCategory == EnemyRoom;
    return action.ActionTypeCategory == SharedModel::ActionTypeCategory::Target ||
           (action.ActionTypeCategory == SharedModel::ActionTypeCategory::UseSpecialPower && member.AbilityDesignId);
}

std::vector<const ActionType*> ActionsFor(const OrdersOwner& owner, const ConditionType& condition) {
    if (const SharedModel::Room* const room = owner.Room())
        return ActionType::ListAllowedRoomActionTypes(room, &condition, PlayersShip());
    const auto member = owner.Character();
    std::vector<const ActionType*> actions;
    for (const ActionType* const action : ActionType::AllDesignsList())
        if (member && action->IsAvailable(PlayersShip()) && MayDo(member->Design(), *action, condition))
            actions.push_back(action);
    return actions;
}

}  // namespace Orvane2
