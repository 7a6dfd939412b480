#pragma once
#include <optional>
#include <utility>

namespace SharedModel {

struct Planet;
struct Ship;

struct CalculatePlanetTravelResult {
    int DurationSecond = 0;
    int OrbitDistance = 0, AngularDistance = 0;  // to cover, in units and degrees
    const Planet* RootPlanet = nullptr;          // of a moon
};
struct GetShipOrbitLocationResult {
    int StarSystemId = 0;
    int ShipOrbitDistance = 0, ShipOrbitDegree = 0;
    const Planet* RootPlanet = nullptr;
};
struct GetPlanetRelativeResult {
    int OrbitDistance = 0, OrbitDegree = 0;
};
struct SplitDistanceLeftResult {
    int OrbitDistanceTravelled = 0, AngularDistanceTravelled = 0;
};

// Trips inside a star system. Planets stand on circles around the star and moons on circles around their planet: at a
// distance, and at an angle from 0 to 359 degrees.
struct GalaxyHelper {
    // From where the ship's last order found it, or from a planet. Nothing when the two are in different star systems.
    static std::optional<CalculatePlanetTravelResult> CalculatePlanetTravel(const Ship& ship, const Planet& target);
    static std::optional<CalculatePlanetTravelResult> CalculatePlanetTravel(const Planet& from, const Planet& target);
    // From where the ship is now.
    static std::optional<CalculatePlanetTravelResult> CalculateMissionTravel(const Ship& ship,
                                                                             const Planet& missionPlanet);
    // Where the ship is now: at its planet, or on its way there or to a gate. Nothing between two star systems.
    static std::optional<GetShipOrbitLocationResult> GetShipOrbitLocation(const Ship& ship);

    // Through which ships leave a star system and enter it; null where there is none.
    static const Planet* GetHypergate(int starSystemId);
    // The planet that a moon circles.
    static const Planet* GetRootPlanet(const Planet& target);
    // The place around the star, also of a moon.
    static GetPlanetRelativeResult GetPlanetRelative(const Planet& planet);
    static std::pair<double, double> CalculateRelativePosition(const Planet& root, const Planet& moon);

    // The shorter way round.
    static int CalculateAngularDistance(int firstDegree, int secondDegree);
    // Whether the shorter way leads to smaller angles.
    static bool IsDeduct(int shipDegree, int targetDegree);
    // 0 degrees point along negative y; angles grow towards positive x.
    static std::pair<double, double> PolarToCartesian(double r, double thetaDeg);
    static std::pair<double, double> CartesianToPolar(double x, double y);
    static double DegreeToRadian(double degree);
    static double RadianToDegree(double radian);

    // ---- Named, but read by nobody ----
    // What the ship has covered when that time is left.
    static SplitDistanceLeftResult SplitDistanceLeft(const Ship& ship, const Planet& target, double arrivalSecondsLeft);
};

}  // namespace SharedModel
