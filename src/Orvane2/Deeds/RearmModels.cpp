#include "Orvane2/Deeds/RearmModels.h"

#include "Orvane2/Deeds/ArmoryModels.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace Orvane2 {

using SharedModel::AmmoLayout;
using SharedModel::ItemDesign;
using SharedModel::RoomDesign;

int RearmDataModel::MissingQuantity() const {
    int missing = 0;
    for (const RearmAmmoDataModel& ammo : RearmAmmoDataModels) missing += ammo.MissingQuantity();
    return missing;
}

// Of what was used only that counts for which there is still room: no more is built, or paid.
static void AddHeldAmmo(RearmDataModel& row, AmmoLayout& held, const RoomDesign& room) {
    const auto models = AmmoDataModel::ParseAmmoLayout(held);
    const SharedModel::ParseEntities fitting = held.UsedAmmoThatFits(room);
    for (const auto& [id, ammo] : models) {
        const SharedModel::ParseEntity* const used = SharedModel::ParseObjectExtensions::TryGet(fitting, id);
        const int present = ammo.QueueAmmoQuantity + ammo.CompletedAmmoQuantity;
        row.RearmAmmoDataModels.push_back({ammo.ItemDesign, present, present + (used ? used->count : 0)});
    }
    row.RearmCostObject = AmmoLayout::CostOf(fitting);
}

static void AddSingleAmmo(RearmDataModel& row, AmmoLayout& held, const RoomDesign& room, const ItemDesign& ammo) {
    held.UpdateBuiltAmmo(room, SharedModel::DateTimeHelper::UtcNow());
    const SharedModel::GetMaximumAmmoToBuildResult missing = room.GetMaximumAmmoToBuild(held.CapacityUsed());
    const int count = missing.IsSuccess() ? missing.Quantity : 0, capacity = room.GetSingleAmmoCapacity();
    row.RearmAmmoDataModels.push_back({&ammo, capacity - count, capacity, true});
    row.RearmCostObject = ammo.ManufactureCostObject() * count;
}

std::optional<RearmDataModel> RearmDataModel::Of(const SharedModel::Room& room, AmmoLayout held) {
    const RoomDesign& design = room.Design();
    if (!design.CanManufactureAmmo()) return std::nullopt;
    RearmDataModel row{.RoomId = room.Id};
    if (const ItemDesign* const ammo = design.CheckAndGetSingleAmmoItemDesign())
        AddSingleAmmo(row, held, design, *ammo);
    else AddHeldAmmo(row, held, design);
    return row.RearmAmmoDataModels.empty() ? std::nullopt : std::optional(std::move(row));
}

std::optional<RearmDataModel> RearmDataModel::GetRearmDataModelForRoomId(const SharedModel::Ship& ship, int roomId) {
    const SharedModel::Room* const room = ship.GetRoom(roomId);
    const SharedModel::RoomLayout* const place = ship.GetRoomLayout(roomId);
    return room && place && place->AmmoLayout ? Of(*room, *place->AmmoLayout) : std::nullopt;
}

std::vector<RearmDataModel> RearmDataModel::GetAll(const SharedModel::Ship& ship) {
    std::vector<RearmDataModel> rows;
    for (const auto& [roomId, place] : ship.ActiveLayout()->RoomLayouts())
        if (auto row = GetRearmDataModelForRoomId(ship, roomId)) rows.push_back(std::move(*row));
    return rows;
}

}  // namespace Orvane2
