#pragma once
#include <functional>
#include <memory>

namespace SharedModel {

struct ItemDesign;
struct OVServerMessage;
struct ParseObject;
struct Room;

// Room upgrades, and the purchase of ammunition for a room of the player's ship.
struct RoomManager {
    // How many designs the room can become now: upgrades, and switches within its level.
    static int AvailableUpgrades(const Room& room);
    static bool CanBeUpgraded(const Room& room) { return AvailableUpgrades(room) > 0; }

    // Checks that the player can pay, asks about a conversion where that helps, and buys. `completeAction`, which may
    // be empty, hears whether an order went to the server.
    static void BuyAmmoWithPrePurchase(const ItemDesign& itemDesign, std::shared_ptr<Room> room, int quantity,
                                       bool updateAmmoLayout, std::function<void(bool)> completeAction);
    // The purchase itself, after that check. False where the room has nothing of the design on order.
    static bool BuyAmmoWithReversePurchase(const ItemDesign& itemDesign, Room& room, int quantity,
                                           const ParseObject& finalCost, bool useConversion, bool updateAmmoLayout);
    // Removes ammunition from the room and asks the server for the refund.
    static void DeleteAmmo(const ItemDesign& itemDesign, Room& room, int quantity, bool updateAmmoLayout,
                           std::function<void(std::shared_ptr<OVServerMessage>)> completeAction);
};

}  // namespace SharedModel
