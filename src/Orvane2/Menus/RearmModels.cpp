/*
 * Works out for each room how much ammo is there, how much there should be and what the difference
 * costs. A room bound to a single kind is measured against its capacity, others by what was used
 * up. ArmoryMenuPanel takes the row of one room, while GetAll gathers those of the active layout.
 */
#include "Orvane2/Menus/RearmModels.h"

#include "Orvane2/Menus/ArmoryModels.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {

using SharedModel::ItemDesign;
using SharedModel::RoomDesign;
using SharedModel::RoomLayout;

int RearmDataModel::MissingQuantity() const {
    int missing = 0;
    for (const RearmAmmoDataModel& ammo : RearmAmmoDataModels) missing += ammo.MissingQuantity();
    return missing;
}

static void AddHeldAmmo(RearmDataModel& row, RoomLayout& place) {
    for (const auto& [id, ammo] : AmmoDataModel::ParseAmmoLayout(*place.AmmoLayout)) {
        // Queued pieces count as present, so they are not charged again. With 2 queued, 3
        // completed and 4 used, the row says 5 of 9 and the cost is for 4.
        const int present = ammo.QueueAmmoQuantity + ammo.CompletedAmmoQuantity;
        row.RearmAmmoDataModels.push_back({ammo.ItemDesign, present, present + ammo.UsedAmmoQuantity});
        row.RearmCostObject.Add(SharedModel::OrBlank(ammo.ItemDesign).ManufactureCostObject() * ammo.UsedAmmoQuantity);
    }
}

static void AddSingleAmmo(RearmDataModel& row, RoomLayout& place, const RoomDesign& room, const ItemDesign& ammo) {
    // Ammo without a cost adds no entry, so the room ends up with no row.
    if (ammo.ManufactureCostObject().Quantity() <= 0) return;
    // Has to come before CapacityUsed is read, so that the count fits the present moment. It works
    // on the ship's own layout, hence the reference that is not const.
    place.UpdateBuiltAmmo(room, SharedModel::DateTimeHelper::UtcNow());
    const SharedModel::GetMaximumAmmoToBuildResult missing =
        room.GetMaximumAmmoToBuild(place.AmmoLayout->CapacityUsed());
    // A failed result counts as nothing missing. With capacity 10 and 4 missing, the row says 6 of
    // 10.
    const int count = missing.IsSuccess() ? missing.Quantity : 0, capacity = room.GetSingleAmmoCapacity();
    row.RearmAmmoDataModels.push_back({&ammo, capacity - count, capacity, true});
    row.RearmCostObject = ammo.ManufactureCostObject() * count;
}

std::optional<RearmDataModel> RearmDataModel::GetRearmDataModelForRoomId(SharedModel::Ship& ship, int roomId) {
    const SharedModel::Room* const room = ship.GetRoom(roomId);
    RoomLayout* const place = ship.FindRoomLayout(roomId);
    if (!room || !place || !place->AmmoLayout || !room->Design().CanManufactureAmmo()) return std::nullopt;
    RearmDataModel row{.RoomId = roomId};
    if (const ItemDesign* const ammo = room->Design().CheckAndGetSingleAmmoItemDesign())
        AddSingleAmmo(row, *place, room->Design(), *ammo);
    else AddHeldAmmo(row, *place);
    // A full room may still give a row with nothing missing; callers have to ask MissingQuantity.
    return row.RearmAmmoDataModels.empty() ? std::nullopt : std::optional(std::move(row));
}

std::vector<RearmDataModel> RearmDataModel::GetAll(SharedModel::Ship& ship) {
    std::vector<RearmDataModel> rows;
    for (const auto& [roomId, place] : ship.ActiveLayout()->RoomLayouts())
        if (auto row = GetRearmDataModelForRoomId(ship, roomId)) rows.push_back(std::move(*row));
    return rows;
}

}  // namespace Orvane2
