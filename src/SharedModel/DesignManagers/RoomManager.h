#pragma once
#include <functional>
#include <memory>

namespace SharedModel {

struct ItemDesign;
struct ParseObject;
struct Room;

// Room upgrades, and the purchase of ammunition for a room of the player's ship.
struct RoomManager {
    // How many designs the room can become now: upgrades, and switches within its level.
    static int AvailableUpgrades(const Room& room);
    static bool CanBeUpgraded(const Room& room) { return AvailableUpgrades(room) > 0; }

    // These leave the room's record to the server's answer. `completeAction` hears whether it agreed.

    // Checks that the player can pay, asks about a conversion where that helps, and buys.
    static void BuyAmmoWithPrePurchase(const ItemDesign& itemDesign, std::shared_ptr<Room> room, int quantity,
                                       std::function<void(bool)> completeAction);
    // The purchase itself, after that check.
    static void BuyAmmoWithReversePurchase(const ItemDesign& itemDesign, Room& room, int quantity,
                                           const ParseObject& finalCost, bool useConversion,
                                           std::function<void(bool)> completeAction);
    // Removes ammunition from the room, for a refund.
    static void DeleteAmmo(const ItemDesign& itemDesign, Room& room, int quantity,
                           std::function<void(bool)> completeAction);
};

}  // namespace SharedModel
