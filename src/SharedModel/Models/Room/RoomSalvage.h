#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Item;
struct OVResourceGroup;

// What a room carries out of a battle.
struct RoomSalvage {
    OrderedMap<int, int> SalvageItems;  // item design id to count

    void UpdateSalvageItems(const Item& item);

    // ---- Named, but read by nobody ----
    // In a recycling room: the gas of the ship's dead crew, up to the room's capacity.
    void UpdateGasSalvageString();
    // Takes the salvaged items into SalvageString, within that share of the room's capacity.
    void UpdateSalvageString(int capacityPercentage);
    std::vector<OVResourceGroup> SalvageItemsResourceGroups() const;
    TOPIC_OF(Room)
};

}  // namespace SharedModel
