#pragma once
#include "SharedModel/Models/Results.h"

namespace SharedModel {

struct EquipItemResult : ResultBase {
    SharedModel::Character* Character = nullptr;         // who wears the item now
    SharedModel::Character* EquipedCharacter = nullptr;  // who wore it before, or null
    std::shared_ptr<SharedModel::ShipLayout> ShipLayout;
};

struct CharacterBLL {
    // What the server does when an item is put on a crew member: it replaces one of its kind, and comes off another
    // crew member where no copy is free. A refusal changes nothing.
    static EquipItemResult EquipItem(Ship& ship, Item& item, Character& character);
    // Who gives it away then: of the player's own the one who came last. Null where none of them wears it.
    static Character* WearerOf(const Ship& ship, const Item& item);
    static bool UnequipItem(const Ship& ship, int itemId, Character& character);  // false where nobody wears it
    // Guests learn at home, and above some levels everybody needs a larger hull.
    static bool HasMoreToLearn(Ship& ship, const Character& member);
    static bool HasXpForLevel(const Character& member);  // also where a larger hull has to come first
    static bool CanLevelUp(Ship& ship, const Character& member);
    // Of the player's own. Guests go home, and whoever is lent is away.
    static int CountAboard(const Ship& ship);
    // Somebody has to stay, to keep the ship safe and running.
    static bool CanSpareOne(const Ship& ship) { return CountAboard(ship) > 1; }
    static bool CanSpareCrewIn(const Ship& ship, const RoomLayout& place);          // who leaves with their room
    static bool CanBeLent(const Ship& ship, const SharedModel::Character& member);  // to the fleet
};

}  // namespace SharedModel
