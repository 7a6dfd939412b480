#include "SharedModel/DesignManagers/ItemManager.h"

#include <algorithm>

#include "SharedModel/DesignIndex.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

static bool IsAmmo(const ItemDesign& item) {
    return item.ItemType == ItemType::Ammunition || item.ItemType == ItemType::Craft ||
           item.ItemType == ItemType::Android;
}

const std::vector<const ItemDesign*>& ItemManager::AmmoItemDesigns() {
    static FromDesigns<std::vector<const ItemDesign*>> ammo;
    return ammo.Get([] {
        std::vector<const ItemDesign*> items = ItemDesign::AllDesignsList();
        std::erase_if(items, [](const ItemDesign* item) { return !IsAmmo(*item); });
        return items;
    });
}

const ItemDesign* ItemManager::GetAmmoDesignByMissileDesignId(std::optional<int> missileDesignId) {
    for (const ItemDesign* item : ItemDesign::ListByMissileDesignId(missileDesignId))
        if (IsAmmo(*item)) return item;
    return nullptr;
}

const ItemDesign& ItemManager::GetItemDesignByResearchDesignId(int researchDesignId) {
    static DesignIndex byResearch(&ItemDesign::RequiredResearchDesignId);
    static const ItemDesign none;
    const ItemDesign* item = byResearch.First(researchDesignId);
    return item ? *item : none;
}

static const std::vector<const ItemDesign*>& ItemsOfRoot(int rootItemDesignId) {
    static DesignIndex byRoot(&ItemDesign::RootItemDesignId);
    return byRoot.All(rootItemDesignId);
}

const ItemDesign* ItemManager::GetTopLevelItemDesign(int rootItemDesignId) {
    const std::vector<const ItemDesign*>& chain = ItemsOfRoot(rootItemDesignId);
    const auto top = std::ranges::max_element(chain, {}, &ItemDesign::LevelByParentLoop);
    return top == chain.end() ? nullptr : *top;
}

// The highest damage of the missiles that the items of a chain fire.
static double HighestDamage(int rootItemDesignId, const MissileDesign* (ItemDesign::*missileOf)() const) {
    double highest = 0;
    for (const ItemDesign* item : ItemsOfRoot(rootItemDesignId))
        if (const MissileDesign* missile = (item->*missileOf)()) highest = std::max(highest, missile->PhysicalDamage);
    return highest;
}

double ItemManager::GetHighestMissileSystemDamageByRootItemDesignId(int rootItemDesignId) {
    return HighestDamage(rootItemDesignId, &ItemDesign::MissileDesign);
}

double ItemManager::GetHighestCraftSystemDamageByRootItemDesignId(int rootItemDesignId) {
    return HighestDamage(rootItemDesignId, &ItemDesign::CraftMissileDesign);
}

std::vector<const ItemDesign*> ItemManager::GetAmmoCanBeBuiltForRoomEntity(const RoomDesign& roomDesign) {
    OrderedMap<int, const ItemDesign*> available, locked;  // one for each root, in the order of the first meeting
    for (const ItemDesign* item : AmmoItemDesigns()) {
        if (item->ItemType != roomDesign.ManufactureType || item->Rank != roomDesign.ItemRank) continue;
        const int root = item->RootParentDesign()->Id;
        if (IsAmmoSatisfyRequirement(*item)) {
            const ItemDesign*& best = available[root];
            if (!best || item->Id > best->Id) best = item;
        } else {
            const ItemDesign*& first = locked[root];
            if (!first || item->Id < first->Id) first = item;
        }
    }
    std::vector<const ItemDesign*> ammo;
    for (const auto& [root, item] : available) ammo.push_back(item);
    for (const auto& [root, item] : locked)
        if (!available.Contains(root)) ammo.push_back(item);
    return ammo;
}

bool ItemManager::IsAmmoSatisfyRequirement(const ItemDesign& ammoDesign) {
    if (!ammoDesign.RequiredResearchDesignId) return true;
    const std::shared_ptr<Research> research = ammoDesign.RequiredResearch();
    return research && research->ResearchState == ResearchState::Completed;
}

int ItemManager::Safely_GetQuantity(const Item& item, Ship* ship) {
    if (!ship) return 0;
    const ItemDesign* design = item.ItemDesign();
    const ItemType type = design ? design->ItemType : ItemType::None;
    const bool isModule =
        type == ItemType::Module || (type == ItemType::Equipment && design->ItemSubType == ItemSubType::Module);
    if (isModule) {
        const std::shared_ptr<ShipLayout>& layout = ship->ActiveLayout();
        return layout ? item.GetAvailableQuantity(*layout) : item.Quantity;
    }
    return type == ItemType::Equipment ? item.GetAvailableQuantity(ship->GetCharacterLayouts()) : item.Quantity;
}

// ---- Named, but read by nobody ----

std::vector<const ItemDesign*> ItemManager::GetAvailableAmmoCanBeBuiltForRoomEntity(const RoomDesign& roomDesign) {
    std::vector<const ItemDesign*> ammo = GetAmmoCanBeBuiltForRoomEntity(roomDesign);
    std::erase_if(ammo, [](const ItemDesign* item) { return !IsAmmoSatisfyRequirement(*item); });
    return ammo;
}

std::string ItemManager::QuantityDisplay(const Item& item, Ship* ship) {
    return std::to_string(Safely_GetQuantity(item, ship)) + "/" + std::to_string(item.Quantity);
}

}  // namespace SharedModel
