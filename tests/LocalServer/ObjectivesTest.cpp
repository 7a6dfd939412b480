#include "LocalServer/Objectives.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "SharedModel/Models/Designs/AchievementDesign.h"
#include "SharedModel/TestDesigns.h"

namespace LocalServer {

TEST(Achievements, OfAMonthOrAYearBeginAnew) {
    InstallDesigns<AchievementDesign>(R"({
        "1":{"Id":1,"AchievementGoal":9,"DurationType":1},
        "2":{"Id":2,"AchievementGoal":9,"DurationType":2},
        "3":{"Id":3,"AchievementGoal":9,"DurationType":3},
        "4":{"Id":4,"AchievementGoal":5,"DurationType":2}})");
    const std::string folder = testing::TempDir() + "achievements";
    std::filesystem::remove_all(folder);
    std::filesystem::create_directory(folder);
    Realm realm(folder);
    const auto user = std::make_shared<ORVUser>();
    user->Id = realm.NextId();
    const auto ship = std::make_shared<Ship>();
    ship->Id = realm.NextId();
    Player& player = realm.AddPlayer(user, ship);
    for (const int design : {1, 2, 3, 4}) {
        auto achievement = std::make_shared<Achievement>();
        achievement->AchievementDesignId = design;
        achievement->ProgressValue = 5;
        player.Add(achievement);
    }
    const auto progress = [&] {
        std::string all;
        for (const auto& [id, achievement] : player.Ship().UserAchievements)
            all += std::to_string(achievement->ProgressValue);
        return all;
    };
    const Core::ManualClock clock(DateTime::Of(2026, 3, 1));
    BeginRounds(player, DateTime::Of(2026, 3, 1));
    EXPECT_EQ(progress(), "5555");
    BeginRounds(player, DateTime::Of(2026, 2, 28));
    EXPECT_EQ(progress(), "5055") << "what is reached waits for its player";
    BeginRounds(player, DateTime::Of(2025, 3, 1));
    EXPECT_EQ(progress(), "5005");
}

}  // namespace LocalServer
