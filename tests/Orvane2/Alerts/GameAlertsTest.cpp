#include "Orvane2/Alerts/GameAlerts.h"

#include "Engine/Audio/Audio.h"
#include "Engine/ScreenTest.h"
#include "Orvane2/Session/Configuration.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/TestPlayer.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {
namespace {

using SharedModel::ParseObject;
using TenvoEngine::AlertController;

struct GameAlertsTest : Engine::ScreenTest {
    GameAlertsTest() {
        SharedModel::InstallDesigns<SharedModel::ItemDesign>(
            R"({"3":{"ItemDesignId":3,"ItemDesignName":"Mineral","ItemType":"Mineral"},
                "1420":{"ItemDesignId":1420,"ItemDesignName":"Korrin","ItemType":"Korrin"}})");
        AddItem(*player.PlayerShip, 1, SharedModel::Constant::MINERAL_ITEM_DESIGN_ID, 200);
        AddItem(*player.PlayerShip, 2, SharedModel::Constant::KORRIN_ITEM_DESIGN_ID, 5);
    }
    void Picture(const std::string& name) {
        canvas = &world.FindFirst<TenvoEngine::AlertCanvas>(true)->Object();
        canvas->Get<Engine::Canvas>()->ReferenceHeight = 640;
        SavePicture(name, 960, 640);
    }
    SharedModel::TestPlayer player;
};

TEST_F(GameAlertsTest, OnlyWhatCostsSomethingIsAskedAbout) {
    const auto free = ShowConfirmedResources(ParseObject(), "Light it", "");
    EXPECT_TRUE(free.IsComplete() && !AlertController::IsAlertShown());
    ShowRewardDisplayAlert("Nothing", ParseObject());
    EXPECT_FALSE(AlertController::IsAlertShown());
    EXPECT_FALSE(ShowConfirmedResources(ParseObject::Parse("gas:1"), "Light it", "").IsComplete());
    EXPECT_TRUE(AlertController::IsAlertShown());
}

TEST_F(GameAlertsTest, KorrinThatIsMissingIsCountedAndRefusedOnce) {
    const auto answer = ShowNotEnoughResourcesAlert(ParseObject::Parse("korrin:12"));
    canvas = &world.FindFirst<TenvoEngine::AlertCanvas>(true)->Object();
    EXPECT_EQ(canvas->Find("Amount")->Get<Engine::Label>()->Text(), "7");
    AlertController::DismissFocusedAlert();
    EXPECT_TRUE(answer.IsComplete());
    EXPECT_FALSE(AlertController::IsAlertShown());
}

TEST_F(GameAlertsTest, WhatIsMissingSoundsLikeARefusalAndAQuestionAboutItDoesNot) {
    ShowNotEnoughResourcesAlert(ParseObject::Parse("mineral:500"));
    EXPECT_EQ(Engine::Audio::Heard().back(), "cached/error");
    ShowNotEnoughResourcesAlert(ParseObject::Parse("mineral:500"), "", {3, 2});
    EXPECT_EQ(Engine::Audio::Heard().back(), "cached/menuOpen");
}

TEST_F(GameAlertsTest, AFriendOfTheHouseIsWelcomedInBothWords) {
    ShowVIPWelcomeAlert();
    canvas = &world.FindFirst<TenvoEngine::AlertCanvas>(true)->Object();
    EXPECT_EQ(canvas->Find("Head/Title")->Get<Engine::Label>()->Text(), "Thanks for becoming A VIP Member");
}

TEST_F(GameAlertsTest, AmountsAreWrittenAsTheirPlaceWants) {
    using Config = TenvoEngine::ResourcesCostUIConfig;
    auto& cell = Show(R"({"Use":"Common/Cost"})");
    auto& cost = *cell.Get<TenvoEngine::ResourcesCostUI>();
    const struct {
        int Amount;
        const Config* Style;
        const char* Text;
        bool IsShown;
    } cases[] = {{5, &Config::BonusStyle, "+5", true},
                 {0, &Config::BonusStyle, "0", true},
                 {-5, &Config::BonusStyle, "-5", true},
                 {1200, &Config::BonusStyle, "+1200", true},
                 {5, &Config::NegativeStyle, "-5", true},
                 {0, &Config::NegativeNonZeroStyle, "-0", false},
                 {1200, nullptr, "1200", true}};
    for (const auto& [amount, style, text, isShown] : cases) {
        cell.SetActive(true);
        cost.UpdateUI(amount, style);
        EXPECT_EQ(cost.resourcesQuantity->Text(), text);
        EXPECT_EQ(cell.IsActiveSelf(), isShown) << text;
    }
}

TEST_F(GameAlertsTest, AmountsInTheWorldStayShort) {
    using Config = TenvoEngine::ResourcesCostUIConfig;
    auto& cost =
        *Show(
             R"({"Name":"Sign","StackLayout":{},"ResourcesCostRenderer":{"resourcesImage":"Icon","resourcesQuantity":"Amount"},
        "Children":[{"Use":"Common/Icon","Name":"Icon"},{"Use":"Common/Text","Name":"Amount"}]})")
             .Get<TenvoEngine::ResourcesCostRenderer>();
    const struct {
        const char* Cost;
        const Config* Style;
        const char* Text;
    } cases[] = {{"gas:0", nullptr, "FREE"},
                 {"gas:1200", &Config::BonusStyle, "+1.2k"},
                 {"gas:5", &Config::NegativeStyle, "-5"}};
    for (const auto& [amount, style, text] : cases) {
        cost.UpdateUI(SharedModel::ParseObject::Parse(amount), style);
        EXPECT_EQ(cost.resourcesQuantity->Text(), text);
    }
}

TEST_F(GameAlertsTest, TestersSwitchTheServer) {
    TenvoEngine::SaveManager::Open(testing::TempDir());
    const auto gone = ShowSwitchServer();
    canvas = &world.FindFirst<TenvoEngine::AlertCanvas>(true)->Object();
    world.Steps(1);
    Tap("Option");
    EXPECT_TRUE(gone.IsComplete());
    EXPECT_EQ(Configuration::OverrideConfigServer(), Configuration::Server::Dev);
    Configuration::SetOverrideConfigServer(Configuration::Server::None);
}

TEST_F(GameAlertsTest, Pictures) {
    ShowNotEnoughResourcesAlert(ParseObject::Parse("mineral:500"), "", {3, 2});
    Picture("alert-convert");
    AlertController::HideAllAlerts();
    ShowNotEnoughResourcesAlert(ParseObject::Parse("mineral:50000|gas:700|item:9x2"));
    Picture("alert-missing");
    AlertController::HideAllAlerts();
    ShowConfirmedResources(ParseObject::Parse("mineral:100|korrin:12"), "Light the beacon",
                           "It burns for three days and calls everybody who can see it.");
    Picture("alert-price");
    AlertController::HideAllAlerts();
    ShowRewardDisplayAlert("Beacon lit", ParseObject::Parse("mineral:500|korrin:12"));
    Picture("alert-reward");
    AlertController::HideAllAlerts();
    SharedModel::InstallDesigns<SharedModel::LeagueDesign>(
        R"({"3":{"Id":3,"Name":"Night Ferry Cup","Description":"Race the last ferry home. It has never been on time.",
            "MatchCost":"gas:50","BattleRewardBonus":"mineral:200","Prizes":"korrin:100,mineral:5000"},
            "4":{"Id":4,"Name":"Rowing League","BattleRewardBonus":"mineral:50","Prizes":"korrin:50"}})");
    SharedModel::LeagueSeason season;
    season.Id = 14, season.LeagueDesignId = 3, season.EndDate = season.StartDate.AddDays(6);
    const auto joins = ShowLeagueJoinAlert(season);
    world.Steps(20, 0.05);  // its sail is hoisted
    Picture("alert-league");
    Tap("Join");
    EXPECT_TRUE(joins.IsComplete() && joins.await_resume());
    season.LeagueDesignId = 4;
    ShowLeagueJoinAlert(season);
    Picture("alert-league-free");
    EXPECT_EQ(canvas->Find("MatchCost/Costs/Text")->Get<Engine::Label>()->Text(), "Free");
    EXPECT_GT(Engine::ScreenBounds(*canvas->Find("MatchCost/Costs/Text")).Width, 20);
    EXPECT_TRUE(world.Log().empty()) << world.Log().front();
}

}  // namespace
}  // namespace Orvane2
