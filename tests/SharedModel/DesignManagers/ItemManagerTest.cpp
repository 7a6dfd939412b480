/*
 * Tests the item lookups that depend on installed designs and on the player's ship: ammunition
 * lists, the best step of an upgrade chain, what a room may build, and how many copies of an item
 * are free. Each test installs its own design tables first, because the manager answers from
 * whichever tables are current. Chains are formed by parent or root ids, and results follow the
 * order of the table, not the size of the ids.
 */
#include "SharedModel/DesignManagers/ItemManager.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CraftDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Research.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(ItemManager, ListsAmmunitionOfTheInstalledTable) {
    InstallDesigns<ItemDesign>(R"({"3":{"Id":3,"ItemType":6},"1":{"Id":1,"ItemType":5},"2":{"Id":2,"ItemType":3}})");
    EXPECT_EQ(Ids(ItemManager::AmmoItemDesigns()), (std::vector{3, 2}));
    // A new table must also replace any list derived from the old one, so 3 and 2 may not show up
    // again.
    InstallDesigns<ItemDesign>(R"({"4":{"Id":4,"ItemType":4,"RequiredResearchDesignId":9}})");
    EXPECT_EQ(Ids(ItemManager::AmmoItemDesigns()), std::vector{4});
    EXPECT_EQ(ItemManager::GetItemDesignByResearchDesignId(9).Id, 4);
    // A failed search returns an empty design with id 0, not null, because the result is a
    // reference.
    EXPECT_EQ(ItemManager::GetItemDesignByResearchDesignId(8).Id, 0);
}

TEST(ItemManager, FindsTheBestOfAChain) {
    InstallDesigns<MissileDesign>(R"({"1":{"Id":1,"PhysicalDamage":2.5},"2":{"Id":2,"PhysicalDamage":4}})");
    InstallDesigns<CraftDesign>(R"({"1":{"Id":1,"MissileDesignId":1},"2":{"Id":2,"MissileDesignId":77}})");
    InstallDesigns<ItemDesign>(R"({
        "10":{"Id":10,"RootItemDesignId":10,"MissileDesignId":2,"CraftDesignId":2},
        "11":{"Id":11,"RootItemDesignId":10,"MissileDesignId":1,"CraftDesignId":1,"ParentItemDesignId":10},
        "12":{"Id":12,"RootItemDesignId":10,"ParentItemDesignId":10},
        "13":{"Id":13,"RootItemDesignId":13}})");
    // Both 11 and 12 have 10 as their parent; the first in the table is followed.
    EXPECT_EQ(ItemManager::GetTopLevelItemDesign(10)->Id, 11);
    EXPECT_EQ(ItemManager::GetTopLevelItemDesign(99), nullptr);
    // The highest over the whole chain: item 10 carries missile 2 with damage 4, item 11 only
    // missile 1 with 2.5.
    EXPECT_EQ(ItemManager::GetHighestMissileSystemDamageByRootItemDesignId(10), 4);
    // Here the missile is reached through the craft. The craft of item 10 names missile 77, which
    // does not exist and must be passed over, so 2.5 from item 11 is left.
    EXPECT_EQ(ItemManager::GetHighestCraftCharacterDamageByRootItemDesignId(10), 2.5);
    EXPECT_EQ(ItemManager::GetHighestMissileSystemDamageByRootItemDesignId(13), 0);
}

TEST(ItemManager, OffersARoomTheAmmunitionThatResearchAllows) {
    // Two chains of three levels; the research of each level has the number of its item.
    InstallDesigns<ItemDesign>(R"({
        "1":{"Id":1,"ItemType":3,"Rank":1,"RequiredResearchDesignId":1},
        "2":{"Id":2,"ItemType":3,"Rank":1,"RequiredResearchDesignId":2,"ParentItemDesignId":1},
        "3":{"Id":3,"ItemType":3,"Rank":1,"RequiredResearchDesignId":3,"ParentItemDesignId":2},
        "13":{"Id":13,"ItemType":3,"Rank":1,"RequiredResearchDesignId":13,"ParentItemDesignId":12},
        "12":{"Id":12,"ItemType":3,"Rank":1,"RequiredResearchDesignId":12,"ParentItemDesignId":11},
        "11":{"Id":11,"ItemType":3,"Rank":1,"RequiredResearchDesignId":11},
        "20":{"Id":20,"ItemType":3,"Rank":1}, "21":{"Id":21,"ItemType":3,"Rank":2},
        "22":{"Id":22,"ItemType":4,"Rank":1}})");
    // Items 1 and 2 are unlocked, 3 is still being researched, and nothing of the chain from 11 to
    // 13 is. That second chain is listed backwards, so the search cannot rely on parents coming
    // first.
    TestPlayer player;
    player.PlayerShip->Researches = MakeList<Research>();
    for (const auto& [id, state] :
         {std::pair{1, ResearchState::Completed}, {2, ResearchState::Completed}, {3, ResearchState::Researching}}) {
        const auto research = std::make_shared<Research>();
        research->ResearchDesignId = id, research->ResearchState = state;
        player.PlayerShip->Researches->push_back(research);
    }
    RoomDesign room;
    room.ManufactureType = ItemType::Ammunition, room.ItemRank = 1;
    // Of the first chain just the highest unlocked step is offered, and 20 needs no research. 21
    // fails on its rank and 22 on its type.
    EXPECT_EQ(Ids(ItemManager::GetAvailableAmmoCanBeBuiltForRoomEntity(room)), (std::vector{2, 20}));
    // Adds the first step of a chain of which nothing is unlocked yet, after the available ones,
    // so that the player can see what research would bring.
    EXPECT_EQ(Ids(ItemManager::GetAmmoCanBeBuiltForRoomEntity(room)), (std::vector{2, 20, 11}));
}

TEST(ItemManager, CountsTheCopiesThatNobodyUses) {
    // A module, a hat, a module among the equipment, and gas.
    InstallDesigns<ItemDesign>(R"({
        "1":{"Id":1,"ItemType":11}, "2":{"Id":2,"ItemType":5,"ItemSubType":1}, "3":{"Id":3,"ItemType":5,"ItemSubType":72},
        "4":{"Id":4,"ItemType":2}})");
    Ship ship;
    ship.Characters = MakeList<Character>();
    ship.Characters->push_back(std::make_shared<Character>());
    ship.Characters->front()->Id = 9;
    const auto room = std::make_shared<RoomLayout>();
    room->CharacterLayouts.Set(9, std::make_shared<CharacterLayout>());
    ship.SetActiveLayout(std::make_shared<ShipLayout>());
    ship.ActiveLayout()->RoomLayouts().Set(7, room);

    // Two of five copies are in use, so 3 are free where the place counts for that kind of item
    // and 5 where it does not. Modules count in rooms, the hat counts on characters, and gas
    // counts in neither.
    const struct {
        int DesignId, FreeWhenInRoom, FreeWhenWorn;
    } cases[] = {{1, 3, 5}, {2, 5, 3}, {3, 3, 5}, {4, 5, 5}};
    for (const auto& [designId, inRoom, worn] : cases) {
        Item item;
        item.Id = 20, item.ItemDesignId = designId, item.Quantity = 5;
        // The third entry has the same design but belongs to item 21, so it must not reduce what
        // is free of item 20.
        room->ItemLayouts = {{20, designId}, {20, designId}, {21, designId}};
        room->CharacterLayouts.At(9)->ItemLayouts.clear();
        EXPECT_EQ(ItemManager::Safely_GetQuantity(item, &ship), inRoom) << designId;
        // Moves the same three entries from the room to the character, whose list was emptied
        // above.
        std::swap(room->ItemLayouts, room->CharacterLayouts.At(9)->ItemLayouts);
        EXPECT_EQ(ItemManager::Safely_GetQuantity(item, &ship), worn) << designId;
        // Without a ship nothing can be counted, and the answer is 0 rather than the full
        // quantity.
        EXPECT_EQ(ItemManager::Safely_GetQuantity(item, nullptr), 0);
    }
}

}  // namespace SharedModel
