#include "LocalServer/Objectives.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/TestDesigns.h"

namespace LocalServer {

struct Achievements : testing::Test {
    static std::string NewFolder() {
        const std::string folder = testing::TempDir() + "achievements";
        std::filesystem::remove_all(folder);
        std::filesystem::create_directory(folder);
        return folder;
    }
    Player& AddPlayer() {
        const auto user = std::make_shared<ORVUser>();
        user->Id = realm.NextId();
        const auto ship = std::make_shared<Ship>();
        ship->Id = realm.NextId();
        return realm.AddPlayer(user, ship);
    }
    static std::string ProgressOf(Player& player) {
        std::string all;
        for (const auto& [id, achievement] : player.Ship().UserAchievements)
            all += std::to_string(achievement->ProgressValue);
        return all;
    }

    Realm realm{NewFolder()};
    Player& player = AddPlayer();
};

TEST_F(Achievements, OfAMonthOrAYearBeginAnew) {
    InstallDesigns<AchievementDesign>(R"({
        "1":{"Id":1,"AchievementGoal":9,"DurationType":1},
        "2":{"Id":2,"AchievementGoal":9,"DurationType":2},
        "3":{"Id":3,"AchievementGoal":9,"DurationType":3},
        "4":{"Id":4,"AchievementGoal":5,"DurationType":2}})");
    for (const int design : {1, 2, 3, 4}) {
        auto achievement = std::make_shared<Achievement>();
        achievement->AchievementDesignId = design;
        achievement->ProgressValue = 5;
        player.Add(achievement);
    }
    const Core::ManualClock clock(DateTime::Of(2026, 3, 1));
    BeginRounds(player, DateTime::Of(2026, 3, 1));
    EXPECT_EQ(ProgressOf(player), "5555");
    BeginRounds(player, DateTime::Of(2026, 2, 28));
    EXPECT_EQ(ProgressOf(player), "5055") << "what is reached waits for its player";
    BeginRounds(player, DateTime::Of(2025, 3, 1));
    EXPECT_EQ(ProgressOf(player), "5005");
}

TEST_F(Achievements, OfAMonthKnowNothingOfThePast) {
    InstallDesigns<TaskDesign>("{}");
    InstallDesigns<ShipDesign>(R"({"1":{"Id":1,"ShipLevel":2}})");
    InstallDesigns<AchievementDesign>(R"({
        "1":{"Id":1,"ObjectiveType":"WinPVPBattles","DurationType":"Permanent"},
        "2":{"Id":2,"ObjectiveType":"WinPVPBattles","DurationType":"Monthly"}})");
    player.Ship().ShipDesignId = 1;
    player.User().PVPAttackWins = 7;
    HandOutTasks(player);
    EXPECT_EQ(ProgressOf(player), "70");
}

}  // namespace LocalServer
