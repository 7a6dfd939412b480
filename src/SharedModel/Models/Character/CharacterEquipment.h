#pragma once
#include "SharedModel/Constant.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace SharedModel {

enum class ItemSubType : int;
struct Item;
struct Ship;

// What a crew member wears.
struct CharacterEquipment {
    // In the order of the design. Stars open the slots; for a crew member of special rarity all are open.
    std::vector<EquipmentTag> ListUnlockedEquipmentSlot() const;
    bool CanWearItem(const Item& item) const;
    static ItemSubType EquipmentToItemSubType(EquipmentTag slot);

    // What each worn item adds to the stats, in their own measure or in points.
    using ItemStats = OrderedMap<const Item*, OrderedMap<StatsEnhancementType, double>>;
    ItemStats ListEquipmentPoints(const SharedModel::Ship& ship) const;
    // Fills Items from the layout of the ship on which the crew member serves.
    const std::vector<Item*>& ListItems(const List<Item>& items);
    const std::vector<Item*>& ListItems(const SharedModel::Ship& ship);

    void EquipAndUpdateCharacterLookJson(const ItemDesign& itemDesign);
    void UnequipAndUpdateCharacterLookJson(const ItemDesign& itemDesign);
    void RefreshEquipmentCharacterLookJson(const std::vector<const ItemDesign*>& itemDesigns);
    void RemoveAllItemCharacterLooks();
    bool ShouldRecreateFace() const;  // hair, eyes or mouth are missing

    // ---- Named, but read by nobody ----
    std::vector<EquipmentTag> ParseCharacterEquipmentTags() const;
    static EquipmentTag ItemSubTypeToEquipment(ItemSubType subType);
    ItemStats ListEquipmentStats(const SharedModel::Ship& ship) const;
    double GetWoreItemValue(StatsEnhancementType type, const SharedModel::Ship& ship,
                            const CharacterLayout& layout) const;
    TOPIC_OF(Character)
};

}  // namespace SharedModel
