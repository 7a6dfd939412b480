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
#include "SharedModel/Models/Ship/TripPlan.h"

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

static int LinkSeconds(int fromStarSystemId, int nextStarSystemId) {
    const StarSystemLink* const link = StarSystemLink::Get(fromStarSystemId, nextStarSystemId);
    return link ? link->TravelTime : 0;
}

// ---- The present leg ----

// From one star system to the next. The route goes on from there, if that is not the last.
struct Leg {
    int From, Next;
    double Elapsed;
    AStarHelper::Route Route;
};

// What the ship flies when so many seconds are left.
static Leg FindLeg(const Ship& ship, double secondsLeft, const ShipTravel::Exploration& explored) {
    const int first = LinkSeconds(ship.FromStarSystemId, ship.NextStarSystemId);
    StarRoute route;
    if (ship.NextStarSystemId != ship.StarSystemId)
        route = ExplorationHelper::FindRoute(ship, ship.NextStarSystemId, ship.StarSystemId, explored);
    Leg leg{ship.FromStarSystemId, ship.NextStarSystemId, first + route.Seconds - secondsLeft, route.Nodes};
    if (leg.Elapsed <= first) return leg;

    leg.Elapsed -= first;
    const auto next = std::ranges::find_if(route.Nodes, [&](const auto& node) { return node->Cost > leg.Elapsed; });
    if (next == route.Nodes.end() || next == route.Nodes.begin()) return leg;
    const AStarNode2D& last = **(next - 1);
    return {last.X, (*next)->X, leg.Elapsed - last.Cost, {next, route.Nodes.end()}};
}

static AStarHelper::Route EnterLeg(Ship& ship, Leg leg, double& elapsed) {
    ship.FromStarSystemId = leg.From;
    ship.NextStarSystemId = leg.Next;
    elapsed = leg.Elapsed;
    return std::move(leg.Route);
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
        const double left = (ship.StarSystemArrivalDate - now).TotalSeconds();
        EnterLeg(ship, FindLeg(ship, left, ExplorationHelper::ExploredSystems(ship)), elapsed);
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
        return EnterLeg(Self(), FindLeg(Self(), (_nextStarSystemArrivalDate - now).TotalSeconds(), explored), elapsed);
    Self().FromStarSystemId = Self().NextStarSystemId = Self().StarSystemId;
    return {};
}

// ---- Orders ----

static int SecondsOf(const std::optional<CalculatePlanetTravelResult>& trip) { return trip ? trip->DurationSecond : 0; }

static int SecondsFromGate(const Planet& target) {
    const Planet* const gate = GalaxyHelper::GetHypergate(target.StarSystemId);
    return gate && gate != &target ? SecondsOf(GalaxyHelper::CalculatePlanetTravel(*gate, target)) : 0;
}

// Whether the ship has yet to reach the gate of the star system that it flies to.
static bool IsBeforeLastGate(const Ship& ship, DateTime now) {
    const Planet* const from = Planet::FindById(ship.FromPlanetId);
    return from && from->StarSystemId != ship.StarSystemId &&
           ship.CurrentPlanetArrivalDate.AddSeconds(-ship.EntryHypergateToTargetSeconds) > now;
}

static void PlanWithinSystem(const Ship& ship, const Planet& target, DateTime now, TripPlan& plan) {
    plan.FromStarSystemId = plan.NextStarSystemId = target.StarSystemId;
    plan.IsEndOfJump = IsBeforeLastGate(ship, now);
    if (!plan.IsEndOfJump) {
        plan.Seconds = SecondsOf(GalaxyHelper::CalculateMissionTravel(ship, target));
        return;
    }
    plan.SecondsFromGate = SecondsFromGate(target);
    plan.Seconds = (ship.CurrentPlanetArrivalDate - now).TotalSeconds() - ship.EntryHypergateToTargetSeconds +
                   plan.SecondsFromGate;
}

// Gives the reason of a refusal, or none.
static const char* PlanRoute(const Ship& ship, const Planet& current, const Planet& target, DateTime now,
                             TripPlan& plan) {
    const Planet* const exitGate = GalaxyHelper::GetHypergate(current.StarSystemId);
    if (!exitGate) return "Hypergate not found";
    StarRoute route = FindRoute(ship, ship.StarSystemId, target.StarSystemId);
    if (route.Nodes.size() < 2) return TripPlan::NoWay;
    plan.Jumps = static_cast<int>(route.Nodes.size()) - 1;
    plan.SecondsFromGate = SecondsFromGate(target);

    if (ship.StarSystemArrivalDate > now) {  // between star systems the present leg has to be flown to its end
        const double left = (ship.StarSystemArrivalDate - now).TotalSeconds();
        const Leg leg = FindLeg(ship, left, ExplorationHelper::ExploredSystems(ship));
        const bool isLast = leg.Next == target.StarSystemId;
        route = isLast ? StarRoute() : FindRoute(ship, leg.Next, target.StarSystemId);
        if (!isLast && route.Nodes.empty()) return "Can't find route";
        plan.FromStarSystemId = leg.From;
        plan.NextStarSystemId = leg.Next;
        plan.SecondsToSystem = std::max(LinkSeconds(leg.From, leg.Next) - leg.Elapsed, 0.0) + route.Seconds;
        // The orbit of the planet stands for the time between the gate and the planet.
        const int orbit = target.OrbitDistanceSecond();
        plan.SecondsFromGate = std::min<double>(plan.SecondsFromGate, orbit);
        plan.Seconds = plan.SecondsToSystem + orbit;
    } else {
        if (route.Seconds <= 0) return "An error occurred.";
        plan.ExitGate = exitGate;
        plan.SecondsToGate = SecondsOf(GalaxyHelper::CalculateMissionTravel(ship, *exitGate));
        plan.FromStarSystemId = ship.StarSystemId;
        plan.NextStarSystemId = route.Nodes[1]->X;
        plan.SecondsToSystem = route.Seconds;
        plan.Seconds = plan.SecondsToGate + plan.SecondsToSystem + plan.SecondsFromGate;
    }
    plan.Route = std::move(route.Nodes);
    return nullptr;
}

static const char* PlanJump(const Ship& ship, const Planet& current, const Planet& target, DateTime now,
                            TripPlan& plan) {
    const char* const refusal = PlanRoute(ship, current, target, now, plan);
    const auto core = std::ranges::find_if(Each(ship.Rooms), [&](const std::shared_ptr<Room>& room) {
        return room->RoomType() == RoomType::Hyperspace && ship.IsBuilt(*room);
    });
    if (core == Each(ship.Rooms).end()) return TripPlan::NoCore;
    plan.Core = *core;
    if (refusal) return refusal;
    return plan.Core->FtlChargeForJumps(now) < plan.Jumps ? TripPlan::NoCharge : nullptr;
}

TripPlan PlanTrip(const Ship& ship, int planetId) {
    const DateTime now = DateTimeHelper::UtcNow();
    const Planet* const current = Planet::FindById(ship.CurrentPlanetId);
    const Planet* const target = Planet::FindById(planetId);
    TripPlan plan;
    if (planetId == ship.CurrentPlanetId) plan.Refusal = "You already targeted this planet.";
    else if (!current || !target) plan.Refusal = TripPlan::NoWay;
    else if (current->StarSystemId == target->StarSystemId) PlanWithinSystem(ship, *target, now, plan);
    else plan.Refusal = PlanJump(ship, *current, *target, now, plan);
    return plan;
}

// A new trip counts the stay anew: what the last one explored is written down before.
static void KeepExplored(Ship& ship, int starSystemId, GoToPlanetResult& result) {
    const int percentage = Core::ToInt32(ExplorationHelper::ExploredPercentage(ship, starSystemId));
    bool isNew;
    result.UpdatedUserStarSystems.push_back(RecordOf(ship, starSystemId, isNew));
    result.UpdatedUserStarSystems.back()->ExplorationPercentage = percentage;
}

static void Jump(Ship& ship, const Planet& target, DateTime now, const TripPlan& plan, GoToPlanetResult& result) {
    plan.Core->Manufactured = plan.Core->FtlChargeForJumps(now) - plan.Jumps;
    plan.Core->ManufactureStartDate = now;  // it charges again from here
    std::set<int> known{ship.StarSystemId, target.StarSystemId};
    if (const FactionDesign* const people = FactionDesign::FindById(ship.OriginalFactionDesignId))
        known.insert(people->StarSystemId);
    for (const int starSystemId : known) KeepExplored(ship, starSystemId, result);
    ship.OriginStarSystemId = plan.FromStarSystemId;
    ship.OriginNextStarSystemId = plan.NextStarSystemId;

    result.UsedHyperspaceRoom = plan.Core;
    result.ExitHypergatePlanet = plan.ExitGate;
    result.EntryHypergatePlanet = GalaxyHelper::GetHypergate(target.StarSystemId);
    result.ShipToExitHypergateSeconds = plan.SecondsToGate;
    result.EntryHypergateToTargetSeconds = plan.SecondsFromGate;
    result.StarNodeRoutes = plan.Route;
    for (const std::shared_ptr<AStarNode2D>& node : plan.Route)
        if (const StarSystem* const system = StarSystem::FindById(node->X)) result.StarSystemRoutes.push_back(system);
}

GoToPlanetResult ShipTravel::GoToPlanet(int planetId) {
    Ship& ship = Self();
    const DateTime now = DateTimeHelper::UtcNow();
    const TripPlan plan = PlanTrip(ship, planetId);
    GoToPlanetResult result;
    result.TargetPlanet = Planet::FindById(planetId);
    result.ErrorMessage = plan.Refusal;
    if (!result.IsSuccess()) return result;

    result.Ship = &ship;
    const Planet& target = *result.TargetPlanet;
    if (!plan.IsEndOfJump) {
        if (plan.Jumps > 0) Jump(ship, target, now, plan, result);
        else KeepExplored(ship, ship.StarSystemId, result);
        if (const std::optional<GetShipOrbitLocationResult> place = GalaxyHelper::GetShipOrbitLocation(ship)) {
            ship.StarSystemOrbitDistance = place->ShipOrbitDistance;
            ship.StarSystemOrbitDegree = place->ShipOrbitDegree;
        }
        ship.FromPlanetId = ship.CurrentPlanetId;
        ship.FromPlanetDepartureDate = now;
        ship.FromStarSystemId = plan.FromStarSystemId;
        ship.NextStarSystemId = plan.NextStarSystemId;
        ship.StarSystemId = target.StarSystemId;
        ship.StarSystemArrivalDate = now.AddSeconds(plan.SecondsToSystem);
        ship.ShipToExitHypergateSeconds = plan.SecondsToGate;
    }
    ship.CurrentPlanetId = planetId;
    ship.EntryHypergateToTargetSeconds = plan.SecondsFromGate;
    ship.CurrentPlanetArrivalDate = now.AddSeconds(plan.Seconds);
    return result;
}

// ---- Where the ship is ----

bool ShipTravel::IsTravelling() const { return SecondsUntil(Self().CurrentPlanetArrivalDate) > 0; }

bool ShipTravel::IsTravelling(const Planet*& fromPlanet, const Planet*& targetPlanet) const {
    fromPlanet = Planet::FindById(Self().FromPlanetId);
    targetPlanet = Planet::FindById(Self().CurrentPlanetId);
    return IsTravelling();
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

// ---- Named, but read by nobody ----

int ShipTravel::CalculateFTLJump(int starSystemId) const {
    return static_cast<int>(FindRoute(Self(), Self().StarSystemId, starSystemId).Nodes.size()) - 1;
}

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

double ShipTravel::ExitHyperGateTimeRemaining() const {
    const double seconds = (Self().StarSystemArrivalDate - DateTimeHelper::UtcNow()).TotalSeconds();
    return std::max(Self().ShipToExitHypergateSeconds - seconds, 0.0);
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
