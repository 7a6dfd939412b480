#include "SharedModel/Models/Ship/ShipTravel.h"

#include <algorithm>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Numbers.h"
#include "SharedModel/Helpers/AStarHelper.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/GalaxyHelper.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Results.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

using Exploration = ShipTravel::Exploration;

const SharedModel::StarSystem* ShipTravel::StarSystem() const {
    return SharedModel::StarSystem::FindById(Self().StarSystemId);
}

static double SecondsUntil(DateTime date) { return (date - Core::Clock::UtcNow()).TotalSeconds(); }

// ---- The star map ----

struct StarRoute {
    AStarHelper::Route Nodes;  // from the first system to the last; none where there is no way
    double Seconds = 0;
};

// Without a word about exploration every link is open.
static StarRoute FindRoute(const Ship& ship, int fromStarSystemId, int toStarSystemId, const Exploration* explored) {
    const StarSystemLink::NodeMap map = StarSystemLink::GenerateAStarMapForStarMap();
    const StarSystemLink::LinkedNodes links = StarSystemLink::GenerateMapDictionary(map, ship);
    StarRoute route;
    route.Nodes = AStarHelper::FindPath(fromStarSystemId, toStarSystemId, map, links, route.Seconds, {}, explored);
    return route;
}

static int LinkSeconds(const Ship& ship) {
    const StarSystemLink* const link = StarSystemLink::Get(ship.FromStarSystemId, ship.NextStarSystemId);
    return link ? link->TravelTime : 0;
}

static Exploration ExploredBy(const Ship& ship) {
    Exploration explored;
    for (const std::shared_ptr<UserStarSystem>& system : Each(ship.UserStarSystems))
        explored.TryAdd(system->StarSystemId, system->ExplorationPercentage);
    return explored;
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

int ShipTravel::CalculateFTLJump(int starSystemId) const {
    const Exploration explored = ExploredBy(Self());
    return static_cast<int>(FindRoute(Self(), Self().StarSystemId, starSystemId, &explored).Nodes.size()) - 1;
}

// ---- The present leg ----

// Finds the leg that the ship flies when so many seconds are left, and gives the route behind the next star system.
static StarRoute FindLeg(Ship& ship, double secondsLeft, const Exploration* explored, double& elapsed) {
    const int first = LinkSeconds(ship);
    StarRoute route;
    if (ship.NextStarSystemId != ship.StarSystemId)
        route = FindRoute(ship, ship.NextStarSystemId, ship.StarSystemId, explored);
    elapsed = first + route.Seconds - secondsLeft;
    if (elapsed <= first) return route;

    elapsed -= first;
    const auto next = std::ranges::find_if(route.Nodes, [&](const auto& node) { return node->Cost > elapsed; });
    if (next == route.Nodes.end()) return route;
    ship.NextStarSystemId = (*next)->X;
    if (next == route.Nodes.begin()) return route;
    const AStarNode2D& before = **(next - 1);
    ship.FromStarSystemId = before.X;
    elapsed -= before.Cost;
    return route;
}

RecalculateFromStarSystemIdResult ShipTravel::RecalculateFromStarSystemId() {
    double elapsed;
    return RecalculateFromStarSystemId(Core::Clock::UtcNow(), elapsed);
}

RecalculateFromStarSystemIdResult ShipTravel::RecalculateFromStarSystemId(DateTime now, double& elapsed) {
    Ship& ship = Self();
    RecalculateFromStarSystemIdResult result;
    elapsed = 0;
    if (ship.StarSystemArrivalDate >= now) {
        FindLeg(ship, (ship.StarSystemArrivalDate - now).TotalSeconds(), nullptr, elapsed);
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
        return FindLeg(Self(), (_nextStarSystemArrivalDate - now).TotalSeconds(), &explored, elapsed).Nodes;
    Self().FromStarSystemId = Self().NextStarSystemId = Self().StarSystemId;
    return {};
}

// ---- Orders ----

static const Planet* HypergateOf(int starSystemId) {
    for (const Planet* planet : Planet::GetPlanetByStarSystemId(starSystemId))
        if (planet->PlanetType == PlanetType::PlanetGateway) return planet;
    return nullptr;
}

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

static void FlyWithinSystem(Ship& ship, const Planet& target) {
    const DateTime now = Core::Clock::UtcNow();
    if (IsBeforeLastGate(ship, now)) {  // the jump goes on, and only its end is another one
        const int seconds = SecondsFromGate(HypergateOf(target.StarSystemId), target);
        ship.CurrentPlanetArrivalDate =
            ship.CurrentPlanetArrivalDate.AddSeconds(seconds - ship.EntryHypergateToTargetSeconds);
        ship.EntryHypergateToTargetSeconds = seconds;
        ship.CurrentPlanetId = target.Id;
        return;
    }
    LeaveFor(ship, target, now);
    ship.ShipToExitHypergateSeconds = ship.EntryHypergateToTargetSeconds = 0;  // no gates on this way
    ship.StarSystemId = ship.NextStarSystemId = ship.FromStarSystemId = target.StarSystemId;
    ship.StarSystemArrivalDate = now;
    ship.CurrentPlanetArrivalDate = now.AddSeconds(SecondsTo(ship, target));
}

// How much of the star system the ship has explored since it came.
static int ExploredSinceArrival(const Ship& ship) {
    const int duration = OrBlank(ship.StarSystem()).ExplorationDuration;
    const double stay = std::abs(SecondsUntil(ship.StarSystemArrivalDate));
    return duration < 1 ? 100 : static_cast<int>(std::min(stay * 100 / duration, 100.0));
}

// What the player knows of the star systems that a jump touches, and the way that this opens.
struct JumpPlan {
    bool IsUnderWay = false;  // between star systems, where the present leg has to be flown to its end
    Exploration Explored, Touched;
    StarRoute Route;
    double SecondsToSystem = 0;

    void Touch(int starSystemId, int gained) {
        const int percentage = std::min(Explored.Get(starSystemId) + gained, 100);
        Explored.Set(starSystemId, percentage), Touched.Set(starSystemId, percentage);
    }
};

// Gives the reason of a refusal, or none.
static const char* PlanJump(Ship& ship, const Planet& target, DateTime now, JumpPlan& plan) {
    plan.IsUnderWay = ship.StarSystemArrivalDate > now;
    plan.Explored = ExploredBy(ship);
    plan.Touch(ship.StarSystemId, plan.IsUnderWay ? 0 : ExploredSinceArrival(ship));
    plan.Touch(target.StarSystemId, 0);
    // A ship knows its faction's home.
    if (const FactionDesign* const faction = FactionDesign::FindById(ship.OriginalFactionDesignId))
        if (plan.Explored.Get(faction->StarSystemId) < 100) plan.Touch(faction->StarSystemId, 100);

    if (!plan.IsUnderWay) {
        plan.Route = FindRoute(ship, ship.StarSystemId, target.StarSystemId, &plan.Explored);
        plan.SecondsToSystem = plan.Route.Seconds;
        return plan.Route.Seconds > 0 ? nullptr : "An error occurred.";
    }
    double elapsed;
    ship.RecalculateFromStarSystemId(now, elapsed);
    plan.SecondsToSystem = LinkSeconds(ship) - elapsed + target.OrbitDistanceSecond();
    if (ship.NextStarSystemId == target.StarSystemId) return nullptr;
    plan.Route = FindRoute(ship, ship.NextStarSystemId, target.StarSystemId, &plan.Explored);
    plan.SecondsToSystem =
        std::max(LinkSeconds(ship) - elapsed, 0.0) + plan.Route.Seconds + target.OrbitDistanceSecond();
    return plan.Route.Nodes.empty() ? "Can't find route" : nullptr;
}

static void Depart(Ship& ship, const Planet& exitGate, const Planet& target, DateTime now, const JumpPlan& plan,
                   GoToPlanetResult& result) {
    LeaveFor(ship, target, now);
    result.EntryHypergatePlanet = HypergateOf(target.StarSystemId);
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
    const Planet* const exitGate = HypergateOf(current.StarSystemId);
    if (!exitGate) return "Hypergate not found";
    const int jumps = ship.CalculateFTLJump(target.StarSystemId);
    if (jumps < 1) return "Route not found/allowed.";
    const DateTime now = Core::Clock::UtcNow();
    const int charge = (*core)->FtlChargeForJumps(now);
    if (charge < jumps) return "Insufficient FTL charge.";
    JumpPlan plan;
    if (const char* const reason = PlanJump(ship, target, now, plan)) return reason;

    (*core)->Manufactured = charge - jumps;
    (*core)->ManufactureStartDate = now;  // it charges again from here
    result.UsedHyperspaceRoom = *core;
    for (const auto& [starSystemId, percentage] : plan.Touched) {
        bool isNew;
        result.UpdatedUserStarSystems.push_back(RecordOf(ship, starSystemId, isNew));
        result.UpdatedUserStarSystems.back()->ExplorationPercentage = percentage;
    }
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
    else if (current->StarSystemId == target->StarSystemId) FlyWithinSystem(ship, *target);
    else result.ErrorMessage = Jump(ship, *current, *target, result);
    if (result.IsSuccess()) result.Ship = &ship;
    return result;
}

// ---- Where the ship is ----

TravelState ShipTravel::CurrentTravelState() const {
    const Ship& ship = Self();
    const DateTime now = Core::Clock::UtcNow();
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
                               timeOf(_nextStarSystemArrivalDate), timeOf(whole), timeOf(Core::Clock::UtcNow())));
    _nextStarSystemArrivalDate = whole;
}

double ShipTravel::NextStarSystemTravelTimeRemaining() const { return SecondsUntil(_nextStarSystemArrivalDate); }

double ShipTravel::StarSystemTravelTime(const Exploration& explored) const {
    const Ship& ship = Self();
    if (ship.OriginNextStarSystemId == ship.StarSystemId)
        return FindRoute(ship, ship.OriginStarSystemId, ship.StarSystemId, &explored).Seconds;
    return FindRoute(ship, ship.OriginStarSystemId, ship.OriginNextStarSystemId, &explored).Seconds +
           FindRoute(ship, ship.OriginNextStarSystemId, ship.StarSystemId, &explored).Seconds;
}

double ShipTravel::StarSystemTravelElapsedTime(const Exploration& explored) const {
    const double remaining = NextStarSystemTravelTimeRemaining();
    return remaining < 0 ? 0 : StarSystemTravelTime(explored) - remaining;
}

}  // namespace SharedModel
