#include <algorithm>

#include "Core/Strings.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterTraitDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {
namespace {

// The slot that an item needs to be worn; none for things that are not worn.
std::optional<EquipmentTag> SlotFor(ItemSubType subType) {
    switch (subType) {
        case ItemSubType::EquipmentHead: return EquipmentTag::headress;
        case ItemSubType::EquipmentBody: return EquipmentTag::armor;
        case ItemSubType::EquipmentLeg: return EquipmentTag::pants;
        case ItemSubType::EquipmentWeapon: return EquipmentTag::weapon;
        case ItemSubType::EquipmentPet: return EquipmentTag::pet;
        case ItemSubType::EquipmentDrone: return EquipmentTag::drone;
        case ItemSubType::EquipmentAccessory: return EquipmentTag::accessory;
        default: return {};
    }
}

// The member of a look that shows an item, and the trait that takes its place when the item comes off.
struct LookSlot {
    std::optional<int> CharacterLookJson::* Trait;
    CharacterTraitType Default = CharacterTraitType::None;
};
std::optional<LookSlot> LookSlotFor(ItemSubType subType) {
    switch (subType) {
        case ItemSubType::EquipmentWeapon: return LookSlot{&CharacterLookJson::WeaponCharacterTraitDesignId};
        case ItemSubType::EquipmentHead:
            return LookSlot{&CharacterLookJson::HeaddressCharacterTraitDesignId, CharacterTraitType::Headdress};
        case ItemSubType::EquipmentBody:
            return LookSlot{&CharacterLookJson::ClothesCharacterTraitDesignId, CharacterTraitType::Clothes};
        case ItemSubType::EquipmentLeg:
            return LookSlot{&CharacterLookJson::PantsCharacterTraitDesignId, CharacterTraitType::Pants};
        case ItemSubType::EquipmentDrone: return LookSlot{&CharacterLookJson::DroneCharacterTraitDesignId};
        case ItemSubType::EquipmentPet: return LookSlot{&CharacterLookJson::PetCharacterTraitDesignId};
        default: return {};
    }
}

void TakeOff(Character& character, ItemSubType subType) {
    const std::optional<LookSlot> slot = LookSlotFor(subType);
    if (!slot || !character.CharacterLookJson) return;
    const CharacterTraitDesign* trait = slot->Default == CharacterTraitType::None
                                            ? nullptr
                                            : character.Design().GetDefaultCharacterDesignTrait(slot->Default);
    (*character.CharacterLookJson).*slot->Trait = trait ? std::optional(trait->Id) : std::nullopt;
}

template <class Stats>
CharacterEquipment::ItemStats StatsOfWornItems(const Character& character, const Ship& ship, Stats statsOf) {
    CharacterEquipment::ItemStats stats;
    const CharacterLayout* layout = ship.GetCharacterLayout(character.Id);
    if (!layout) return stats;
    for (const std::shared_ptr<Item>& item : Each(ship.Items))
        if (std::ranges::find(layout->ItemLayouts, item->Id, &ItemLayout::Id) != layout->ItemLayouts.end())
            stats.TryAdd(item.get(), statsOf(*item));
    return stats;
}

}  // namespace

std::vector<EquipmentTag> CharacterEquipment::ListUnlockedEquipmentSlot() const {
    const Character& character = Self();
    const CharacterDesign& design = character.Design();
    std::vector<EquipmentTag> slots = design.ListOrderedEquipmentTags();
    if (design.Rarity == Rarity::Special || character.IsStarsMaxed()) return slots;
    // They open at 0, 1, 3, 5, 7… stars.
    slots.resize(std::min(slots.size(), static_cast<size_t>(std::max(character.Stars + 1, 0) / 2 + 1)));
    return slots;
}

bool CharacterEquipment::CanWearItem(const Item& item) const {
    const std::optional<EquipmentTag> slot = SlotFor(OrBlank(item.ItemDesign()).ItemSubType);
    const std::vector<EquipmentTag> open = ListUnlockedEquipmentSlot();
    return slot && std::ranges::find(open, *slot) != open.end();
}

// In these two the drone and the accessory change places.
ItemSubType CharacterEquipment::EquipmentToItemSubType(EquipmentTag slot) {
    switch (slot) {
        case EquipmentTag::armor: return ItemSubType::EquipmentBody;
        case EquipmentTag::drone: return ItemSubType::EquipmentAccessory;
        case EquipmentTag::pet: return ItemSubType::EquipmentPet;
        case EquipmentTag::pants: return ItemSubType::EquipmentLeg;
        case EquipmentTag::weapon: return ItemSubType::EquipmentWeapon;
        case EquipmentTag::headress: return ItemSubType::EquipmentHead;
        default: return ItemSubType::None;
    }
}

CharacterEquipment::ItemStats CharacterEquipment::ListEquipmentPoints(const SharedModel::Ship& ship) const {
    return StatsOfWornItems(Self(), ship, [](const Item& item) { return item.ListStatsEnhancementPoint(); });
}

const std::vector<Item*>& CharacterEquipment::ListItems(const List<Item>& items) {
    Character& character = Self();
    character.Items.clear();
    const std::shared_ptr<SharedModel::Ship> ship = character.Ship();
    const CharacterLayout* layout = ship ? ship->GetCharacterLayout(character.Id) : nullptr;
    if (!layout) return character.Items;
    for (const ItemLayout& worn : layout->ItemLayouts)
        if (Item* item = worn.Id > 0 ? FindById(items, worn.Id) : nullptr) character.Items.push_back(item);
    return character.Items;
}
const std::vector<Item*>& CharacterEquipment::ListItems(const SharedModel::Ship& ship) { return ListItems(ship.Items); }

void CharacterEquipment::EquipAndUpdateCharacterLookJson(const ItemDesign& itemDesign) {
    const std::optional<LookSlot> slot = LookSlotFor(itemDesign.ItemSubType);
    if (slot && Self().CharacterLookJson) (*Self().CharacterLookJson).*slot->Trait = itemDesign.CharacterTraitDesignId;
}
void CharacterEquipment::UnequipAndUpdateCharacterLookJson(const ItemDesign& itemDesign) {
    TakeOff(Self(), itemDesign.ItemSubType);
}
void CharacterEquipment::RefreshEquipmentCharacterLookJson(const std::vector<const ItemDesign*>& itemDesigns) {
    for (const ItemDesign* itemDesign : itemDesigns) EquipAndUpdateCharacterLookJson(*itemDesign);
}
void CharacterEquipment::RemoveAllItemCharacterLooks() {
    for (ItemSubType subType : {ItemSubType::EquipmentWeapon, ItemSubType::EquipmentHead, ItemSubType::EquipmentBody,
                                ItemSubType::EquipmentLeg, ItemSubType::EquipmentDrone, ItemSubType::EquipmentPet})
        TakeOff(Self(), subType);
}

bool CharacterEquipment::ShouldRecreateFace() const {
    const Text& tags = Self().Design().Tags;
    if (tags.IsNullOrEmpty()) return true;
    const std::vector<std::string_view> words = Core::SplitKeepEmpty(tags, ',');
    const std::shared_ptr<CharacterLookJson>& look = Self().CharacterLookJson;
    const auto isCovered = [&](std::optional<int> CharacterLookJson::* part, std::string_view without) {
        return (look && (*look).*part) || std::ranges::find(words, without) != words.end();
    };
    return !isCovered(&CharacterLookJson::HairCharacterTraitDesignId, "nohair") ||
           !isCovered(&CharacterLookJson::EyesCharacterTraitDesignId, "noeyes") ||
           !isCovered(&CharacterLookJson::MouthCharacterTraitDesignId, "nomouth");
}

// ---- Named, but read by nobody ----

std::vector<EquipmentTag> CharacterEquipment::ParseCharacterEquipmentTags() const {
    std::vector<EquipmentTag> slots;
    for (std::string_view word : Core::SplitKeepEmpty(Self().Design().EquipmentTags, ','))
        for (EquipmentTag slot : {EquipmentTag::headress, EquipmentTag::armor, EquipmentTag::pants, EquipmentTag::pet,
                                  EquipmentTag::weapon, EquipmentTag::drone})
            if (word == Core::EnumName(slot)) slots.push_back(slot);
    return slots;
}

EquipmentTag CharacterEquipment::ItemSubTypeToEquipment(ItemSubType subType) {
    switch (subType) {
        case ItemSubType::EquipmentHead: return EquipmentTag::headress;
        case ItemSubType::EquipmentLeg: return EquipmentTag::pants;
        case ItemSubType::EquipmentWeapon: return EquipmentTag::weapon;
        case ItemSubType::EquipmentDrone: return EquipmentTag::accessory;
        case ItemSubType::EquipmentPet: return EquipmentTag::pet;
        default: return EquipmentTag::armor;
    }
}

CharacterEquipment::ItemStats CharacterEquipment::ListEquipmentStats(const SharedModel::Ship& ship) const {
    return StatsOfWornItems(Self(), ship, [](const Item& item) { return item.ListStatsEnhancementValue(); });
}

double CharacterEquipment::GetWoreItemValue(StatsEnhancementType type, const SharedModel::Ship& ship,
                                            const CharacterLayout& layout) const {
    double value = 0;
    for (const ItemLayout& worn : layout.ItemLayouts) {
        const ItemDesign* design = worn.ItemDesign();
        StatsEnhancementType bonusType = worn.BonusEnhancementType;
        double bonus = worn.BonusEnhancementValue;
        if (Self().IsCharacterOwned()) {
            const Item* item = ship.GetItem(worn.Id);
            if (!item) continue;
            design = item->ItemDesign();
            bonusType = item->BonusEnhancementType;
            bonus = item->BonusEnhancementValue;
        }
        if (!design) continue;
        if (design->EnhancementType == type) value += design->EnhancementPoint;
        if (bonusType == type && design->Rarity >= Rarity::Hero) value += bonus;
    }
    return value;
}

}  // namespace SharedModel
