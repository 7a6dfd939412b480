/*
 * Checks the geometry of travel inside a star system: turning angles, conversion between polar and
 * plane coordinates, trip lengths and the place of a ship under way. The trip tests share a small
 * table of planets, installed anew by each of them. A ship's stored orbit is the start of its
 * trip, and its arrival date together with the clock tells how far it has come.
 */
#include "SharedModel/Helpers/GalaxyHelper.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

// A planet, another with a moon, and one of another star.
static void InstallPlanets() {
    // The moon's orbit is measured from planet 2, not from the star. Planet 2 stands at (0, -100)
    // and the moon 10 further along x, at (10, -100): distance 100.5 and angle 5.7, cut to 100 and
    // 5.
    InstallDesigns<Planet>(R"({"1":{"Id":1,"StarSystemId":7,"OrbitDistance":500,"OrbitDegree":180},
                               "2":{"Id":2,"StarSystemId":7,"OrbitDistance":100,"OrbitDegree":0},
                               "3":{"Id":3,"StarSystemId":7,"OrbitDistance":10,"OrbitDegree":90,"ParentPlanetId":2},
                               "4":{"Id":4,"StarSystemId":8,"OrbitDistance":10,"OrbitDegree":90}})");
}

// IsDeduct tells that the shorter way lowers the angle. From 350 to 10 it rises through 360, and a
// tie at 180 counts as rising in both directions.
TEST(GalaxyHelper, TurnsTheShorterWay) {
    const struct {
        int From, To, Distance;
        bool IsDeduct;
    } cases[] = {
        {350, 10, 20, false}, {10, 350, 20, true}, {0, 180, 180, false}, {180, 0, 180, false}, {90, 80, 10, true}};
    for (const auto& [from, to, distance, isDeduct] : cases) {
        EXPECT_EQ(GalaxyHelper::CalculateAngularDistance(from, to), distance);
        EXPECT_EQ(GalaxyHelper::IsDeduct(from, to), isDeduct);
    }
}

TEST(GalaxyHelper, AnglesStartAtNegativeY) {
    for (const auto& [degree, x, y] : {std::tuple(0, 0, -5), {90, 5, 0}, {180, 0, 5}, {270, -5, 0}}) {
        // Sine and cosine of these angles are not exact in floating point, hence the small
        // tolerance.
        const auto [toX, toY] = GalaxyHelper::PolarToCartesian(5, degree);
        EXPECT_NEAR(toX, x, 1e-12);
        EXPECT_NEAR(toY, y, 1e-12);
        const auto [r, back] = GalaxyHelper::CartesianToPolar(x, y);
        EXPECT_EQ(r, 5);
        EXPECT_NEAR(back, degree, 1e-12);
    }
}

TEST(GalaxyHelper, TripsTakeTheirArcAndTheirDistance) {
    InstallPlanets();
    Ship ship;
    ship.StarSystemId = 7, ship.StarSystemOrbitDistance = 300, ship.StarSystemOrbitDegree = 90;
    const auto toPlanet = GalaxyHelper::CalculatePlanetTravel(ship, *Planet::FindById(1));
    ASSERT_TRUE(toPlanet);
    EXPECT_EQ(toPlanet->AngularDistance, 90);
    EXPECT_EQ(toPlanet->OrbitDistance, 200);
    // Fits a tenth of the arc plus a tenth of the distance: 90 / 10 + 200 / 10.
    EXPECT_EQ(toPlanet->DurationSecond, 29);
    EXPECT_EQ(toPlanet->RootPlanet, nullptr);

    const auto toMoon = GalaxyHelper::CalculatePlanetTravel(*Planet::FindById(1), *Planet::FindById(3));
    ASSERT_TRUE(toMoon);
    EXPECT_EQ(toMoon->AngularDistance, 175);  // the moon stands at 100 units and 5 degrees
    EXPECT_EQ(toMoon->OrbitDistance, 400);
    // For a moon the result also names the planet it circles; a planet that circles the star
    // itself leaves this null.
    EXPECT_EQ(toMoon->RootPlanet, Planet::FindById(2));
    // There is no route to another star, so the result is empty.
    EXPECT_FALSE(GalaxyHelper::CalculatePlanetTravel(ship, *Planet::FindById(4)));
}

TEST(GalaxyHelper, TheShipMovesWithTime) {
    InstallPlanets();
    Core::ManualClock clock(DateTime::Of(2026, 1, 1));
    Ship ship;
    ship.StarSystemId = 7, ship.FromPlanetId = 1, ship.StarSystemOrbitDistance = 300, ship.StarSystemOrbitDegree = 90;
    // The whole trip takes 29 seconds, so 14.5 left is halfway: 300 to 500 gives 400, and 90 to
    // 180 gives 135. Past arrival the ship stays at its goal. With 58 left the progress is -1,
    // which puts it one full trip behind its start, at 100 and 0.
    const struct {
        int Planet;
        double SecondsLeft;
        int Distance, Degree;
    } cases[] = {
        {1, 29, 300, 90},   {1, 14.5, 400, 135}, {1, 0, 500, 180},
        {1, -5, 500, 180},  {1, 58, 100, 0},  // the clock jumped back: behind its start
        {2, 14.5, 200, 45}, {3, 0, 100, 5},
    };
    for (const auto& [planet, left, distance, degree] : cases) {
        ship.CurrentPlanetId = planet;
        ship.CurrentPlanetArrivalDate = clock.Now.AddSeconds(left);
        const auto place = GalaxyHelper::GetShipOrbitLocation(ship);
        ASSERT_TRUE(place);
        EXPECT_EQ(place->ShipOrbitDistance, distance) << planet << " " << left;
        EXPECT_EQ(place->ShipOrbitDegree, degree) << planet << " " << left;
    }
    ship.CurrentPlanetId = 4;
    EXPECT_FALSE(GalaxyHelper::GetShipOrbitLocation(ship));

    ship.CurrentPlanetId = 1;
    ship.CurrentPlanetArrivalDate = clock.Now.AddSeconds(14.5);
    const auto mission = GalaxyHelper::CalculateMissionTravel(ship, *Planet::FindById(2));
    // Counted from the place reached halfway, 400 and 135, to planet 2 at 100 and 0: an arc of 135
    // and a distance of 300, with the fraction of 13.5 dropped.
    EXPECT_EQ(mission->DurationSecond, 13 + 30);
    // The calculation must leave the ship's stored start alone, or later positions would be worked
    // out from the wrong place.
    EXPECT_EQ(ship.StarSystemOrbitDegree, 90);
}

}  // namespace SharedModel
