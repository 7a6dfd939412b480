#include "Orvane2/Social/Leaderboard.h"

#include "Orvane2/Api/MissionOperations.h"
#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/Achievements.h"
#include "Orvane2/Social/BadgeController.h"
#include "Orvane2/Social/Collections.h"
#include "Orvane2/Social/LadderMenuPanel.h"
#include "Orvane2/Social/Leagues.h"
#include "Orvane2/Social/Objectives.h"
#include "Orvane2/Social/PlayerCard.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {
namespace {

TEST(LadderTest, TheWindowAroundARankNeverBeginsAboveTheFirst) {
    using Range = std::pair<int, int>;
    EXPECT_EQ(LadderLeaderboardController::CalculateRange(50, 8, 0.25f), Range(48, 56));
    EXPECT_EQ(LadderLeaderboardController::CalculateRange(2, 8, 0.25f), Range(1, 9));
}

struct LeaderboardTest : MenuTest {
    void OpenTab(LadderTabs tab) {
        Tap("LogButton");
        world.Steps(20, 0.05);
        Panels().GetInChildren<LadderMenuPanel>()->SelectTab(tab);
        world.Steps(60, 0.05);
    }
};

TEST_F(LeaderboardTest, ThePlayerStandsAmongTheirEquals) {
    ComeHome("admiral");
    OpenTab(LadderTabs::Leaderboard);
    EXPECT_TRUE(Panels().GetInChildren<LeagueSelectionScrollController>()) << "the first tab";
    Press("CaptainTab");
    CloseAll();
    OpenTab(LadderTabs::Objectives);
    for (const auto tab : {LadderTabs::Leaderboard, LadderTabs::Objectives, LadderTabs::Leaderboard}) {
        Panels().GetInChildren<LadderMenuPanel>()->SelectTab(tab);  // gone again before the server has answered
        world.Steps(1);
    }
    ASSERT_TRUE(Panels().GetInChildren<LadderRankScrollViewController>()) << "the last choice";
    const auto isOwn = [](const BoardRow& row) { return row && row->UserId == Player().Id; };
    const auto& list = *Panels().GetInChildren<LadderRankScrollViewController>();
    EXPECT_TRUE(Becomes([&] {
        return std::ranges::any_of(list.CellDatas(), [&](const LadderRankCellData& step) {
            return isOwn(step.LeaderboardUserData) || std::ranges::any_of(step.LeaderboardUserDatas, isOwn);
        });
    }));
    Look("social-ladder");
    Look("social-ladder-phone", 844, 390);
    Engine::Canvas::SetDensity(160), Engine::Canvas::SetScreen({844, 390});
    world.Steps(5, 0.05);
    list.scrollList->SetScrollPosition(200);
    Engine::Canvas::SetScreen({667, 375});
    world.Steps(5, 0.05);
    EXPECT_GT(list.scrollList->ScrollPosition(), 100) << "whoever has scrolled there stays";
    Engine::Canvas::SetDensity(0), Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(5, 0.05);
    Tap(ScreenBounds(*Panels().Find("LeagueTab")).Center());
    world.Steps(60, 0.05);
    Look("social-leagues");
    Look("social-leagues-phone", 844, 390);
    Look("social-leagues-square", 1024, 768);

    // Their card tells how they stand among all, and not in the league.
    const auto ranking = Panels().GetInChildren<LeagueRankScrollController>()->CellDatas();
    const BoardRow other = *std::ranges::find_if_not(ranking, isOwn);
    OpenPlayerCard(other, Panels());
    world.Steps(20, 0.05);
    const auto& card = *Panels().GetInChildren<PlayerInfoPopupMenuPanel>();
    EXPECT_EQ(card.userProfileController->trophyCount->Text(), std::to_string(other->Trophy));
    Escape();

    const auto& seasons = *Panels().GetInChildren<LeagueSelectionScrollController>();
    const auto unfolded = [&](size_t card) {
        Tap(ScreenBounds(*seasons.allCells[card]->Find("Badge")).Center());
        world.Steps(20, 0.05);
        return Panels().GetAllInChildren<LeagueRankScrollController>().size();
    };
    EXPECT_EQ(unfolded(0), 0u) << "it was open";
    EXPECT_EQ(unfolded(1), 1u);
    EXPECT_EQ(unfolded(0), 2u) << "each by itself";
    Look("social-leagues-two");

    // The race is hidden in a narrow window, where its boats may come.
    const auto sail = [&] { return Panels().GetInChildren<RaceBoat>()->Object().Placement().Scale.x; };
    const float before = sail();
    Engine::Canvas::SetDensity(160), Engine::Canvas::SetScreen({844, 390});
    world.Steps(20, 0.05);
    EXPECT_EQ(unfolded(0), 1u);
    EXPECT_EQ(unfolded(0), 2u);
    world.Steps(20, 0.05);
    Engine::Canvas::SetDensity(0), Engine::Canvas::SetScreen({1920, 1080});
    world.Steps(20, 0.05);
    EXPECT_EQ(sail(), before);
}

TEST_F(LeaderboardTest, TheNextSeasonBeginsWhileOneLooks) {
    ComeHome("captain");
    OpenTab(LadderTabs::Leaderboard);
    const auto& list = *Panels().GetInChildren<LeagueSelectionScrollController>();
    const auto seasons = [&] {
        std::set<int> ids;
        for (const Season& season : list.CellDatas()) ids.insert(season->Id);
        return ids;
    };
    const std::set<int> before = seasons();
    const int own = DataController::Instance()->UserLeague()->LeagueSeasonId;
    ASSERT_TRUE(before.contains(own));
    PassTime(7 * 86400);
    Wait(SendHeartBeat(Core::Clock::UtcNow()));
    world.Steps(6, 1);
    EXPECT_TRUE(Becomes([&] { return seasons() != before; }));
    EXPECT_TRUE(seasons().contains(DataController::Instance()->UserLeague()->LeagueSeasonId));
}

TEST_F(LeaderboardTest, WhatWasDoneBringsItsRewardOnce) {
    ComeHome("admiral");
    OpenTab(LadderTabs::Achievement);
    const auto bottles = Panels().GetAllInChildren<LadderAchievementCellViewController>();
    const auto ripe = std::ranges::find_if(bottles, [](const auto& cell) { return cell->collectButton->IsActive(); });
    ASSERT_NE(ripe, bottles.end());
    const auto achievement = (*ripe)->Data()->CacheRelatedAchievement();
    Look("social-achievements");
    Look("social-achievements-phone", 844, 390);
    (*ripe)->OnClaimClicked(), (*ripe)->OnClaimClicked();
    EXPECT_TRUE(Becomes([&] { return achievement->Collected; }));
    world.Steps(40, 0.05);
    EXPECT_EQ((*ripe)->Data()->CacheRelatedAchievement(), achievement) << "it stays as long as one looks";
    Look("social-achievement-claimed");
    LadderMenuPanel& ladder = *Panels().GetInChildren<LadderMenuPanel>();
    Engine::ScrollView& list = *Panels().GetInChildren<LadderAchievementScrollViewController>()->ScrollRect();
    const float start = list.Content->Placement().Position.y;
    list.SetNormalizedPosition({0, 0});
    for (const auto tab : {LadderTabs::Objectives, LadderTabs::Achievement}) ladder.SelectTab(tab);
    world.Steps(20, 0.05);
    EXPECT_NEAR(list.Content->Placement().Position.y, start, 0.1) << "it begins anew";
    const auto ready = std::ranges::count_if(Panels().GetAllInChildren<LadderAchievementCellViewController>(),
                                             [](const auto& cell) { return cell->collectButton->IsActive(); });
    EXPECT_EQ(ready, BadgeController::Instance()->StateOf(BadgeType::CollectableAchievement).Count);

    // Who looks elsewhere before the answer can claim the next one there.
    for (int i = 0; i < 2; ++i) {
        const auto next = Panels().GetInChildren<LadderAchievementCellViewController>()->Data();
        for (int tap = 0; tap < 2; ++tap) {  // or be back there before it
            ladder.SelectTab(LadderTabs::Achievement);
            Panels().GetInChildren<LadderAchievementCellViewController>()->OnClaimClicked();
            ladder.SelectTab(LadderTabs::Objectives);
        }
        EXPECT_TRUE(Becomes([&] { return next->CacheRelatedAchievement()->Collected; })) << i;
        ladder.SelectTab(LadderTabs::Achievement);
        world.Steps(20, 0.05);
        EXPECT_FALSE(TenvoEngine::AlertController::IsAlertShown());
    }
}

TEST_F(LeaderboardTest, NotesCoatsAndTheLogBook) {
    ComeHome("admiral");
    Wait(AcceptMiningResourceTask(Record().CurrentPlanetId));
    PassTime(2 * 60 * 60);
    OpenTab(LadderTabs::Objectives);
    const auto& notes = Panels().GetAllInChildren<LadderObjectiveCellController>();
    const auto dig =
        std::ranges::find(notes, "Drone at Work", [](const auto& note) { return note->taskTitle->Text(); });
    ASSERT_NE(dig, notes.end());
    EXPECT_EQ((*dig)->progressBarUI->barText->Text(), "120/210");
    EXPECT_FALSE((*dig)->rewardItemContentController->Object().IsActive()) << "what it finds comes by mail";
    PassTime(60 * 60);
    EXPECT_TRUE(Becomes([&] { return (*dig)->progressBarUI->barText->Text() == "180/210"; })) << "while one looks";
    Look("social-objectives");
    Look("social-objectives-phone", 844, 390);
    Panels().GetInChildren<LadderMenuPanel>()->SelectTab(LadderTabs::Collection);
    world.Steps(20, 0.05);
    const auto coats = Panels().GetAllInChildren<LadderCollectionCellController>();
    EXPECT_TRUE(Panels().GetAllInChildren<LadderCrewCellController>().empty());
    for (const size_t coat : {0u, 1u, 1u, 2u}) {
        Tap(ScreenBounds(coats[coat]->Object()).Center());
        world.Steps(20, 0.05);
    }
    EXPECT_EQ(Panels().GetAllInChildren<LadderCrewCellController>().size(), 10u) << "of two coats";
    Look("social-collections");
    Look("social-collections-phone", 844, 390);
    Panels().GetInChildren<LadderMenuPanel>()->SelectTab(LadderTabs::Starlog);
    world.Steps(20, 0.05);
    Look("social-starlog");
    Look("social-starlog-phone", 844, 390);
}

}  // namespace
}  // namespace Orvane2
