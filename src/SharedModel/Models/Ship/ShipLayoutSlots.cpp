#include "SharedModel/Models/Ship/ShipLayoutSlots.h"

#include <algorithm>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

static constexpr const char* NotFound = "Ship Layout is not found";

static std::shared_ptr<ShipLayout> FindTemplate(const Ship& ship, int shipLayoutId) {
    for (const std::shared_ptr<ShipLayout>& layout : Each(ship.ShipLayouts))
        if (layout->Id == shipLayoutId && layout->ShipId == ship.Id &&
            layout->ShipLayoutType == ShipLayoutType::TEMPLATE)
            return layout;
    return nullptr;
}

// An arrangement that shares nothing with the layout.
static std::shared_ptr<ShipLayoutJson> CopyArrangement(const ShipLayout& layout) {
    auto copy = std::make_shared<ShipLayoutJson>();
    if (layout.Json) Core::ReadJson(layout.Json->ToJson(), *copy);
    return copy;
}

int ShipLayoutSlots::GetShipLayoutCapacity() const { return Self().HighestResearched(ResearchDesignType::ShipLayout); }

BuyShipLayoutResult ShipLayoutSlots::BuyShipLayout() {
    const std::shared_ptr<ShipLayout>& active = Self().ActiveLayout();
    const auto& layouts = Each(Self().ShipLayouts);
    const auto templates = std::ranges::count(layouts, ShipLayoutType::TEMPLATE, &ShipLayout::ShipLayoutType);
    if (!active || templates >= GetShipLayoutCapacity()) return {{false, "Ship Layout reach limit"}};

    auto bought = std::make_shared<ShipLayout>();  // the server gives it its id
    bought->ShipLayoutType = ShipLayoutType::TEMPLATE;
    bought->UpdatedAt = Core::Clock::UtcNow();
    bought->Name = "Layout_" + std::to_string(layouts.size() + 1);
    bought->Json = CopyArrangement(*active);
    bought->ShipDesignId = active->ShipDesignId;
    bought->ShipId = Self().Id;
    if (!Self().ShipLayouts) Self().ShipLayouts = MakeList<ShipLayout>();
    Self().ShipLayouts->push_back(bought);
    return {{true, "Ship layout purchased"}, bought};
}

SaveShipLayoutResult ShipLayoutSlots::SaveShipLayout(int shipLayoutId) {
    const std::shared_ptr<ShipLayout> saved = FindTemplate(Self(), shipLayoutId);
    if (!saved || !Self().ActiveLayout()) return {{false, NotFound}};
    saved->Json = CopyArrangement(*Self().ActiveLayout());
    saved->UpdatedAt = Core::Clock::UtcNow();
    return {{true, "Ship layout is saved"}, saved};
}

DeleteShipLayoutResult ShipLayoutSlots::DeleteShipLayout(int shipLayoutId) {
    const std::shared_ptr<ShipLayout> deleted = FindTemplate(Self(), shipLayoutId);
    if (!deleted) return {{false, NotFound}};
    std::erase(*Self().ShipLayouts, deleted);
    return {{true, "Ship Layout removed"}, deleted};
}

EditShipLayoutNameResult ShipLayoutSlots::EditShipLayoutName(int shipLayoutId, Text name) {
    for (const std::shared_ptr<ShipLayout>& layout : Each(Self().ShipLayouts)) {
        if (layout->Id != shipLayoutId || layout->ShipId != Self().Id) continue;
        layout->Name = std::move(name);
        return {{true, "Ship layout successfully changed"}, layout};
    }
    return {{false, NotFound}};
}

// ---- Loading ----

namespace {
// The ammunition of the present rooms on its way into those of another layout.
struct Stocks {
    ParseObject Ready, Ordered;

    // Gives a room what it wants and has space for; tells how much of it is missing.
    int Give(AmmoLayout& room, int capacity, const ParseEntity& wanted) {
        const int space = OrBlank(wanted.ItemDesign()).ItemSpace;
        int missing = wanted.count;
        const auto give = [&](ParseObject& stock, ParseObject& list) {
            const int places = space > 0 ? (capacity - room.CapacityUsed()) / space : missing;
            const int given = std::clamp(stock.ItemCount(wanted.designId), 0, std::clamp(places, 0, missing));
            stock.AddItemReward(wanted.designId, -given);
            list.AddItemReward(wanted.designId, given);
            missing -= given;
        };
        give(Ready, room.Ammo);
        give(Ordered, room.AmmoManufacture);
        return missing;
    }
};
}  // namespace

// What the template held counts as shot where the ship does not have it: rearming pays for it. What no room of the
// template asked for stays in its own.
static void MoveAmmunition(const Ship& ship, ShipLayout& to) {
    Stocks stocks;
    const std::vector<std::shared_ptr<RoomLayout>> present = ship.ActiveRoomLayoutsToList();
    for (const std::shared_ptr<RoomLayout>& place : present) {
        ship.GetRoomLayout(place->Id);  // builds up to now
        if (!place->AmmoLayout) continue;
        stocks.Ready.Add(place->AmmoLayout->Ammo);
        stocks.Ordered.Add(place->AmmoLayout->AmmoManufacture);
    }
    const auto capacityOf = [&](int roomId) {
        const Room* const room = ship.GetRoom(roomId);
        return room ? room->Design().Capacity : 0;
    };
    for (auto& [roomId, place] : to.RoomLayouts()) {
        if (!place->AmmoLayout) continue;
        const AmmoLayout held = std::exchange(*place->AmmoLayout, {});
        for (const ParseEntity& wanted : held.TotalAmmo().Merge(held.AmmoUsed).Items)
            place->AmmoLayout->AmmoUsed.AddItemReward(wanted.designId,
                                                      stocks.Give(*place->AmmoLayout, capacityOf(roomId), wanted));
    }
    for (const std::shared_ptr<RoomLayout>& place : present) {
        RoomLayout* const same = to.GetRoomLayout(place->Id);
        if (!same || !place->AmmoLayout) continue;
        if (!same->AmmoLayout) same->AmmoLayout = AmmoLayout();
        const ParseObject held = place->AmmoLayout->TotalAmmo();
        for (const ParseEntity& own : held.Items) stocks.Give(*same->AmmoLayout, capacityOf(place->Id), own);
    }
}

// Modules are items of the ship, and a layout only says where they are. So an entry stays while a unit of its item is
// left, else it takes a unit of the design before it, else it goes.
static void FitModules(const Ship& ship, ShipLayout& layout) {
    OrderedMap<int, int> fitted;  // units by item
    const auto take = [&](const Item* item) {
        if (!item || item->Quantity <= fitted.Get(item->Id)) return false;
        ++fitted[item->Id];
        return true;
    };
    for (auto& [roomId, room] : layout.RoomLayouts())
        std::erase_if(room->ItemLayouts, [&](ItemLayout& entry) {
            if (take(ship.GetItem(entry.Id))) return false;
            const ItemDesign* const before = OrBlank(entry.ItemDesign()).ParentDesign();
            const Item* const substitute = before ? ship.GetItemByItemDesignId(before->Id) : nullptr;
            if (!take(substitute)) return true;
            entry = {substitute->Id, substitute->ItemDesignId};
            return false;
        });
}

// Rooms go on being built or upgraded, whatever the template remembers.
static void KeepConstruction(const Ship& ship, ShipLayout& layout) {
    for (auto& [roomId, room] : layout.RoomLayouts()) {
        const RoomLayout* const present = ship.FindRoomLayout(roomId);
        room->RoomLayoutStatus = present ? present->RoomLayoutStatus : RoomStatus::Normal;
        room->ConstructionEndDate = present ? present->ConstructionEndDate : std::nullopt;
    }
}

// Rooms and crew without a place in the new layout keep what they did and wore, as if they had been stored.
static void RememberOrders(const Ship& ship, const ShipLayout& from, const ShipLayout& to) {
    for (const auto& [roomId, place] : from.RoomLayouts()) {
        if (Room* const room = ship.GetRoom(roomId)) room->PreviousAILayoutsJson = place->AILayouts;
        for (const auto& [characterId, entry] : place->CharacterLayouts)
            if (Character* const member = ship.GetCharacter(characterId);
                member && !to.GetCharacterRoomLayout(member->Id))
                member->PreviousCharacterLayoutJson = entry;
    }
}

// A room that leaves keeps what it has made, and one that comes begins now.
static void SettleProduction(const Ship& ship, const ShipLayout& from, const ShipLayout& to) {
    for (const std::shared_ptr<Room>& room : Each(ship.Rooms)) {
        const bool wasOnBoard = from.GetRoomLayout(room->Id), isOnBoard = to.GetRoomLayout(room->Id);
        if (room->Design().ManufactureRate <= 0 || wasOnBoard == isOnBoard) continue;
        if (wasOnBoard) room->Manufactured = room->ManufacturedBy(ship.Now());
        room->ManufactureStartDate = ship.Now();
    }
}

// Guests carry and do what their owner has told them, whatever the layout remembers of an earlier visit.
static void KeepAsTheyCame(const Ship& ship, const Character& guest, CharacterLayout& entry) {
    const CharacterLayout* present = ship.GetCharacterLayout(guest.Id);
    if (!present) present = guest.PreviousCharacterLayoutJson.get();
    if (!present) return;
    entry.ItemLayouts = present->ItemLayouts;
    entry.AILayouts = present->AILayouts;
}

// Clothes are items of the ship, too: each is worn as long as there is one of it.
static void DressCrew(const Ship& ship, ShipLayout& layout) {
    OrderedMap<int, int> worn;  // units by item
    for (auto& [roomId, place] : layout.RoomLayouts())
        for (auto& [characterId, entry] : place->CharacterLayouts) {
            Character* const member = ship.GetCharacter(characterId);
            if (!member) continue;
            if (member->IsBorrowedCrew()) {
                KeepAsTheyCame(ship, *member, *entry);
                continue;
            }
            std::vector<const ItemDesign*> clothes;
            std::erase_if(entry->ItemLayouts, [&](const ItemLayout& piece) {
                const Item* const item = ship.GetItem(piece.Id);
                if (!item || item->Quantity <= worn.Get(item->Id)) return true;
                ++worn[item->Id];
                if (item->ItemDesign()) clothes.push_back(item->ItemDesign());
                return false;
            });
            member->RemoveAllItemCharacterLooks();
            member->RefreshEquipmentCharacterLookJson(clothes);
        }
}

void ShipLayoutSlots::RemoveNonExistCharactersFromLayout(ShipLayout& layout) const {
    for (auto& [roomId, room] : layout.RoomLayouts())
        room->CharacterLayouts.EraseIf([this](const auto& entry) { return !Self().GetCharacter(entry.first); });
}

SwapItemShipLayoutResult ShipLayoutSlots::SwapItemShipLayout(std::shared_ptr<ShipLayout> templateLayout) {
    MoveAmmunition(Self(), *templateLayout);
    FitModules(Self(), *templateLayout);
    return {{true, {}}, {}, std::move(templateLayout)};
}

ValidateShipLayoutChangeResult ShipLayoutSlots::ValidateShipLayoutChange(const ShipLayout& templateLayout) const {
    ShipLayout layout;
    layout.Json = CopyArrangement(templateLayout);
    FitModules(Self(), layout);

    ValidateShipLayoutChangeResult result;
    result.IsSuccess = true;
    for (const std::shared_ptr<RoomLayout>& room : Self().ActiveRoomLayoutsToList())
        if (room->HasBuilders() && !layout.GetRoomLayout(room->Id)) result.ConflictingRoomLayouts.push_back(room);
    const double conflicts = static_cast<double>(result.ConflictingRoomLayouts.size());
    result.ApplicablePercentage =
        layout.RoomLayouts().empty() ? !conflicts : 1 - conflicts / static_cast<double>(layout.RoomLayouts().size());
    if (conflicts > 0) return result;
    for (const auto& [roomId, room] : layout.RoomLayouts()) {
        auto validated = std::make_shared<RoomLayout>();
        validated->Id = room->Id;
        validated->Row = room->Row;
        validated->Column = room->Column;
        validated->CharacterLayouts = room->CharacterLayouts;
        validated->ItemLayouts = room->ItemLayouts;
        validated->AILayouts = room->AILayouts;
        result.ValidatedRoomLayouts.Set(roomId, std::move(validated));
    }
    return result;
}

LoadShipLayoutResult ShipLayoutSlots::LoadShipLayout(int shipLayoutId) {
    const std::shared_ptr<ShipLayout> loaded = FindTemplate(Self(), shipLayoutId);
    if (!loaded) return {{false, NotFound}};
    if (!ValidateShipLayoutChange(*loaded).ConflictingRoomLayouts.empty())
        return {{false, "This layout lacks a room that is under construction."}};
    const std::shared_ptr<ShipLayout> previous = Self().ActiveLayout();
    loaded->RoomLayouts().EraseIf([this](const auto& entry) { return !Self().GetRoom(entry.first); });
    SwapItemShipLayout(loaded);
    KeepConstruction(Self(), *loaded);
    RemoveNonExistCharactersFromLayout(*loaded);
    DressCrew(Self(), *loaded);
    if (previous) {
        RememberOrders(Self(), *previous, *loaded);
        SettleProduction(Self(), *previous, *loaded);
        loaded->CurrentShipSkinDesignId = previous->CurrentShipSkinDesignId;
        previous->ShipLayoutType = ShipLayoutType::TEMPLATE;
    }
    loaded->ShipLayoutType = ShipLayoutType::ACTIVE;
    Self().SetActiveLayout(loaded);
    for (const auto& [roomId, place] : loaded->RoomLayouts()) Self().GetRoomLayout(roomId);  // begins what is ordered
    return {{true, "Ship layout successfully loaded"}, {}, loaded, previous};
}

}  // namespace SharedModel
