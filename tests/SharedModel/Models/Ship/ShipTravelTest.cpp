#include <gmock/gmock.h>

#include <random>

#include "SharedModel/Helpers/GalaxyHelper.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Ship/TestShip.h"
#include "SharedModel/Models/Ship/TripPlan.h"

namespace SharedModel {

using testing::ElementsAre;
using testing::Pair;

// Star systems 1 to 4 in a row, an hour from each other. Planet 10 n stands in system n at its gate, planet 10 n + 1
// 100 units further out.
class Travel : public testing::Test {
protected:
    Travel() {
        InstallDesigns<ShipDesign>(R"({"1":{"Id":1}})");
        InstallDesigns<RoomDesign>(R"({"36":{"Id":36,"RoomType":36,"ManufactureRate":0.001,"ManufactureCapacity":6}})");
        InstallDesigns<FactionDesign>(R"({"2":{"Id":2,"StarSystemId":4}})");
        InstallDesigns<StarSystem>(
            R"({"1":{"Id":1,"ExplorationDuration":3600},"2":{"Id":2},"3":{"Id":3},"4":{"Id":4}})");
        InstallDesigns<StarSystemLink>(R"({
            "1":{"Id":1,"FromStarSystemId":1,"ToStarSystemId":2,"IsTwoWay":true,"TravelTime":3600},
            "2":{"Id":2,"FromStarSystemId":2,"ToStarSystemId":3,"IsTwoWay":true,"TravelTime":3600},
            "3":{"Id":3,"FromStarSystemId":3,"ToStarSystemId":4,"IsTwoWay":true,"TravelTime":3600}})");
        auto planets = MakeDesigns<Planet>();
        for (int system = 1; system <= 4; ++system)
            for (int place : {0, 1}) {
                auto planet = std::make_shared<Planet>();
                planet->Id = system * 10 + place;
                planet->StarSystemId = system;
                planet->PlanetType = place ? PlanetType::Planet : PlanetType::PlanetGateway;
                planet->OrbitDistance = place * 100;
                planet->OrbitDegree = 0;
                planets->Add(planet->Id, planet);
            }
        Planet::PopulateDesigns(planets);
        Ship->CurrentPlanetId = 11;
        Ship->StarSystemArrivalDate = Ship->CurrentPlanetArrivalDate = Clock.Now;
        Core = &PlaceRoom(*Ship, 1, 36, 0, 0);
        Core->Manufactured = 5;
        for (int system : {1, 2, 3}) Explore(system, 100);
        Wait(60);
    }
    void Wait(double seconds) { Clock.Now = Clock.Now.AddSeconds(seconds); }
    void Explore(int system, int percentage) {
        if (!Ship->UserStarSystems) Ship->UserStarSystems = MakeList<UserStarSystem>();
        Ship->UserStarSystems->push_back(UserStarSystem::CreateUserStarSystem(0, system));
        Ship->UserStarSystems->back()->ExplorationPercentage = percentage;
    }
    std::vector<std::pair<int, int>> Explored() const {
        std::vector<std::pair<int, int>> explored;
        for (const auto& system : *Ship->UserStarSystems)
            explored.emplace_back(system->StarSystemId, system->ExplorationPercentage);
        return explored;
    }
    std::pair<int, int> Leg() const { return {Ship->FromStarSystemId, Ship->NextStarSystemId}; }

    Core::ManualClock Clock{DateTime::Of(2026, 1, 10)};
    std::shared_ptr<SharedModel::Ship> Ship = MakeShip();
    Room* Core;
};

TEST_F(Travel, WithinASystemTakesTheOrbitsTime) {
    EXPECT_EQ(Ship->GoToPlanet(11).ErrorMessage, "You already targeted this planet.");
    EXPECT_FALSE(Ship->IsTravelling());
    EXPECT_EQ(Ship->GoToPlanet(10).Ship, Ship.get());
    EXPECT_EQ(Ship->GetRemainingTimeToArrive(), 10);
    EXPECT_EQ(Ship->CurrentTravelState(), TravelState::PlanetTravel);
    Wait(5);
    EXPECT_EQ(Ship->GetRemainTimeToArrivePercent(), 0.5f);
    // Half-way it turns round.
    Ship->GoToPlanet(11);
    EXPECT_EQ(Ship->StarSystemOrbitDistance, 50);
    EXPECT_EQ(Ship->GetRemainingTimeToArrive(), 5);
    Wait(5);
    EXPECT_EQ(Ship->CurrentTravelState(), TravelState::Destination);
    EXPECT_EQ(Core->Manufactured, 5);

    // The gates of the last jump mean nothing on such a trip.
    Ship->ShipToExitHypergateSeconds = Ship->EntryHypergateToTargetSeconds = 3;
    Ship->GoToPlanet(10);
    Wait(5);
    EXPECT_EQ(Ship->CurrentTravelState(), TravelState::PlanetTravel);
}

TEST_F(Travel, AJumpTakesChargeForEachLinkAndPassesTheGates) {
    const DateTime start = Clock.Now;
    const GoToPlanetResult order = Ship->GoToPlanet(41);
    EXPECT_TRUE(order.IsSuccess());
    EXPECT_EQ(order.StarSystemRoutes.size(), 4u);
    EXPECT_EQ(Core->Manufactured, 2);
    EXPECT_EQ(Core->ManufactureStartDate, start);
    EXPECT_EQ(Ship->StarSystemArrivalDate, start.AddSeconds(3 * 3600));
    EXPECT_EQ(Ship->CurrentPlanetArrivalDate, start.AddSeconds(3 * 3600 + 10 + 10));
    const std::tuple<double, SharedModel::TravelState, std::pair<int, int>> moments[] = {
        {1, TravelState::PlanetTravel, {1, 2}},
        {11, TravelState::StarTravel, {1, 2}},
        {2 * 3600 + 5, TravelState::StarTravel, {3, 4}},
        {3 * 3600 + 15, TravelState::PlanetTravel, {4, 4}},
        {3 * 3600 + 20, TravelState::Destination, {4, 4}}};
    for (const auto& [seconds, state, leg] : moments) {
        Clock.Now = start.AddSeconds(seconds);
        Ship->RecalculateFromStarSystemId();
        EXPECT_EQ(Ship->CurrentTravelState(), state) << seconds;
        EXPECT_EQ(Leg(), leg) << seconds;
    }
    EXPECT_THAT(Explored(), ElementsAre(Pair(1, 100), Pair(2, 100), Pair(3, 100), Pair(4, 0)));
}

TEST_F(Travel, AnotherPlanetAtTheEndOfAJumpDoesNotShortenIt) {
    Ship->GoToPlanet(21);
    Wait(600);
    EXPECT_TRUE(Ship->GoToPlanet(20).IsSuccess());
    EXPECT_EQ(Ship->GetRemainingTimeToArrive(), 10 + 3600 - 600);
    EXPECT_EQ(Ship->CurrentTravelState(), TravelState::StarTravel);
    EXPECT_EQ(Core->Manufactured, 4);
    Wait(3010);
    Ship->GoToPlanet(21);
    EXPECT_EQ(Ship->GetRemainingTimeToArrive(), 10);
}

TEST_F(Travel, AJumpMaySpendWhatTheCoreHasGatheredSinceTheLastOne) {
    Core->Manufactured = 1;
    Core->ManufactureStartDate = Clock.Now;
    Wait(1999);
    EXPECT_EQ(Ship->GoToPlanet(41).ErrorMessage, "Insufficient FTL charge.");
    Wait(1);
    EXPECT_TRUE(Ship->GoToPlanet(41).IsSuccess());
    EXPECT_EQ(Core->Manufactured, 0);
    EXPECT_EQ(Core->FtlChargeForJumps(Clock.Now.AddDays(1)), 6);
}

TEST_F(Travel, ARefusedJumpChangesNothing) {
    const auto refuse = [this](int planetId, const char* reason) {
        const std::string before = Ship->ToJson();
        EXPECT_EQ(Ship->GoToPlanet(planetId).ErrorMessage, reason);
        EXPECT_EQ(Ship->ToJson(), before) << reason;
    };
    Core->Manufactured = 2;
    refuse(41, "Insufficient FTL charge.");
    Core->Manufactured = 5;
    Ship->UserStarSystems->at(1)->ExplorationPercentage = 50;
    Ship->UserStarSystems->at(2)->ExplorationPercentage = 50;
    refuse(31, "Route not found/allowed.");
    Core->RoomDesignId = 0;
    refuse(21, "Hyperspace core not found.");
}

TEST_F(Travel, ThePlanTellsWhatAnyOrderBringsAtAnyMoment) {
    std::mt19937 random(7);
    const auto below = [&](unsigned end) { return static_cast<int>(random() % end); };
    std::map<std::string, int> answers;
    for (int i = 0; i < 5000; ++i) {
        constexpr int moments[] = {0, 3, 10, 600, 3600, 4000, 20000};
        Wait(moments[below(7)]);
        for (const auto& system : *Ship->UserStarSystems)
            if (below(50) == 0) system->ExplorationPercentage = below(2) * 100;
        const int planetId = (1 + below(4)) * 10 + below(2);
        const std::string before = Ship->ToJson();
        const int charge = Core->FtlChargeForJumps(Clock.Now);
        const TripPlan plan = PlanTrip(*Ship, planetId);
        ASSERT_EQ(Ship->ToJson(), before);
        const GoToPlanetResult order = Ship->GoToPlanet(planetId);
        ASSERT_EQ(order.ErrorMessage, plan.Refusal);
        ++answers[plan.Refusal.Value()];
        if (!order.IsSuccess()) continue;
        ASSERT_EQ(charge - Core->FtlChargeForJumps(Clock.Now), plan.Jumps);
        ASSERT_NEAR((Ship->CurrentPlanetArrivalDate - Clock.Now).TotalSeconds(), plan.Seconds, 0.001);
    }
    EXPECT_THAT(answers, testing::SizeIs(5)) << "every answer comes up";
}

TEST_F(Travel, IsReckonedInTheStarSystemWhereTheShipIs) {
    const DateTime start = Clock.Now;
    Ship->GoToPlanet(21);
    const std::tuple<int, int, int> moments[] = {{0, 1, 100},  {5, 1, 50},    {11, 0, 0},
                                                 {3610, 2, 0}, {3615, 2, 50}, {3620, 2, 100}};
    for (const auto& [seconds, starSystem, distance] : moments) {
        Clock.Now = start.AddSeconds(seconds);
        const GetShipOrbitLocationResult place =
            GalaxyHelper::GetShipOrbitLocation(*Ship).value_or(GetShipOrbitLocationResult());
        EXPECT_EQ(place.StarSystemId, starSystem) << seconds;
        EXPECT_EQ(place.ShipOrbitDistance, distance) << seconds;
    }
}

TEST_F(Travel, AStayOpensTheWayAndIsNotLostByAHop) {
    Ship->UserStarSystems->at(0)->ExplorationPercentage = 0;
    Ship->UserStarSystems->at(1)->ExplorationPercentage = 0;
    EXPECT_EQ(Ship->GoToPlanet(21).ErrorMessage, "Route not found/allowed.");
    Wait(1800 - 60);
    EXPECT_EQ(Ship->GoToPlanet(10).UpdatedUserStarSystems.at(0)->ExplorationPercentage, 50);
    EXPECT_EQ(Ship->GoToPlanet(21).ErrorMessage, "Route not found/allowed.");
    Wait(1800);
    EXPECT_TRUE(Ship->GoToPlanet(21).IsSuccess());
}

TEST_F(Travel, AStayExploresTheSystemAndAFactionKnowsItsHome) {
    Ship->UserStarSystems->at(0)->ExplorationPercentage = 20;
    Ship->OriginalFactionDesignId = 2;
    Wait(1800 - 60);
    EXPECT_EQ(Ship->GoToPlanet(21).UpdatedUserStarSystems.size(), 3u);
    EXPECT_THAT(Explored(), ElementsAre(Pair(1, 70), Pair(2, 100), Pair(3, 100), Pair(4, 100)));
}

TEST_F(Travel, AShipBetweenSystemsFliesItsLegToTheEnd) {
    Ship->GoToPlanet(21);
    Wait(600);
    Core->Manufactured = 5;
    EXPECT_TRUE(Ship->GoToPlanet(31).IsSuccess());
    EXPECT_EQ(Core->Manufactured, 4);
    EXPECT_EQ(Leg(), std::pair(1, 2));
    // What is left of the leg, the next one, and the planet's orbit.
    EXPECT_EQ(Ship->GetRemainingTimeToArrive(), 3000 + 3600 + 10);
    double elapsed;
    Ship->RecalculateFromStarSystemId(Clock.Now, elapsed);
    EXPECT_EQ(elapsed, 600) << "it goes on from where it is";
    Ship->RecalculateFromStarSystemId(Clock.Now.AddSeconds(3000 + 60), elapsed);
    EXPECT_EQ(Leg(), std::pair(2, 3));
    // Past the last gate it turns round where it is.
    Wait(3000 + 3600 + 5);
    Ship->GoToPlanet(30);
    EXPECT_EQ(Ship->GetRemainingTimeToArrive(), 5);
}

}  // namespace SharedModel
