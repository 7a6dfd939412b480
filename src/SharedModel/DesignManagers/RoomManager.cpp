#include "SharedModel/DesignManagers/RoomManager.h"

#include <algorithm>

#include "Core/Log.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

int RoomManager::AvailableUpgrades(const Room& room) {
    const RoomDesign* const design = room.RoomDesign();
    const std::shared_ptr<Ship> ship = Ship::CurrentShipModel();
    if (!design || !ship) return 0;
    return static_cast<int>(
        std::ranges::count_if(design->NextDesignsOnOffer(ship->ShipLevel()), &RoomDesign::RequirementsMet));
}

void RoomManager::BuyAmmoWithPrePurchase(const ItemDesign& itemDesign, std::shared_ptr<Room> room, int quantity,
                                         std::function<void(bool)> completeAction) {
    const ParseObject cost = itemDesign.ManufactureCostObject() * quantity;
    Core::Log(Core::LogLevel::Info, "Buy Ammo: -totalCost: " + cost.ToString());
    SharedManager::PrePurchaseWithResources(
        cost,
        [&itemDesign, room, quantity, completeAction](const PurchaseResult& result) {
            if (!result.IsSuccess) return completeAction(false);
            BuyAmmoWithReversePurchase(itemDesign, *room, quantity, result.FinalCost, result.UseConversion,
                                       completeAction);
        },
        false);
}

void RoomManager::BuyAmmoWithReversePurchase(const ItemDesign& itemDesign, Room& room, int quantity,
                                             const ParseObject& finalCost, bool useConversion,
                                             std::function<void(bool)> completeAction) {
    const RoomLayout* const place = room.UserRoomLayout();
    if (!place || !place->AmmoLayout) return completeAction(false);
    // Ammunition that needs no time is ordered by itself, any other with everything of its design in the queue.
    const bool isAtOnce = room.Design().IsCarryingSingleAmmo() && itemDesign.BuildTime < 1;
    const int queued = isAtOnce ? 0 : place->AmmoLayout->AmmoManufacture.ItemCount(itemDesign.Id);
    const std::string order = ParseObject(ParseEntity(itemDesign.Id, queued + quantity)).ToParseString(false);
    const std::vector<int> reservations = ParseObjectExtension::ToReserveObjectsOutgoing(
        finalCost, "BuyAmmo-" + itemDesign.ModelId(), Reservations::Release::OnAnyAPIState);
    Services().Requests->BuyAmmo(room.Id, order, reservations, useConversion, std::move(completeAction));
}

void RoomManager::DeleteAmmo(const ItemDesign& itemDesign, Room& room, int quantity,
                             std::function<void(bool)> completeAction) {
    const RoomLayout* const place = room.UserRoomLayout();
    if (!place || !place->AmmoLayout) return completeAction(false);
    const AmmoLayout& ammo = *place->AmmoLayout;
    const ParseObject remaining = (ammo.Ammo + ammo.AmmoManufacture).AddItemReward(itemDesign.Id, -quantity);
    const std::vector<int> reservations = ParseObjectExtension::ToReserveObjectsIncoming(
        itemDesign.ManufactureCostObject() * quantity, "DeleteAmmo", Reservations::Release::OnAnyAPIState);
    Services().Requests->DeleteAmmo(room.Id, remaining.ToParseString(false), reservations, std::move(completeAction));
}

}  // namespace SharedModel
