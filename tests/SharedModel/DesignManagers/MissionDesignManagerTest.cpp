/*
 * Tests which missions are listed for a planet, a star system and the player, and which may be
 * played now. The answers combine the end date of a mission with the player's attempts of today
 * and the list of completed missions. The clock stands at the start of 2026, so that one mission
 * has ended and the others are open.
 */
#include "SharedModel/DesignManagers/MissionDesignManager.h"

#include <gtest/gtest.h>

#include "Core/Log.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/UserMission.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(MissionDesignManager, ListsWhatThePlayerMayPlay) {
    const Core::ManualClock clock(DateTime::Of(2026, 1, 1));
    InstallDesigns<StarSystem>(R"({"1":{"Id":1},"2":{"Id":2}})");
    InstallDesigns<Planet>(R"({"11":{"Id":11,"StarSystemId":1},"12":{"Id":12,"StarSystemId":1}})");
    // 4 is daily, 5 has ended, 6 is played once.
    InstallDesigns<MissionDesign>(R"({
        "1":{"Id":1,"PlanetId":12,"AvailableTo":"2027-01-01T00:00:00Z"},
        "2":{"Id":2,"PlanetId":11,"AvailableTo":"2027-01-01T00:00:00Z"},
        "3":{"Id":3,"AvailableTo":"2027-01-01T00:00:00Z","MaxAttemptsPerDay":2},
        "4":{"Id":4,"PlanetId":11,"AvailableTo":"2027-01-01T00:00:00Z","MissionDesignType":6,"MaxAttemptsPerDay":2},
        "5":{"Id":5,"PlanetId":11,"AvailableTo":"2025-01-01T00:00:00Z"},
        "6":{"Id":6,"AvailableTo":"2027-01-01T00:00:00Z","IsSinglePlay":true}})");
    const TestPlayer player;
    for (int id : {1, 3, 4}) {
        player.PlayerShip->UserMissions[id] = std::make_shared<UserMission>();
        player.PlayerShip->UserMissions[id]->MissionDesignId = id;
        player.PlayerShip->UserMissions[id]->AttemptTimesToday = 1;
    }
    using Manager = MissionDesignManager;
    using Missions = std::vector<int>;
    EXPECT_EQ(Ids(Manager::GetMissionDesignByPlanetId(11)), (Missions{2, 4}));
    // Goes planet by planet: first 2 and 4 from planet 11, then 1 from planet 12. Mission 5 has
    // ended and is left out.
    EXPECT_EQ(Ids(Manager::GetMissionDesignByStarSystemId(1)), (Missions{2, 4, 1}));
    EXPECT_EQ(Ids(Manager::GetMissionDesignByStarSystemId(2)), Missions{});
    std::string logged;
    // Returns the former sink, which is put back below because the new one refers to a local
    // string.
    const Core::LogSink sink = Core::SetLogSink([&](Core::LogLevel, std::string_view line) { logged = line; });
    EXPECT_EQ(Ids(Manager::GetMissionDesignByPlanetId(99)), Missions{});
    Core::SetLogSink(sink);
    EXPECT_EQ(logged, "Failed to add mission design planet to dictionary0 99");
    EXPECT_EQ(Ids(Manager::GetCurrentUserMissionDesigns()), (Missions{6, 1, 2, 3, 4}));
    // Being completed removes 6, which can be played once, but not 2, which can be repeated.
    player.Player->CompletedMissionDesigns = "2,6";
    EXPECT_EQ(Ids(Manager::GetCurrentUserMissionDesigns()), (Missions{1, 2, 3, 4}));

    // Mission 1 has no MaxAttemptsPerDay, and that means no limit, not zero attempts.
    EXPECT_TRUE(Manager::IsMissionPlayable(*MissionDesign::FindById(1)));
    EXPECT_TRUE(Manager::IsMissionPlayable(*MissionDesign::FindById(3)));
    for (int id : {3, 4}) player.PlayerShip->UserMissions[id]->AttemptTimesToday = 2;
    EXPECT_FALSE(Manager::IsMissionPlayable(*MissionDesign::FindById(3)));
    // With its attempts used up the daily mission 4 leaves the list, while 3 stays listed although
    // it cannot be played.
    EXPECT_EQ(Ids(Manager::GetCurrentUserMissionDesigns()), (Missions{1, 2, 3}));
}

}  // namespace SharedModel
