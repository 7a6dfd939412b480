/*
 * Tests three small managers that answer from the current player: the bonus earned by purchase
 * points, the promotions still on offer, and the characters placed in the active ship layout. Each
 * test changes the player and asks again.
 */
#include <gmock/gmock.h>

#include "SharedModel/DesignManagers/CharacterManager.h"
#include "SharedModel/DesignManagers/PromotionManager.h"
#include "SharedModel/DesignManagers/VipDesignManager.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

using testing::ElementsAre;

TEST(VipDesignManager, AddsThePlayersBonus) {
    InstallDesigns<VipDesign>(R"({
        "1":{"Id":1,"MinPurchasePoints":100,"BonusKorrinPercentage":7,"DoveStoreDiscountPercentage":50},
        "2":{"Id":2,"MinPurchasePoints":200,"BonusKorrinPercentage":10}})");
    TestPlayer player;
    // Purchase points and the bonus expected on 150. With 150 points the first level applies and 7
    // percent, 10.5, becomes 10; with 200 points the second gives 10 percent, 15.
    const std::pair<int, int> cases[] = {{0, 0}, {150, 10}, {200, 15}};
    for (const auto& [points, bonus] : cases) {
        player.Player->PurchaseRewardPoints = points;
        EXPECT_EQ(VipDesignManager::GetUserVipBonus(150, VipBonusType::BonusKorrinPercentage), bonus) << points;
        // Stays 0 for this type even where the level in force has a percentage of 50.
        EXPECT_EQ(VipDesignManager::GetUserVipBonus(150, VipBonusType::DoveStoreDiscountPercentage), 0);
    }
}

TEST(PromotionManager, OffersEachPromotionOnce) {
    TestPlayer player;
    // A list of ids separated by commas; a promotion found in it is no longer valid.
    player.Player->ActivatedPromotions = "5,7";
    EXPECT_FALSE(PromotionManager::CheckPromoIsValid(7));
    EXPECT_TRUE(PromotionManager::CheckPromoIsValid(8));
}

TEST(CharacterManager, ListsTheCrewOfTheActiveLayout) {
    TestPlayer player;
    player.PlayerShip->Characters = MakeList<Character>();
    for (int id : {1, 2, 3}) {
        player.PlayerShip->Characters->push_back(std::make_shared<Character>());
        player.PlayerShip->Characters->back()->Id = id;
    }
    auto layout = std::make_shared<ShipLayout>();
    // Rooms and characters are listed in the order of the layout, so 3 comes before 1. Character
    // 77 is not on the ship and is skipped, and 2 is on the ship but in no room.
    layout->Json = Core::FromJson<ShipLayoutJson>(
        R"({"RoomLayouts":{"8":{"CharacterLayouts":{"3":{"Id":3},"77":{"Id":77}}},
                           "5":{"CharacterLayouts":{"1":{"Id":1}}}}})");
    player.PlayerShip->SetActiveLayout(layout);
    std::vector<int> ids;
    for (const auto& character : CharacterManager::GetDeployedCharacter()) ids.push_back(character->Id);
    EXPECT_THAT(ids, ElementsAre(3, 1));
}

}  // namespace SharedModel
