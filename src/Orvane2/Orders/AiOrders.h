#pragma once
#include <span>

#include "SharedModel/Models/ShipLayout/RoomLayout.h"

// The orders that a room or a crew member follows by itself in battle. An order has a condition and an action; of those
// that ask for the same kind of thing, the first whose condition holds is followed.
namespace SharedModel {
struct Character;
struct Room;
}  // namespace SharedModel

namespace Orvane2 {

ENUM(AIEditTarget, None = 0, Room = 1, Character = 2)

// Whose orders they are: a room's, or a crew member's, wherever they stand.
struct OrdersOwner {
    AIEditTarget Kind = AIEditTarget::None;
    int Id = 0;
    bool operator==(const OrdersOwner&) const = default;

    const SharedModel::Room* Room() const;  // null for a crew member
    std::shared_ptr<SharedModel::Character> Character() const;
    std::string Name() const;
};

// Null once the owner has left the ship.
const std::vector<SharedModel::AILayout>* OrdersOf(const OrdersOwner& owner);
int MaximumOrdersOf(const OrdersOwner& owner);
// Rooms do as their kind does, until a command room tells them what the player wants.
bool FollowsOrders(const OrdersOwner& owner);
std::vector<SharedModel::AILayout> OrdersInBattle(const OrdersOwner& owner);
bool SayTheSame(const SharedModel::AILayout& order, const SharedModel::AILayout& other);
// Where the order stands now that had this place among those before a wait: another device may have changed them
// meanwhile. None once it is gone.
std::optional<int> PlaceNow(const OrdersOwner& owner, std::span<const SharedModel::AILayout> before, int index);

// ---- Changes show at once. When the server refuses one, the orders are again what they are there ----

void AddOrder(const OrdersOwner& owner, int conditionTypeId, int actionTypeId);
void EditOrder(const OrdersOwner& owner, int index, int conditionTypeId, int actionTypeId);
void RemoveOrder(const OrdersOwner& owner, int index);
void MoveOrder(const OrdersOwner& owner, int fromIndex, int toIndex);
// In place of all that the second had. A room takes over what it is able to do.
void CopyOrders(const OrdersOwner& from, const OrdersOwner& to);
std::vector<SharedModel::AILayout> OrdersToCopy(const OrdersOwner& from, const OrdersOwner& to);

// ---- What can be ordered ----

std::vector<const SharedModel::ConditionType*> ConditionsFor(const OrdersOwner& owner);
std::vector<const SharedModel::ActionType*> ActionsFor(const OrdersOwner& owner,
                                                       const SharedModel::ConditionType& condition);

}  // namespace Orvane2
