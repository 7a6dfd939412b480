#include "SharedModel/BLLs/CharacterBLL.h"

#include <algorithm>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterLevelDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Validations/Validations.h"

namespace SharedModel {

static CharacterLayout* LayoutOf(const Ship& ship, const Character& character) {
    RoomLayout* room = nullptr;
    return ship.ActiveLayout()->GetCharacterLayout(character.Id, room);
}

static int SubTypeOf(const ItemDesign* design) { return static_cast<int>(OrBlank(design).ItemSubType); }

static void TakeOff(Character& wearer, CharacterLayout& layout, size_t index) {
    if (const ItemDesign* design = layout.ItemLayouts[index].ItemDesign())
        wearer.UnequipAndUpdateCharacterLookJson(*design);
    layout.ItemLayouts.erase(layout.ItemLayouts.begin() + static_cast<std::ptrdiff_t>(index));
}

bool CharacterBLL::UnequipItem(const Ship& ship, int itemId, Character& character) {
    CharacterLayout* const layout = LayoutOf(ship, character);
    if (!layout) return false;
    const auto worn = std::ranges::find(layout->ItemLayouts, itemId, &ItemLayout::Id);
    if (worn == layout->ItemLayouts.end()) return false;
    TakeOff(character, *layout, static_cast<size_t>(worn - layout->ItemLayouts.begin()));
    return true;
}

// In the game the order of the crew changes as people move, and for the server it does not.
Character* CharacterBLL::WearerOf(const Ship& ship, const Item& item) {
    std::vector<CharacterLayout*> ownCrew;
    for (const std::shared_ptr<Character>& member : Each(ship.Characters))
        if (CharacterLayout* const layout = LayoutOf(ship, *member); layout && member->OwnerShipId == member->ShipId)
            ownCrew.push_back(layout);
    std::ranges::stable_sort(ownCrew, {}, &CharacterLayout::Id);
    const CharacterLayout* const holder = item.GetEquippingCharacter(ownCrew);
    return holder ? ship.GetCharacter(holder->Id) : nullptr;
}

EquipItemResult CharacterBLL::EquipItem(Ship& ship, Item& item, Character& character) {
    if (item.Quantity < 1) return {{"Quantity insufficient"}};
    const ValidationResult validation = IsCharacterCanWearItem(item, character)();
    if (!validation.IsValid()) return {validation};
    const ItemDesign* design = item.ItemDesign();
    CharacterLayout* layout = LayoutOf(ship, character);
    if (!design || !layout) return {{"This character cannot wear this item."}};

    const std::vector<ItemLayout>& worn = layout->ItemLayouts;
    size_t replaced = 0;
    while (replaced < worn.size() && SubTypeOf(worn[replaced].ItemDesign()) != SubTypeOf(design)) ++replaced;
    for (size_t i = 0; i < worn.size(); ++i)
        if (i != replaced && worn[i].Id == item.Id) return {{"Character already wore this item"}};
    if (replaced < worn.size()) TakeOff(character, *layout, replaced);

    Character* const wearer =
        item.GetAvailableQuantity(ship.GetCharacterLayouts()) < 1 ? WearerOf(ship, item) : nullptr;
    if (wearer) UnequipItem(ship, item.Id, *wearer);

    layout->ItemLayouts.push_back({item.Id, item.ItemDesignId});
    character.EquipAndUpdateCharacterLookJson(*design);
    return {{}, &character, wearer, ship.ActiveLayout()};
}

bool CharacterBLL::HasMoreToLearn(Ship& ship, const Character& member) {
    return !member.IsBorrowedCrew() &&
           member.Level < CharacterLevelDesign::GetCharacterMaxLevelByShip(ship, member.Design().Rarity);
}

bool CharacterBLL::HasXpForLevel(const Character& member) {
    int needed;
    return !member.IsBorrowedCrew() && member.GetCanLevelUp(needed);
}

bool CharacterBLL::CanLevelUp(Ship& ship, const Character& member) {
    return HasXpForLevel(member) && HasMoreToLearn(ship, member);
}

int CharacterBLL::CountAboard(const Ship& ship) {
    return static_cast<int>(std::ranges::count_if(Each(ship.Characters), [&](const auto& member) {
        return member->IsOwnCrewNotDonated() && ship.GetCharacterLayout(member->Id);
    }));
}

bool CharacterBLL::CanSpareCrewIn(const Ship& ship, const RoomLayout& place) {
    const auto own = std::ranges::count_if(place.CharacterLayouts, [&](const auto& entry) {
        const Character* const member = ship.GetCharacter(entry.first);
        return member && member->IsOwnCrewNotDonated();
    });
    return !own || CountAboard(ship) > own;
}

// Nobody can borrow a robot: it would only be away.
bool CharacterBLL::CanBeLent(const Ship& ship, const Character& member) {
    return !member.IsCaptain() && member.IsOwnCrewNotDonated() && member.IsAvailable() && member.IsOnboard(ship) &&
           member.Design().RaceType != RaceType::Robot && CanSpareOne(ship);
}

}  // namespace SharedModel
