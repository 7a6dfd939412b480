/*
 * Computes how long a trip inside a star system takes and where a ship is during it. Positions are
 * polar, and a moon's is first turned into one around the star, so that both ends of a trip share
 * a centre. TravelFrom measures a trip, SplitTravel scales it by the time left, and PlaceBefore
 * turns that share into a position. GetShipOrbitLocation picks the leg the ship is on and passes
 * its start, goal and remaining time down this chain.
 */
#include "SharedModel/Helpers/GalaxyHelper.h"

#include <cmath>
#include <numbers>

#include "Core/Numbers.h"
#include "Core/Trigonometry.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

using Core::ToInt32;

double GalaxyHelper::DegreeToRadian(double degree) { return degree * std::numbers::pi / 180; }
double GalaxyHelper::RadianToDegree(double radian) { return radian * 57.29577951308232; }

// The shift by 90 degrees puts angle 0 on negative y: r 5 at 0 degrees gives about (0, -5), and at
// 90 degrees about (5, 0). CartesianToPolar must undo the same shift.
std::pair<double, double> GalaxyHelper::PolarToCartesian(double r, double thetaDeg) {
    const double radian = DegreeToRadian(thetaDeg - 90);
    return {r * Core::Cos(radian), r * Core::Sin(radian)};
}

std::pair<double, double> GalaxyHelper::CartesianToPolar(double x, double y) {
    // Adding 360 before the remainder keeps the angle from going negative: an arc tangent of -180
    // degrees becomes 270.
    return {std::sqrt(x * x + y * y), std::fmod(RadianToDegree(Core::ArcTangent(y, x)) + 90 + 360, 360)};
}

// Expects angles less than a full turn apart. For 350 and 10 the difference is 340, so the way
// across zero is taken: 20.
int GalaxyHelper::CalculateAngularDistance(int firstDegree, int secondDegree) {
    const int difference = std::abs(firstDegree - secondDegree);
    return difference <= 180 ? difference : 360 - difference;
}

// From 10 to 350 going down takes 20 degrees and going up 340, so the answer is true. At exactly
// 180 degrees both ways are equal and the strict comparison chooses upwards.
bool GalaxyHelper::IsDeduct(int shipDegree, int targetDegree) {
    const int down = shipDegree - targetDegree, up = targetDegree - shipDegree;
    return shipDegree < targetDegree ? std::abs(down + 360) < std::abs(up) : std::abs(down) < std::abs(up + 360);
}

const Planet* GalaxyHelper::GetRootPlanet(const Planet& target) { return Planet::FindById(target.ParentPlanetId); }

// Adds the two offsets as vectors, since the moon's distance and angle are relative to its planet.
// A planet at 3 units and 90 degrees with a moon at 4 units and 0 degrees gives 5 units at about
// 36.9 degrees.
std::pair<double, double> GalaxyHelper::CalculateRelativePosition(const Planet& root, const Planet& moon) {
    const auto [rootX, rootY] = PolarToCartesian(root.OrbitDistance, root.OrbitDegree.value_or(0));
    const auto [moonX, moonY] = PolarToCartesian(moon.OrbitDistance, moon.OrbitDegree.value_or(0));
    return CartesianToPolar(rootX + moonX, rootY + moonY);
}

// A planet without a parent already has its place around the star. Only one parent level is
// resolved.
GetPlanetRelativeResult GalaxyHelper::GetPlanetRelative(const Planet& planet) {
    const Planet* const root = GetRootPlanet(planet);
    if (!root) return {planet.OrbitDistance, planet.OrbitDegree.value_or(0)};
    const auto [distance, degree] = CalculateRelativePosition(*root, planet);
    return {ToInt32(distance), ToInt32(degree)};
}

static CalculatePlanetTravelResult TravelFrom(int distance, int degree, const Planet& target) {
    const GetPlanetRelativeResult place = GalaxyHelper::GetPlanetRelative(target);
    CalculatePlanetTravelResult result;
    result.AngularDistance = GalaxyHelper::CalculateAngularDistance(degree, place.OrbitDegree);
    result.OrbitDistance = std::abs(distance - place.OrbitDistance);
    // The turn and the change of orbit add up as if made one after the other, each converted to
    // whole seconds by itself.
    result.DurationSecond = ToInt32(result.AngularDistance * Planet::_SECOND_PLANET_PER_ANGULAR_DISTANCE) +
                            ToInt32(result.OrbitDistance * Planet::_SECOND_PLANET_PER_ORBIT_DISTANCE);
    result.RootPlanet = GalaxyHelper::GetRootPlanet(target);
    return result;
}

std::optional<CalculatePlanetTravelResult> GalaxyHelper::CalculatePlanetTravel(const Ship& ship, const Planet& target) {
    if (ship.StarSystemId != target.StarSystemId) return {};
    return TravelFrom(ship.StarSystemOrbitDistance.value_or(0), ship.StarSystemOrbitDegree.value_or(0), target);
}

std::optional<CalculatePlanetTravelResult> GalaxyHelper::CalculatePlanetTravel(const Planet& from,
                                                                               const Planet& target) {
    if (from.StarSystemId != target.StarSystemId) return {};
    return TravelFrom(from.OrbitDistance, from.OrbitDegree.value_or(0), target);
}

std::optional<CalculatePlanetTravelResult> GalaxyHelper::CalculateMissionTravel(const Ship& ship,
                                                                                const Planet& missionPlanet) {
    const std::optional<GetShipOrbitLocationResult> place = GetShipOrbitLocation(ship);
    if (!place || place->StarSystemId != missionPlanet.StarSystemId) return {};
    return TravelFrom(place->ShipOrbitDistance, place->ShipOrbitDegree, missionPlanet);
}

// With 25 of 100 seconds left the share is 0.75, so 40 units and 20 degrees give 30 and 15. A trip
// shorter than a second counts as complete, which also avoids dividing by zero.
static SplitDistanceLeftResult SplitTravel(const CalculatePlanetTravelResult& travel, double secondsLeft) {
    const double share = travel.DurationSecond < 1 ? 1 : 1 - secondsLeft / travel.DurationSecond;
    return {ToInt32(travel.OrbitDistance * share), ToInt32(travel.AngularDistance * share)};
}

// On the way to a planet of the same star system, or there when no time is left.
static GetShipOrbitLocationResult PlaceBefore(const Planet& target, const GetPlanetRelativeResult& from,
                                              double secondsLeft) {
    const GetPlanetRelativeResult goal = GalaxyHelper::GetPlanetRelative(target);
    const Planet* const root = GalaxyHelper::GetRootPlanet(target);
    if (secondsLeft <= 0) return {target.StarSystemId, goal.OrbitDistance, goal.OrbitDegree, root};
    const auto [distance, angle] = SplitTravel(TravelFrom(from.OrbitDistance, from.OrbitDegree, target), secondsLeft);
    // Travelled amounts carry no direction, so the sign comes from comparing start and goal here,
    // and from IsDeduct for the angle.
    const int newDistance = from.OrbitDistance + (from.OrbitDistance > goal.OrbitDistance ? -distance : distance);
    int newDegree = std::abs((from.OrbitDegree + angle) % 360);
    if (GalaxyHelper::IsDeduct(from.OrbitDegree, goal.OrbitDegree)) {
        newDegree = from.OrbitDegree - angle;
        // Going down 15 degrees from 10 gives -5, which wraps to 355.
        if (newDegree < 0) newDegree += 360;
    }
    return {target.StarSystemId, newDistance, newDegree, root};
}

// A trip between star systems has three stages: to the exit gate, between the gates where there is
// no position, and from the entry gate to the target. The ship's star system must already be the
// target's, even while it is still flying to the exit gate.
std::optional<GetShipOrbitLocationResult> GalaxyHelper::GetShipOrbitLocation(const Ship& ship) {
    const Planet* const target = Planet::FindById(ship.CurrentPlanetId);
    if (!target || ship.StarSystemId != target->StarSystemId) return {};
    const DateTime now = DateTimeHelper::UtcNow();
    const double left = (ship.CurrentPlanetArrivalDate - now).TotalSeconds();
    const GetPlanetRelativeResult departure{ship.StarSystemOrbitDistance.value_or(0),
                                            ship.StarSystemOrbitDegree.value_or(0)};
    const Planet* const from = Planet::FindById(ship.FromPlanetId);
    // Covers arrived ships, unknown origins and trips within one system, which need no gates.
    if (left <= 0 || !from || from->StarSystemId == target->StarSystemId) return PlaceBefore(*target, departure, left);

    const double toGate = ship.ShipToExitHypergateSeconds - (now - ship.FromPlanetDepartureDate).TotalSeconds();
    const Planet* const exitGate = GetHypergate(from->StarSystemId);
    // Measured in the system being left, so the result carries the exit gate's star system and not
    // the ship's.
    if (toGate > 0 && exitGate) return PlaceBefore(*exitGate, departure, toGate);
    const Planet* const entryGate = GetHypergate(target->StarSystemId);
    const bool isBeforeGate = ship.StarSystemArrivalDate > now && left > ship.EntryHypergateToTargetSeconds;
    if (isBeforeGate || !entryGate) return {};
    // This leg starts at the entry gate, not at the stored departure position. The cap keeps the
    // time left within the leg: 50 seconds left on a 40 second leg counts as 40, which is its
    // start.
    return PlaceBefore(*target, GetPlanetRelative(*entryGate), std::min(left, ship.EntryHypergateToTargetSeconds));
}

// The first gateway found wins if a system has several.
const Planet* GalaxyHelper::GetHypergate(int starSystemId) {
    for (const Planet* planet : Planet::GetPlanetByStarSystemId(starSystemId))
        if (planet->PlanetType == PlanetType::PlanetGateway) return planet;
    return nullptr;
}

// ---- Named, but read by nobody ----

SplitDistanceLeftResult GalaxyHelper::SplitDistanceLeft(const Ship& ship, const Planet& target,
                                                        double arrivalSecondsLeft) {
    // Different star systems give zero for both amounts.
    const std::optional<CalculatePlanetTravelResult> travel = CalculatePlanetTravel(ship, target);
    return travel ? SplitTravel(*travel, arrivalSecondsLeft) : SplitDistanceLeftResult();
}

}  // namespace SharedModel
