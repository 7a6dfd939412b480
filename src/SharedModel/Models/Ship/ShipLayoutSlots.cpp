#include "SharedModel/Models/Ship/ShipLayoutSlots.h"

#include <algorithm>

#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Results.h"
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

int ShipLayoutSlots::GetShipLayoutCapacity() const {
    int capacity = 0;
    for (const std::shared_ptr<Research>& research : Each(Self().Researches)) {
        const ResearchDesign* const design = research->ResearchDesign();
        if (design && design->ResearchDesignType == ResearchDesignType::ShipLayout)
            capacity = std::max(capacity, design->Argument);
    }
    return capacity;
}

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

// All that the template held is queued again; what is ready on the ship now fills the queues, room by room.
static void MoveAmmunition(const Ship& ship, ShipLayout& to) {
    ParseObject ready;
    for (const std::shared_ptr<RoomLayout>& room : ship.ActiveRoomLayoutsToList()) {
        ship.GetRoomLayout(room->Id);  // builds up to now
        if (room->AmmoLayout) ready.Add(room->AmmoLayout->Ammo);
    }
    for (auto& [roomId, room] : to.RoomLayouts()) {
        if (!room->AmmoLayout) continue;
        AmmoLayout& ammo = *room->AmmoLayout;
        ammo.AmmoManufacture.Add(ammo.Ammo);
        ammo.Ammo.Items.clear();
        for (ParseEntity& queued : ammo.AmmoManufacture.Items) {
            ParseEntity* const stock = ParseObjectExtensions::TryGet(ready.Items, queued.designId);
            const int taken = stock ? std::clamp(stock->count, 0, std::max(queued.count, 0)) : 0;
            if (!taken) continue;
            ammo.Ammo.AddItemReward(queued.designId, taken);
            stock->count -= taken;
            queued.count -= taken;
        }
        // The rest begins to be built now.
        ammo.PreviousAmmoManufacture.Items.clear();
        ammo.ManufactureStartAt = ammo.ManufactureEndAt = {};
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
        if (room->RoomLayoutStatus != RoomStatus::Normal && !layout.GetRoomLayout(room->Id))
            result.ConflictingRoomLayouts.push_back(room);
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
    const std::shared_ptr<ShipLayout> previous = Self().ActiveLayout();
    SwapItemShipLayout(loaded);
    KeepConstruction(Self(), *loaded);
    RemoveNonExistCharactersFromLayout(*loaded);
    if (previous) previous->ShipLayoutType = ShipLayoutType::TEMPLATE;
    loaded->ShipLayoutType = ShipLayoutType::ACTIVE;
    Self().SetActiveLayout(loaded);
    return {{true, "Ship layout successfully loaded"}, {}, loaded, previous};
}

}  // namespace SharedModel
