/*
 * Turns the yield of a battle into the reward text of a room. Items are first counted by design id
 * in SalvageItems, and UpdateSalvageString then merges them with what SalvageString already names
 * and rewrites the text. A recycling room can get a gas text instead, made from the ship's dead
 * crew.
 */
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/OVResourceGroup.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

void RoomSalvage::UpdateSalvageItems(const Item& item) { ++SalvageItems[item.ItemDesignId]; }

// ---- Named, but read by nobody ----

void RoomSalvage::UpdateGasSalvageString() {
    Room& room = Self();
    const Ship* ship = room.GamePlayer ? room.GamePlayer->Ship() : nullptr;
    const RoomLayout* layout = ship ? ship->GetRoomLayout(room.Id) : nullptr;
    if (room.RoomType() != RoomType::Recycling || !layout || layout->HasBuilders()) return;

    const RoomDesign& design = room.Design();
    const double fromCrew = design.ManufactureRate * static_cast<double>(ship->DeadCharacters.size());
    // Starts from the gas already in the text, so each call adds the crew again, up to the
    // capacity. With 50 gas stored, 3 dead at a rate of 20 and a capacity of 100, 110 is cut to
    // 100.
    const int gas = std::min(ParseObject::Parse(room.SalvageString).Gas() + Core::ToInt32(fromCrew), design.Capacity);
    room.SalvageString = gas < 1 ? "" : "gas:" + std::to_string(gas);
}

void RoomSalvage::UpdateSalvageString(int capacityPercentage) {
    Room& room = Self();
    if (capacityPercentage < 1 || SalvageItems.empty()) return;

    OrderedMap<int, int> kept;
    // Widened to 64 bits before multiplying, so that the product cannot overflow an int.
    int64_t free = int64_t{capacityPercentage} * room.Design().Capacity / 100;
    if (!room.SalvageString.IsNullOrEmpty())
        for (const ItemDesignXQuantity& item : Item::ItemDesignXQuantityListFromString(room.SalvageString)) {
            if (!item.ItemDesign) continue;
            kept[item.ItemDesign->Id] += item.Quantity;
            // Items already held may push this below zero; then nothing new is taken.
            free -= int64_t{item.ItemDesign->ItemSpace} * item.Quantity;
        }
    for (const auto& [itemDesignId, count] : SalvageItems) {
        const int space = OrBlank(ItemDesign::FindById(itemDesignId)).ItemSpace;
        if (free < 1 || space < 1) continue;
        // With 15 free, a space of 4 and a count of 5, 3 are taken and 3 stay free for a smaller
        // item later in the loop.
        const int taken = static_cast<int>(std::min<int64_t>(free / space, count));
        if (taken > 0) kept[itemDesignId] += taken, free -= int64_t{taken} * space;
    }

    std::vector<std::string> parts;
    for (const auto& [itemDesignId, count] : kept)
        if (count > 0) parts.push_back("item:" + std::to_string(itemDesignId) + "x" + std::to_string(count));
    room.SalvageString = Core::Join(parts, "|");
}

std::vector<OVResourceGroup> RoomSalvage::SalvageItemsResourceGroups() const {
    return SharedManager::ParseRewardStrings(Self().SalvageString);
}

}  // namespace SharedModel
