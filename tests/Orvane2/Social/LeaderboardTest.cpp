#include "Orvane2/Social/Leaderboard.h"

#include "Orvane2/Home/MenuTest.h"
#include "Orvane2/Social/LadderMenuPanel.h"

namespace Orvane2 {
namespace {

TEST(LadderTest, TheWindowAroundARankNeverBeginsAboveTheFirst) {
    using Range = std::pair<int, int>;
    EXPECT_EQ(LadderLeaderboardController::CalculateRange(50, 8, 0.25f), Range(48, 56));
    EXPECT_EQ(LadderLeaderboardController::CalculateRange(2, 8, 0.25f), Range(1, 9));
}

struct LeaderboardTest : MenuTest {};

TEST_F(LeaderboardTest, ThePlayerStandsAmongTheirEquals) {
    ComeHome("admiral");
    Tap("LogButton");
    world.Steps(20, 0.05);
    Panels().GetInChildren<LadderMenuPanel>()->SelectTab(LadderTabs::Leaderboard);
    world.Steps(60, 0.05);
    for (auto& l : world.Log) puts(l.c_str());
    Look("social-ladder");
    Look("social-ladder-phone", 844, 390);
    Tap(ScreenBounds(*Panels().Find("LeagueTab")).Center());
    world.Steps(60, 0.05);
    for (auto& l : world.Log) puts(l.c_str());
    Look("social-leagues");
    Look("social-leagues-phone", 844, 390);
}

}  // namespace
}  // namespace Orvane2
