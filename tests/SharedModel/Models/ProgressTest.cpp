#include <gtest/gtest.h>

#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/UserMatchInfo.h"
#include "SharedModel/Models/UserMission.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

static const DateTime Noon = DateTime::Of(2026, 5, 2, 12);

// Missions: 1 over, 2 for one play, 3 daily, 4 and 5 again after a day.
static void InstallMissions() {
    InstallDesigns<MissionDesign>(R"({
        "1":{"Id":1,"AvailableTo":"2026-05-01T00:00:00Z"},
        "2":{"Id":2,"AvailableTo":"2027-01-01T00:00:00Z","IsSinglePlay":true},
        "3":{"Id":3,"AvailableTo":"2027-01-01T00:00:00Z","MissionDesignType":6,"MaxAttemptsPerDay":3,
             "FirstMissionEventId":"start"},
        "4":{"Id":4,"AvailableTo":"2027-01-01T00:00:00Z","MissionDesignType":1,"AvailableEveryXDays":1}})");
}

TEST(UserMission, CanBeAcceptedAgainByItsDesign) {
    const Core::ManualClock clock(Noon);
    InstallMissions();
    const struct {
        int DesignId;
        bool IsFinished;
        int Attempts;
        double DaysAgo;
        const char* Message;
    } cases[] = {
        {1, true, 0, 9, "Mission is expired/not available anymore."},
        {77, true, 0, 9, "Mission is expired/not available anymore."},
        {2, false, 0, 0, nullptr},
        {2, true, 0, 0, "You already finished this single mission."},
        {3, false, 2, 0, nullptr},
        {3, true, 3, 0, "Cannot play this mission for more than 3 times perday"},
        {4, true, 0, 1, nullptr},
        {4, true, 0, 0, "This mission is not available for you until 2026-05-03T00:00:00.000Z"},
        {4, false, 0, 9, "You already has this mission. Use QueryMissionDetail to get current mission status. "},
    };
    for (const auto& [designId, isFinished, attempts, daysAgo, expected] : cases) {
        UserMission mission;
        mission.MissionDesignId = designId;
        mission.IsFinished = isFinished;
        mission.AttemptTimesToday = attempts;
        mission.AcceptDate = Noon.AddDays(-daysAgo);
        Text message = "left over";
        EXPECT_EQ(mission.CanReAccept(message), expected == nullptr) << designId;
        EXPECT_EQ(message, expected);
    }
}

TEST(UserMission, OpensDailyMissionsAgain) {
    const Core::ManualClock clock(Noon);
    InstallMissions();
    const struct {
        double DaysAgo;
        int Attempts, AttemptsLeftOver;
        bool IsFinished;
    } cases[] = {{1, 3, 0, false}, {0, 2, 2, false}, {0, 3, 3, true}};
    for (const auto& [daysAgo, attempts, attemptsLeftOver, isFinished] : cases) {
        UserMission mission;
        mission.MissionDesignId = 3;
        mission.IsFinished = true;
        mission.AttemptTimesToday = attempts;
        mission.AcceptDate = Noon.AddDays(-daysAgo);
        mission.TryResetDailyAttempt();
        EXPECT_EQ(mission.AttemptTimesToday, attemptsLeftOver);
        EXPECT_EQ(mission.IsFinished, isFinished);
        EXPECT_EQ(mission.CurrentMissionEventId, isFinished ? nullptr : "start");
    }
}

TEST(UserMission, GathersRewards) {
    UserMission mission;
    mission.AddTempReward("");
    EXPECT_EQ(mission.TempRewards, nullptr);
    mission.AddTempReward("gas:10");
    mission.AddTempReward("gas:10|korrin:1");
    EXPECT_EQ(mission.TempRewards, "gas:20|korrin:1");
}

TEST(Achievement, ReachesRanksFromAbove) {
    InstallDesigns<AchievementDesign>(R"({"1":{"Id":1,"ObjectiveType":52,"AchievementGoal":10},
                                          "2":{"Id":2,"ObjectiveType":5,"AchievementGoal":10}})");
    const struct {
        int DesignId, Progress;
        bool IsAchieved;
    } cases[] = {{1, 7, true}, {1, 11, false}, {2, 10, true}, {2, 9, false}, {77, 0, false}};
    for (const auto& [designId, progress, isAchieved] : cases) {
        Achievement achievement;
        achievement.AchievementDesignId = designId;
        achievement.ProgressValue = progress;
        EXPECT_EQ(achievement.IsCollectable(), isAchieved) << designId << " " << progress;
        achievement.Collected = true;
        EXPECT_FALSE(achievement.IsCollectable());
    }
}

TEST(LeagueSeason, SplitsItsName) {
    const struct {
        const char *Name, *Title, *Subtitle;
    } cases[] = {{"Iron Comet League", "Iron Comet ", "League"}, {"Comet", "Comet", ""}, {"Comet ", "Comet ", ""}};
    for (const auto& [name, title, subtitle] : cases) {
        InstallDesigns<LeagueDesign>(std::string(R"({"1":{"Id":1,"Name":")") + name + "\"}}");
        LeagueSeason season;
        season.LeagueDesignId = 1;
        EXPECT_EQ(season.SeparateDisplayName(), std::pair(std::string(title), std::string(subtitle)));
    }
}

TEST(UserMatchInfo, MeetsStrongerOpponentsAfterWins) {
    using Range = std::pair<int, int>;
    const struct {
        int WinStreak;
        Range Trophies;
    } streaks[] = {{0, {950, 1050}}, {2, {1050, 1050}}, {-5, {800, 900}}, {7, {1100, 1200}}};
    for (const auto& [winStreak, trophies] : streaks) {
        UserMatchInfo info;
        info.FairTrophy = 1000;
        info.WinStreak = winStreak;
        EXPECT_EQ(info.MatchTrophyRange(), trophies) << winStreak;
    }
    const struct {
        int Level;
        Range Levels;
    } levels[] = {{0, {1, 0}}, {1, {1, 1}}, {3, {2, 3}}, {6, {4, 6}}, {7, {5, 9}}, {10, {6, 12}}};
    for (const auto& [level, range] : levels) {
        UserMatchInfo info;
        info.ShipLevel = level;
        EXPECT_EQ(info.MatchShipLevelRange(), range) << level;
    }
}

}  // namespace SharedModel
