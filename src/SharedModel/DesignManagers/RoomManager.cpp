#include "SharedModel/DesignManagers/RoomManager.h"

#include <algorithm>

#include "Core/Log.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

int RoomManager::AvailableUpgrades(const Room& room) {
    const RoomDesign* current = room.RoomDesign();
    const std::shared_ptr<Ship> ship = Ship::CurrentShipModel();
    if (!current || !ship) return 0;
    return static_cast<int>(std::ranges::count_if(RoomDesign::AllDesignsList(), [&](const RoomDesign* other) {
        if (other == current || other->MinShipLevel > ship->ShipLevel()) return false;
        const bool isUpgrade =
            other->UpgradeFromRoomDesignId == current->Id && !other->HasFlag(RoomFlags::DontAllowUpgrade);
        const bool isSwitch = other->RootRoomDesignId == current->RootRoomDesignId && other->Level == current->Level &&
                              other->HasFlag(RoomFlags::AllowDesignSwitch);
        return (isUpgrade || isSwitch) && other->RequirementsMet();
    }));
}

void RoomManager::BuyAmmoWithPrePurchase(const ItemDesign& itemDesign, std::shared_ptr<Room> room, int quantity,
                                         bool updateAmmoLayout, std::function<void(bool)> completeAction) {
    const ParseObject cost = itemDesign.ManufactureCostObject() * quantity;
    Core::Log(Core::LogLevel::Info, "Buy Ammo: -totalCost: " + cost.ToString());
    SharedManager::PrePurchaseWithResources(
        cost,
        [&itemDesign, room, quantity, updateAmmoLayout, completeAction](const PurchaseResult& result) {
            const bool bought =
                result.IsSuccess && BuyAmmoWithReversePurchase(itemDesign, *room, quantity, result.FinalCost,
                                                               result.UseConversion, updateAmmoLayout);
            if (completeAction) completeAction(bought);
        },
        false);
}

bool RoomManager::BuyAmmoWithReversePurchase(const ItemDesign& itemDesign, Room& room, int quantity,
                                             const ParseObject& finalCost, bool useConversion, bool updateAmmoLayout) {
    RoomLayout* const place = room.UserRoomLayout();
    if (!place || !place->AmmoLayout) return false;
    if (updateAmmoLayout) place->AmmoLayout->AddManufactureAmmo(itemDesign.Id, quantity);

    // Ammunition that needs no time is ordered by itself, any other with everything of its design in the queue.
    ParseEntity order(itemDesign.Id, quantity);
    if (!room.Design().IsCarryingSingleAmmo() || itemDesign.BuildTime >= 1) {
        const ParseEntity* queued = place->AmmoLayout->GetAmmoManufactureObject(itemDesign.Id);
        order.count = queued ? queued->count : 0;
    }
    if (order.count < 1) return false;

    const std::vector<int> reservations = ParseObjectExtension::ToReserveObjectsOutgoing(
        finalCost, "BuyAmmo-" + itemDesign.ModelId(), Reservations::Release::OnAnyAPIState);
    Services().Requests->BuyAmmo(room.Id, ParseObject(order).ToParseString(false), reservations, useConversion);
    return true;
}

void RoomManager::DeleteAmmo(const ItemDesign& itemDesign, Room& room, int quantity, bool updateAmmoLayout,
                             std::function<void(std::shared_ptr<OVServerMessage>)> completeAction) {
    RoomLayout* const place = room.UserRoomLayout();
    if (!place || !place->AmmoLayout) return;
    if (updateAmmoLayout) place->AmmoLayout->DeleteAmmo(itemDesign, quantity);
    const ParseObject remaining = place->AmmoLayout->Ammo + place->AmmoLayout->AmmoManufacture;
    const std::vector<int> reservations = ParseObjectExtension::ToReserveObjectsIncoming(
        itemDesign.ManufactureCostObject() * quantity, "DeleteAmmo", Reservations::Release::OnAnyAPIState);
    Services().Requests->DeleteAmmo(room.Id, remaining.ToParseString(false), reservations, std::move(completeAction));
}

}  // namespace SharedModel
