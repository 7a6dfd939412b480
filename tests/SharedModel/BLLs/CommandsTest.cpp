/*
 * Runs the commands that change a player's possessions: buying and showing ship skins, equipping
 * crew, and drawing a random text. Each command gets the objects it works on and changes them in
 * place, and its result carries the error or whoever was affected. The tests therefore look at
 * both the result and the objects, and a refusal must leave the objects as they were. The
 * equipment tests share a fixture with a small crew and one copy of each item.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/BLLs/RandomDesignBLL.h"
#include "SharedModel/BLLs/ShipSkinBLL.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RandomDesign.h"
#include "SharedModel/Models/Designs/ShipSkinDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(ShipSkinBLL, SellsEachSkinOnce) {
    const struct {
        const char* Owned;
        int Korrin;
        const char *Error, *OwnedAfter;
        int KorrinAfter;
    } cases[] = {
        {nullptr, 50, nullptr, "7", 0},
        {"3", 60, nullptr, "3,7", 10},
        {"3,7", 60, "Skin already owned", "3,7", 60},
        {"77", 49, "Korrin insufficient", "77", 49},
    };
    ShipSkinDesign skin;
    skin.Id = 7;
    skin.Price = 50;
    // The skin has id 7 and costs 50, so 60 korrin leave 10. Owning 77 does not count as owning 7:
    // the last case gets as far as the price and fails there, with 49 against 50. Both refusals
    // leave korrin and skins untouched.
    for (const auto& [owned, amount, error, ownedAfter, amountAfter] : cases) {
        ORVUser user;
        user.UnlockedShipSkinIds = owned;
        Item korrin;
        korrin.Quantity = amount;
        EXPECT_EQ(ShipSkinBLL::BuyShipSkin(user, korrin, skin).ErrorMessage, error);
        EXPECT_EQ(user.UnlockedShipSkinIds, ownedAfter);
        EXPECT_EQ(korrin.Quantity, amountAfter);
    }
}

TEST(ShipSkinBLL, ShowsOwnedSkinsOnly) {
    ORVUser user;
    Ship ship;
    ship.SetActiveLayout(std::make_shared<ShipLayout>());
    ShipSkinDesign skin;
    skin.Id = 7;
    EXPECT_EQ(ShipSkinBLL::UpdateShipSkin(user, ship, skin).ErrorMessage, "Ship skin not owned");
    // The refused call must not have touched the layout.
    EXPECT_FALSE(ship.ActiveLayout()->CurrentShipSkinDesignId);
    user.UnlockedShipSkinIds = "7";
    EXPECT_EQ(ShipSkinBLL::UpdateShipSkin(user, ship, skin).ShipLayout->CurrentShipSkinDesignId, 7);
}

// Two crew members in one room. Items 10 and 11 are helmets, 12 is a suit.
struct EquipItemTest : testing::Test, TestPlayer {
    EquipItemTest() {
        InstallDesigns<CharacterDesign>(
            R"({"1":{"Id":1,"EquipmentMask":3,"EquipmentTags":"headress,armor","Rarity":5}})");
        InstallDesigns<ItemDesign>(R"({"10":{"Id":10,"ItemSubType":1},"11":{"Id":11,"ItemSubType":1},
                                       "12":{"Id":12,"ItemSubType":2}})");
        auto layout = std::make_shared<ShipLayout>();
        layout->RoomLayouts().Set(1, std::make_shared<RoomLayout>());
        PlayerShip->SetActiveLayout(layout);
        PlayerShip->Characters = MakeList<Character>();
        // Each crew member exists twice under the same id: as a character of the ship and as a
        // place in room 1. What somebody wears is kept at the place.
        for (int id : {1, 2}) {
            auto member = std::make_shared<Character>();
            member->Id = id;
            member->CharacterDesignId = 1;
            PlayerShip->Characters->push_back(member);
            auto place = std::make_shared<CharacterLayout>();
            place->Id = id;
            layout->RoomLayouts().At(1)->CharacterLayouts.Set(id, place);
        }
        for (int id : {10, 11, 12}) {
            auto item = std::make_shared<Item>();
            // An item has the same id as its design, so one number serves for both in the tests.
            item->Id = item->ItemDesignId = id;
            item->Quantity = 1;
            PlayerShip->Items->push_back(item);
        }
    }
    // Both lookups are dereferenced at once, so the ids must be ones that the constructor added.
    EquipItemResult Equip(int itemId, int characterId) {
        return CharacterBLL::EquipItem(*PlayerShip, *PlayerShip->GetItem(itemId),
                                       *PlayerShip->GetCharacter(characterId));
    }
    // Keeps the order of the layout, so the tests also see where a new item lands.
    std::vector<int> Worn(int characterId) {
        std::vector<int> ids;
        for (const ItemLayout& item :
             PlayerShip->ActiveLayout()->RoomLayouts().At(1)->CharacterLayouts.At(characterId)->ItemLayouts)
            ids.push_back(item.Id);
        return ids;
    }
};

TEST_F(EquipItemTest, ReplacesAnItemOfItsKind) {
    EXPECT_TRUE(Equip(10, 1).IsSuccess());
    EXPECT_TRUE(Equip(12, 1).IsSuccess());
    EXPECT_TRUE(Equip(11, 1).IsSuccess());
    // Item 11 is of the same kind as 10 and takes over from it, but is added at the end: 10, then
    // 10 and 12, then 12 and 11.
    EXPECT_EQ(Worn(1), (std::vector{12, 11}));
    EXPECT_TRUE(Equip(11, 1).IsSuccess()) << "once more the same";
    EXPECT_EQ(Worn(1), (std::vector{12, 11}));
}

TEST_F(EquipItemTest, TakesTheOnlyCopyFromItsWearer) {
    Equip(10, 1);
    Equip(12, 1);
    const EquipItemResult result = Equip(10, 2);
    // There is one copy and character 1 wears it, so it changes hands, and the result names who
    // lost it. The suit stays where it is.
    EXPECT_EQ(result.EquipedCharacter, PlayerShip->GetCharacter(1));
    EXPECT_EQ(Worn(1), std::vector{12});
    EXPECT_EQ(Worn(2), std::vector{10});

    // With two copies and only one worn, nobody has to give anything up.
    PlayerShip->GetItem(10)->Quantity = 2;
    EXPECT_EQ(Equip(10, 1).EquipedCharacter, nullptr) << "a copy is free";
    EXPECT_EQ(Worn(2), std::vector{10});
}

// In the game whoever moves becomes the last of the list.
TEST_F(EquipItemTest, TakesACopyFromWhoCameLastWhateverTheOrderOfTheCrew) {
    PlayerShip->GetItem(10)->Quantity = 2;
    Equip(10, 1), Equip(10, 2);
    // Character 2 is now first in the crew list but still last in the room, and must still be the
    // one who is named.
    std::ranges::reverse(*PlayerShip->Characters);
    EXPECT_EQ(CharacterBLL::WearerOf(*PlayerShip, *PlayerShip->GetItem(10)), PlayerShip->GetCharacter(2));
}

TEST_F(EquipItemTest, RefusalsChangeNothing) {
    Equip(10, 1);
    PlayerShip->GetItem(11)->Quantity = 0;
    EXPECT_EQ(Equip(11, 1).ErrorMessage, "Quantity insufficient");
    // Without a place in a room there is nowhere to put the item, and the command refuses instead
    // of failing.
    PlayerShip->ActiveLayout()->RoomLayouts().At(1)->CharacterLayouts.Erase(2);
    EXPECT_EQ(Equip(12, 2).ErrorMessage, "This character cannot wear this item.");
    EXPECT_EQ(Worn(1), std::vector{10});
}

TEST(RandomDesignBLL, PicksOneOfTheTexts) {
    EXPECT_EQ(RandomDesignBLL::GetRandom(nullptr), nullptr);
    RandomDesign design;
    // Two equal texts make the random pick predictable.
    design.Contents = "comet,comet";
    EXPECT_EQ(RandomDesignBLL::GetRandom(&design), "comet");
}

}  // namespace SharedModel
