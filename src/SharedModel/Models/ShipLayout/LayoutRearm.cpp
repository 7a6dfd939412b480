#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/KorrinHelper.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {
namespace {

int KorrinFor(const Item& stack, int quantityNeeded, const Ship& ship) {
    return KorrinHelper::GetKorrinNeeded(stack, quantityNeeded, ship.User ? ship.User->CurrentVipDesign() : nullptr);
}

}  // namespace

RearmAllAmmoResult LayoutRearm::RearmAllAmmo(const std::shared_ptr<Item>& gas, const std::shared_ptr<Item>& mineral,
                                             const std::shared_ptr<Item>& korrin, const Ship& ship) {
    RearmAllAmmoResult result;
    for (const auto& [roomId, roomLayout] : Self().RoomLayouts()) {
        const Room* room = ship.GetRoom(roomId);
        if (!room || !roomLayout->AmmoLayout) continue;

        // What a gun shot before its upgrade costs as much as its new level asks.
        roomLayout->UpdateBuiltAmmo(room->Design(), DateTimeHelper::UtcNow());
        AmmoLayout& ammo = *roomLayout->AmmoLayout;
        const ParseObject used = ammo.AmmoUsed;
        if (room->Design().MissileDesignId) {
            const GetMaximumAmmoToBuildResult missing = room->Design().GetMaximumAmmoToBuild(ammo.CapacityUsed());
            if (!missing.IsSuccess() || missing.Quantity < 1) continue;
            ammo.AddUsedAmmo(missing.AmmoItemDesignId, missing.Quantity);
        } else if (used.Items.empty()) {
            continue;
        }
        const RearmAmmoByRoomResult rearmed = RearmAmmoByRoom(roomLayout, gas, mineral, ship, korrin);
        if (!rearmed.IsSuccess()) {
            ammo.AmmoUsed = used;
            result.ErrorMessage = rearmed.ErrorMessage;
            return result;
        }
        result.RoomLayouts.push_back(roomLayout);
    }
    if (result.RoomLayouts.empty()) {
        result.ErrorMessage = "Nothing to rearm";
        return result;
    }
    result.Gas = gas;
    result.Mineral = mineral;
    result.Korrin = korrin;
    return result;
}

RearmAmmoByRoomResult LayoutRearm::RearmAmmoByRoom(const std::shared_ptr<RoomLayout>& roomLayout,
                                                   const std::shared_ptr<Item>& gas,
                                                   const std::shared_ptr<Item>& mineral, const Ship& ship,
                                                   const std::shared_ptr<Item>& korrin) {
    RearmAmmoByRoomResult result;
    const auto fail = [&](const char* message) { return result.ErrorMessage = message, result; };
    if (!roomLayout || !roomLayout->AmmoLayout) return fail("Room not found");
    const Room* room = ship.GetRoom(roomLayout->Id);
    if (!room) return fail("Invalid room");

    AmmoLayout& ammo = *roomLayout->AmmoLayout;
    const ParseObject cost = AmmoLayout::CostOf(ammo.UsedAmmoThatFits(room->Design()));
    if (gas->Quantity < cost.Gas() || mineral->Quantity < cost.Mineral()) {
        if (!korrin) return fail("Insufficient resource");
        ParseObject currencies;
        currencies.AddGas(cost.Gas()).AddMineral(cost.Mineral());
        if (!IsKorrinConversionSufficient(currencies, *gas, *mineral, *korrin, ship) ||
            !ConvertKorrinToGasOrMineral(*gas, cost.Gas(), korrin.get(), ship) ||
            !ConvertKorrinToGasOrMineral(*mineral, cost.Mineral(), korrin.get(), ship))
            return fail("Insufficient korrin");
    }
    gas->Quantity -= cost.Gas();
    mineral->Quantity -= cost.Mineral();
    ammo.UpdateRearmAmmo(room->Design());
    result.RoomLayout = roomLayout;
    result.Gas = gas;
    result.Mineral = mineral;
    result.Korrin = korrin;
    return result;
}

RearmAmmoByRoomResult LayoutRearm::RearmAmmoByRoom(int roomId, const std::shared_ptr<Item>& gas,
                                                   const std::shared_ptr<Item>& mineral, const Ship& ship,
                                                   const std::shared_ptr<Item>& korrin) {
    ShipLayout& layout = Self();
    layout.GetRoomLayout(roomId, {}, true);
    return RearmAmmoByRoom(layout.RoomLayouts().Get(roomId), gas, mineral, ship, korrin);
}

ParseObject LayoutRearm::PriceOfAmmo() const {
    ParseObject price;
    for (const auto& [roomId, place] : Self().RoomLayouts())
        if (place->AmmoLayout) price.Add(AmmoLayout::CostOf(place->AmmoLayout->TotalAmmo().Items));
    return price;
}

bool LayoutRearm::IsKorrinConversionSufficient(const ParseObject& cost, const Item& gas, const Item& mineral,
                                               const Item& korrin, const Ship& ship) const {
    int64_t needed = 0;
    for (const ParseEntity& item : cost.Items) {
        if (item.designId != Constant::GAS_ITEM_DESIGN_ID && item.designId != Constant::MINERAL_ITEM_DESIGN_ID)
            throw Core::ArgumentError("unknown resource type for conversion. ItemDesignId=" +
                                      std::to_string(item.designId));
        const Item& stack = item.designId == Constant::GAS_ITEM_DESIGN_ID ? gas : mineral;
        if (stack.Quantity < item.count) needed += KorrinFor(stack, item.count, ship);
    }
    return korrin.Quantity >= needed;
}

bool LayoutRearm::ConvertKorrinToGasOrMineral(Item& stack, int cost, Item* korrin, const Ship& ship) const {
    if (stack.Quantity >= cost) return true;
    if (!korrin) return false;
    const int price = KorrinFor(stack, cost, ship);
    if (korrin->Quantity < price) return false;
    korrin->Quantity -= price;
    stack.Quantity = cost;
    return true;
}

}  // namespace SharedModel
