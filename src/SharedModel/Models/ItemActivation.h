#pragma once
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

// What the server answers when an item is activated or consumed.
namespace SharedModel {

struct Character;
struct Item;
struct ORVUser;
struct Research;
struct Room;
struct Situation;
enum class ItemType : int;

// The records that a collection changed; the others are absent.
struct CollectedCurrency {
    std::shared_ptr<SharedModel::Character> Character;
    std::shared_ptr<SharedModel::Item> Item;
    std::shared_ptr<SharedModel::Room> Room;
    std::shared_ptr<SharedModel::Research> Research;
    std::shared_ptr<ORVUser> User;
    RECORD
};

struct ItemActivation {
    std::vector<AILayout> CharacterAILayouts, RoomAILayouts;
    List<Room> RearmBrokenModuleRooms;
    List<Item> RearmAffectedItems;
    std::shared_ptr<SharedModel::Situation> Situation;
    std::shared_ptr<SharedModel::CollectedCurrency> CollectedCurrency;
    RECORD
};

struct ConsumeItem {
    std::shared_ptr<Character> AffectedCharacter;
    RECORD
};

// ---- Named, but read by nobody ----

// Amounts by kind of item, before and after a cap.
struct ItemSituation {
    OrderedMap<ItemType, int> OriginalItemDictionary, CappedItemDictionary;
    int Multiplier = 1;
    RECORD
};

}  // namespace SharedModel
