/*
 * Tests travel and exploration on a small star map: how far a system is explored, how long a trip
 * takes, which route a ship shows, and which systems are worth drawing. A fixture installs the map
 * and puts the player's ship at system 1; each test then moves the ship or the manual clock and
 * asks the managers again. The managers read the installed designs, the current player and the
 * clock as shared state, so nearly every answer depends on what was set just before.
 */
#include "SharedModel/DesignManagers/GalaxyManager.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

// 1 to 2 to 3 to 4, a thousand seconds each way, and 5 beside them without a link.
struct Galaxy : testing::Test {
    Galaxy() {
        InstallDesigns<StarSystem>(R"({"1":{"Id":1,"ExplorationDuration":1000},"2":{"Id":2},"3":{"Id":3},"4":{"Id":4},
                                       "5":{"Id":5}})");
        InstallDesigns<StarSystemLink>(R"({
            "1":{"Id":1,"FromStarSystemId":1,"ToStarSystemId":2,"IsTwoWay":true,"TravelTime":1000},
            "2":{"Id":2,"FromStarSystemId":3,"ToStarSystemId":2,"IsTwoWay":true,"TravelTime":1000},
            "3":{"Id":3,"FromStarSystemId":3,"ToStarSystemId":4,"IsTwoWay":true,"TravelTime":1000}})");
        Ship.UserStarSystems = MakeList<UserStarSystem>();
        Explore(1, 40);
        Explore(2, 100);
        Explore(1, 90);  // only the first record counts
        Ship.StarSystemId = Ship.FromStarSystemId = Ship.NextStarSystemId = 1;
        Ship.OriginStarSystemId = Ship.OriginNextStarSystemId = 1;
    }
    // Appends a record without looking for an earlier one, so exploring a system twice leaves two
    // records for it.
    void Explore(int starSystemId, int percentage) {
        Ship.UserStarSystems->push_back(UserStarSystem::CreateUserStarSystem(1, starSystemId));
        Ship.UserStarSystems->back()->IncreaseExplorationPercentage(percentage);
    }

    Core::ManualClock Clock{DateTime::Of(2026, 1, 1)};
    TestPlayer Player;
    // Refers into Player, which therefore has to be declared first, since members are initialised
    // in the order of their declaration. The type is written in full because the member hides its
    // name.
    SharedModel::Ship& Ship = *Player.PlayerShip;
};

TEST_F(Galaxy, IsExploredByStaying) {
    const auto now = [] { return GalaxyManager::GetStarSystemExploredPercentage(1); };
    Ship.StarSystemArrivalDate = Clock.Now;
    EXPECT_EQ(now(), 40);
    // 300 of the 1000 seconds of ExplorationDuration add 30 to the recorded 40.
    Clock.Now = Clock.Now.AddSeconds(300);
    EXPECT_EQ(now(), 70);
    EXPECT_EQ(GalaxyManager::GenerateUserStarSystemExplorationDict(false).Get(1), 70);
    EXPECT_EQ(GalaxyManager::GenerateUserStarSystemExplorationDict(true).Get(1), 100);
    // After 1200 seconds in all the sum would be 160, so the result must stop at 100.
    Clock.Now = Clock.Now.AddSeconds(900);
    EXPECT_EQ(now(), 100);
    // The time spent counts only for the system where the ship is; for system 1 just the recorded
    // 40 is left.
    Ship.StarSystemId = 2;
    EXPECT_EQ(now(), 40);
    EXPECT_EQ(GalaxyManager::GetStarSystemExploredPercentage(2), 100);
    EXPECT_EQ(GalaxyManager::GetStarSystemExploredPercentage(3), 0);
}

TEST_F(Galaxy, TripsGrowWithWhatIsExplored) {
    using Manager = GalaxyManager;
    EXPECT_EQ(Manager::GetTravelTimeFromToStarSystem(1, 1), 0);
    // Two links of 1000 seconds give one second less than their sum. The second link is stored
    // from 3 to 2 and is used backwards, which IsTwoWay allows.
    EXPECT_EQ(Manager::GetTravelTimeFromToStarSystem(1, 3), 1999);
    // System 3 may be a destination while unexplored, but not a stop on the way to 4. Once it is
    // explored below, the trip takes 3 * 1000 - 1 seconds.
    EXPECT_EQ(Manager::GetTravelTimeFromToStarSystem(1, 4), -1);
    EXPECT_EQ(Manager::GetTravelTimeFromToStarSystem(1, 5), -1);
    Explore(3, 100);
    EXPECT_EQ(Manager::GetTravelTimeFromToStarSystem(1, 4), 2999);
}

TEST_F(Galaxy, ShowsTheRouteOfTheShip) {
    EXPECT_TRUE(GalaxyManager::CalculateShipTravelPath(Ship).Path.empty());

    const DateTime start = Clock.Now;
    Ship.StarSystemId = 3, Ship.NextStarSystemId = 2;  // under way for 2000 seconds
    Ship.StarSystemArrivalDate = start.AddSeconds(2000);
    // Seconds since the start, and the route expected then. At 400 the first link is still being
    // flown, so 1 is included; from 1000 on the ship has passed 2, and at 2000 it has arrived and
    // there is no route.
    const std::pair<int, std::vector<int>> moments[] = {{400, {1, 2, 3}}, {1100, {2, 3}}, {1900, {2, 3}}, {2000, {}}};
    for (const auto& [seconds, stars] : moments) {
        Clock.Now = start.AddSeconds(seconds);
        EXPECT_EQ(GalaxyManager::CalculateShipTravelPath(Ship).Path, stars) << seconds;
    }
    EXPECT_EQ(Ship.NextStarSystemArrivalDate(), start.AddSeconds(2000));
}

TEST_F(Galaxy, SaysWhenThereIsNoWay) {
    struct : Alerts {
        void Basic(std::string_view title, std::string_view message) override { Shown = std::string(title); }
        std::string Shown;
    } alerts;
    // The alerts object lives on the stack, so the shared pointer gets a deleter that does
    // nothing. The former service must be put back before the test ends, or the services would
    // keep a dangling pointer.
    const auto before = std::exchange(Services().Alerts, std::shared_ptr<Alerts>(&alerts, [](Alerts*) {}));
    Ship.StarSystemId = 5;
    Ship.StarSystemArrivalDate = Clock.Now.AddSeconds(500);
    EXPECT_TRUE(GalaxyManager::CalculateShipTravelPath(Ship).Path.empty());
    Services().Alerts = before;
    EXPECT_EQ(alerts.Shown, "Navigation Error");
}

TEST_F(Galaxy, KnowsTheLatestPlaceOfOthers) {
    int heard = 0;
    const int token = GalaxyManager::OnUserStarSystemLocationUpdated().Add([&](const auto&) { ++heard; });
    // The list is shared by the whole process and may already hold entries, so the test compares
    // sizes instead of expecting exactly one.
    const size_t before = GalaxyManager::AllUserStarSystemLocations().size();
    std::shared_ptr<StarSystemUserData> last;
    for (int planet : {11, 12}) {
        last = std::make_shared<StarSystemUserData>();
        last->UserId = 77, last->CurrentPlanetId = planet;
        GalaxyManager::AddOrUpdateUserStarSystemLocationUpdated(last);
    }
    // A null location is ignored: the handler is not called a third time and the list does not
    // grow.
    GalaxyManager::AddOrUpdateUserStarSystemLocationUpdated(nullptr);
    // The handler captures a local variable by reference and must not stay registered after the
    // test.
    GalaxyManager::OnUserStarSystemLocationUpdated().Remove(token);
    EXPECT_EQ(heard, 2);
    EXPECT_EQ(GalaxyManager::AllUserStarSystemLocations().size(), before + 1);
    EXPECT_EQ(GalaxyManager::AllUserStarSystemLocations().back(), last);
}

TEST_F(Galaxy, ShowsTheSystemsThatHaveLinks) {
    InstallDesigns<Planet>(R"({"1":{"Id":1,"StarSystemId":1,"OrbitDistance":300},
                               "2":{"Id":2,"StarSystemId":1,"OrbitDistance":500}})");
    EXPECT_EQ(Ids(StarSystemManager::GetLinkableStarSystems()), (std::vector<int>{1, 2, 3, 4}));
    EXPECT_EQ(StarSystemManager::GetStarSystemViewInSize(1, 4), 250);
    // System 2 has no planets, so there is no orbit to take a size from.
    EXPECT_EQ(StarSystemManager::GetStarSystemViewInSize(2, 4), 0);
}

}  // namespace SharedModel
