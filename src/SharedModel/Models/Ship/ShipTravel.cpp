#include "SharedModel/Models/Ship/ShipTravel.h"

#include <algorithm>
#include <set>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Numbers.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/ExplorationHelper.h"
#include "SharedModel/Helpers/GalaxyHelper.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

const SharedModel::StarSystem* ShipTravel::StarSystem() const {
    return SharedModel::StarSystem::FindById(Self().StarSystemId);
}

static double SecondsUntil(DateTime date) { return (date - DateTimeHelper::UtcNow()).TotalSeconds(); }

static StarRoute FindRoute(const Ship& ship, int fromStarSystemId, int toStarSystemId) {
    return ExplorationHelper::FindRoute(ship, fromStarSystemId, toStarSystemId,
                                        ExplorationHelper::ExploredSystems(ship));
}

// The ship's record of a star system, made where it has none.
static std::shared_ptr<UserStarSystem> RecordOf(Ship& ship, int starSystemId, bool& isNew) {
    if (!ship.UserStarSystems) ship.UserStarSystems = MakeList<UserStarSystem>();
    auto& records = *ship.UserStarSystems;
    const auto found = std::ranges::find(records, starSystemId, &UserStarSystem::StarSystemId);
    isNew = found == records.end();
    if (!isNew) return *found;
    records.push_back(UserStarSystem::CreateUserStarSystem(ship.UserId.value_or(0), starSystemId));
    return records.back();
}

static int LinkSeconds(const Ship& ship) {
    const StarSystemLink* const link = StarSystemLink::Get(ship.FromStarSystemId, ship.NextStarSystemId);
    return link ? link->TravelTime : 0;
}

int ShipTravel::CalculateFTLJump(int starSystemId) const {
    return static_cast<int>(FindRoute(Self(), Self().StarSystemId, starSystemId).Nodes.size()) - 1;
}

// ---- The present leg ----

// Finds the leg that the ship flies when so many seconds are left, and gives the route from its next star system on, if
// that is not the last.
static AStarHelper::Route FindLeg(Ship& ship, double secondsLeft, const ShipTravel::Exploration& explored,
                                  double& elapsed) {
    const int first = LinkSeconds(ship);
    StarRoute route;
    if (ship.NextStarSystemId != ship.StarSystemId)
        route = ExplorationHelper::FindRoute(ship, ship.NextStarSystemId, ship.StarSystemId, explored);
    elapsed = first + route.Seconds - secondsLeft;
    if (elapsed <= first) return route.Nodes;

    elapsed -= first;
    const auto next = std::ranges::find_if(route.Nodes, [&](const auto& node) { return node->Cost > elapsed; });
    if (next == route.Nodes.end() || next == route.Nodes.begin()) return route.Nodes;
    ship.NextStarSystemId = (*next)->X;
    ship.FromStarSystemId = (*(next - 1))->X;
    elapsed -= (*(next - 1))->Cost;
    return {next, route.Nodes.end()};
}

RecalculateFromStarSystemIdResult ShipTravel::RecalculateFromStarSystemId() {
    double elapsed;
    return RecalculateFromStarSystemId(DateTimeHelper::UtcNow(), elapsed);
}

RecalculateFromStarSystemIdResult ShipTravel::RecalculateFromStarSystemId(DateTime now, double& elapsed) {
    Ship& ship = Self();
    RecalculateFromStarSystemIdResult result;
    elapsed = 0;
    if (ship.StarSystemArrivalDate >= now) {
        FindLeg(ship, (ship.StarSystemArrivalDate - now).TotalSeconds(), ExplorationHelper::ExploredSystems(ship),
                elapsed);
        return result;
    }
    ship.FromStarSystemId = ship.NextStarSystemId = ship.StarSystemId;
    bool isNew;
    const std::shared_ptr<UserStarSystem> reached = RecordOf(ship, ship.StarSystemId, isNew);
    if (isNew) result.UserStarSystems.push_back(reached);
    return result;
}

AStarHelper::Route ShipTravel::RecalculateFromStarSystemId(DateTime now, double& elapsed, const Exploration& explored) {
    elapsed = 0;
    if (_nextStarSystemArrivalDate >= now)
        return FindLeg(Self(), (_nextStarSystemArrivalDate - now).TotalSeconds(), explored, elapsed);
    Self().FromStarSystemId = Self().NextStarSystemId = Self().StarSystemId;
    return {};
}

// ---- Orders ----

static int SecondsTo(const auto& from, const Planet& target) {
    const std::optional<CalculatePlanetTravelResult> trip = GalaxyHelper::CalculatePlanetTravel(from, target);
    return trip ? trip->DurationSecond : 0;
}

// From the place where the ship is now.
static void LeaveFor(Ship& ship, const Planet& target, DateTime now) {
    if (const std::optional<GetShipOrbitLocationResult> place = GalaxyHelper::GetShipOrbitLocation(ship)) {
        ship.StarSystemOrbitDistance = place->ShipOrbitDistance;
        ship.StarSystemOrbitDegree = place->ShipOrbitDegree;
    }
    ship.FromPlanetId = ship.CurrentPlanetId;
    ship.CurrentPlanetId = target.Id;
    ship.FromPlanetDepartureDate = now;
}

static int SecondsFromGate(const Planet* gate, const Planet& target) {
    return gate && gate != &target ? SecondsTo(*gate, target) : 0;
}

// Whether the ship has yet to reach the gate of the star system that it flies to.
static bool IsBeforeLastGate(const Ship& ship, DateTime now) {
    const Planet* const from = Planet::FindById(ship.FromPlanetId);
    return from && from->StarSystemId != ship.StarSystemId &&
           ship.CurrentPlanetArrivalDate.AddSeconds(-ship.EntryHypergateToTargetSeconds) > now;
}

// A new trip counts the stay anew: what the last one explored is written down before.
static void KeepExplored(Ship& ship, int starSystemId, GoToPlanetResult& result) {
    const int percentage = Core::ToInt32(ExplorationHelper::ExploredPercentage(ship, starSystemId));
    bool isNew;
    result.UpdatedUserStarSystems.push_back(RecordOf(ship, starSystemId, isNew));
    result.UpdatedUserStarSystems.back()->ExplorationPercentage = percentage;
}

static void FlyWithinSystem(Ship& ship, const Planet& target, GoToPlanetResult& result) {
    const DateTime now = DateTimeHelper::UtcNow();
    if (IsBeforeLastGate(ship, now)) {  // the jump goes on, and only its end is another one
        const int seconds = SecondsFromGate(GalaxyHelper::GetHypergate(target.StarSystemId), target);
        ship.CurrentPlanetArrivalDate =
            ship.CurrentPlanetArrivalDate.AddSeconds(seconds - ship.EntryHypergateToTargetSeconds);
        ship.EntryHypergateToTargetSeconds = seconds;
        ship.CurrentPlanetId = target.Id;
        return;
    }
    KeepExplored(ship, ship.StarSystemId, result);
    LeaveFor(ship, target, now);
    ship.ShipToExitHypergateSeconds = ship.EntryHypergateToTargetSeconds = 0;  // no gates on this way
    ship.StarSystemId = ship.NextStarSystemId = ship.FromStarSystemId = target.StarSystemId;
    ship.StarSystemArrivalDate = now;
    ship.CurrentPlanetArrivalDate = now.AddSeconds(SecondsTo(ship, target));
}

struct JumpPlan {
    bool IsUnderWay = false;  // between star systems, where the present leg has to be flown to its end
    StarRoute Route;
    double SecondsToSystem = 0;
};

// Gives the reason of a refusal, or none.
static const char* PlanJump(Ship& ship, const Planet& target, DateTime now, JumpPlan& plan) {
    plan.IsUnderWay = ship.StarSystemArrivalDate > now;
    if (!plan.IsUnderWay) {
        plan.Route = FindRoute(ship, ship.StarSystemId, target.StarSystemId);
        plan.SecondsToSystem = plan.Route.Seconds;
        return plan.Route.Seconds > 0 ? nullptr : "An error occurred.";
    }
    double elapsed;
    ship.RecalculateFromStarSystemId(now, elapsed);
    plan.SecondsToSystem = LinkSeconds(ship) - elapsed + target.OrbitDistanceSecond();
    if (ship.NextStarSystemId == target.StarSystemId) return nullptr;
    plan.Route = FindRoute(ship, ship.NextStarSystemId, target.StarSystemId);
    plan.SecondsToSystem =
        std::max(LinkSeconds(ship) - elapsed, 0.0) + plan.Route.Seconds + target.OrbitDistanceSecond();
    return plan.Route.Nodes.empty() ? "Can't find route" : nullptr;
}

static void Depart(Ship& ship, const Planet& exitGate, const Planet& target, DateTime now, const JumpPlan& plan,
                   GoToPlanetResult& result) {
    LeaveFor(ship, target, now);
    result.EntryHypergatePlanet = GalaxyHelper::GetHypergate(target.StarSystemId);
    result.EntryHypergateToTargetSeconds = SecondsFromGate(result.EntryHypergatePlanet, target);
    if (!plan.IsUnderWay) {
        result.ExitHypergatePlanet = &exitGate;
        result.ShipToExitHypergateSeconds = SecondsTo(ship, exitGate);
        ship.FromStarSystemId = ship.StarSystemId;
        ship.NextStarSystemId = plan.Route.Nodes.at(1)->X;
    }
    ship.OriginStarSystemId = ship.FromStarSystemId;
    ship.OriginNextStarSystemId = ship.NextStarSystemId;
    ship.StarSystemId = target.StarSystemId;
    ship.ShipToExitHypergateSeconds = result.ShipToExitHypergateSeconds;
    ship.EntryHypergateToTargetSeconds = result.EntryHypergateToTargetSeconds;
    ship.StarSystemArrivalDate = now.AddSeconds(plan.SecondsToSystem);
    // For a ship under way the orbit of the planet stands for the time between the gate and the planet.
    const double toAndFromGates = ship.ShipToExitHypergateSeconds + ship.EntryHypergateToTargetSeconds;
    ship.CurrentPlanetArrivalDate = ship.StarSystemArrivalDate.AddSeconds(plan.IsUnderWay ? 0 : toAndFromGates);
}

// Everything is checked before anything changes.
static const char* Jump(Ship& ship, const Planet& current, const Planet& target, GoToPlanetResult& result) {
    const auto core = std::ranges::find_if(Each(ship.Rooms), [&](const std::shared_ptr<Room>& room) {
        return room->RoomType() == RoomType::Hyperspace && ship.IsWorking(*room);
    });
    if (core == Each(ship.Rooms).end()) return "Hyperspace core not found.";
    const Planet* const exitGate = GalaxyHelper::GetHypergate(current.StarSystemId);
    if (!exitGate) return "Hypergate not found";
    const int jumps = ship.CalculateFTLJump(target.StarSystemId);
    if (jumps < 1) return "Route not found/allowed.";
    const DateTime now = DateTimeHelper::UtcNow();
    const int charge = (*core)->FtlChargeForJumps(now);
    if (charge < jumps) return "Insufficient FTL charge.";
    JumpPlan plan;
    if (const char* const reason = PlanJump(ship, target, now, plan)) return reason;

    (*core)->Manufactured = charge - jumps;
    (*core)->ManufactureStartDate = now;  // it charges again from here
    result.UsedHyperspaceRoom = *core;
    std::set<int> known{ship.StarSystemId, target.StarSystemId};
    if (const FactionDesign* const people = FactionDesign::FindById(ship.OriginalFactionDesignId))
        known.insert(people->StarSystemId);
    for (const int starSystemId : known) KeepExplored(ship, starSystemId, result);
    Depart(ship, *exitGate, target, now, plan, result);
    for (const std::shared_ptr<AStarNode2D>& node : plan.Route.Nodes)
        if (const StarSystem* const system = StarSystem::FindById(node->X)) result.StarSystemRoutes.push_back(system);
    result.StarNodeRoutes = std::move(plan.Route.Nodes);
    return nullptr;
}

GoToPlanetResult ShipTravel::GoToPlanet(int planetId) {
    Ship& ship = Self();
    const Planet* const current = Planet::FindById(ship.CurrentPlanetId);
    const Planet* const target = Planet::FindById(planetId);
    GoToPlanetResult result;
    result.TargetPlanet = target;
    if (planetId == ship.CurrentPlanetId) result.ErrorMessage = "You already targeted this planet.";
    else if (!current || !target) result.ErrorMessage = "Route not found/allowed.";
    else if (current->StarSystemId == target->StarSystemId) FlyWithinSystem(ship, *target, result);
    else result.ErrorMessage = Jump(ship, *current, *target, result);
    if (result.IsSuccess()) result.Ship = &ship;
    return result;
}

// ---- Where the ship is ----

TravelState ShipTravel::CurrentTravelState() const {
    const Ship& ship = Self();
    const DateTime now = DateTimeHelper::UtcNow();
    if (ship.CurrentPlanetArrivalDate <= now) return TravelState::Destination;
    if (ship.FromPlanetDepartureDate.AddSeconds(ship.ShipToExitHypergateSeconds) > now)
        return TravelState::PlanetTravel;
    if (now < ship.StarSystemArrivalDate) return TravelState::StarTravel;
    // Inside the gate's system, but perhaps still short of the gate.
    const bool isPastGate = ship.CurrentPlanetArrivalDate.AddSeconds(-ship.EntryHypergateToTargetSeconds) <= now;
    return ship.EntryHypergateToTargetSeconds <= 0 || isPastGate ? TravelState::PlanetTravel : TravelState::StarTravel;
}

bool ShipTravel::IsTravelling() const { return SecondsUntil(Self().CurrentPlanetArrivalDate) > 0; }

bool ShipTravel::IsTravelling(const Planet*& fromPlanet, const Planet*& targetPlanet) const {
    fromPlanet = Planet::FindById(Self().FromPlanetId);
    targetPlanet = Planet::FindById(Self().CurrentPlanetId);
    return IsTravelling();
}

double ShipTravel::ExitHyperGateTimeRemaining() const {
    const double seconds = (Self().StarSystemArrivalDate - DateTimeHelper::UtcNow()).TotalSeconds();
    return std::max(Self().ShipToExitHypergateSeconds - seconds, 0.0);
}

int ShipTravel::GetRemainingTimeToArrive() const {
    const double seconds =
        SecondsUntil(IsTravelling() ? Self().CurrentPlanetArrivalDate : Self().StarSystemArrivalDate);
    return std::max(Core::ToInt32(seconds), 0);
}

float ShipTravel::GetRemainTimeToArrivePercent() const {
    const Ship& ship = Self();
    const auto span = static_cast<float>((ship.CurrentPlanetArrivalDate - ship.FromPlanetDepartureDate).TotalSeconds());
    if (!IsTravelling() || span <= 0) return 1;
    return (span - static_cast<float>(GetRemainingTimeToArrive())) / span;
}

// ---- The galaxy map's reckoning ----

void ShipTravel::SetNextStarSystemArrivalDate(DateTime date) {
    const DateTime whole(date.Ticks() - date.Ticks() % TimeSpan::TicksPerSecond, date.Kind());
    const auto timeOf = [](DateTime moment) { return moment.ToString(DateTimeHelper::TIME_FORMAT); };
    Core::Log(Core::LogLevel::Info,
              Core::FormatText("NextStarSystemArrivalDate updated: {0} -> {1}. Current: {2}",
                               timeOf(_nextStarSystemArrivalDate), timeOf(whole), timeOf(DateTimeHelper::UtcNow())));
    _nextStarSystemArrivalDate = whole;
}

double ShipTravel::NextStarSystemTravelTimeRemaining() const { return SecondsUntil(_nextStarSystemArrivalDate); }

double ShipTravel::StarSystemTravelTime(const Exploration& explored) const {
    const Ship& ship = Self();
    const auto seconds = [&](int from, int to) {
        return ExplorationHelper::FindRoute(ship, from, to, explored).Seconds;
    };
    if (ship.OriginNextStarSystemId == ship.StarSystemId) return seconds(ship.OriginStarSystemId, ship.StarSystemId);
    return seconds(ship.OriginStarSystemId, ship.OriginNextStarSystemId) +
           seconds(ship.OriginNextStarSystemId, ship.StarSystemId);
}

double ShipTravel::StarSystemTravelElapsedTime(const Exploration& explored) const {
    const double remaining = NextStarSystemTravelTimeRemaining();
    return remaining < 0 ? 0 : StarSystemTravelTime(explored) - remaining;
}

}  // namespace SharedModel
