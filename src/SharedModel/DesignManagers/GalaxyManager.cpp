#include "SharedModel/DesignManagers/GalaxyManager.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace SharedModel {

void GalaxyPath::SetPathForShip(const AStarHelper::Route& route, const Ship& ship) {
    Path.clear();
    if (route.empty()) Path = {ship.FromStarSystemId, ship.NextStarSystemId};
    else if (route.front()->X != ship.FromStarSystemId) Path.push_back(ship.FromStarSystemId);
    for (const std::shared_ptr<AStarNode2D>& node : route) Path.push_back(node->X);
    ArrivalDate = ship.NextStarSystemArrivalDate();
}

// ---- Exploration ----

double GalaxyManager::GetStarSystemExploredPercentage(int starSystemId) {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship) return 0;
    const auto& records = Each(ship->UserStarSystems);
    const auto record = std::ranges::find(records, starSystemId, &UserStarSystem::StarSystemId);
    if (record == records.end()) return 0;
    const double percentage = (*record)->ExplorationPercentage;
    if (starSystemId != ship->StarSystemId) return percentage;

    const int duration = OrBlank(StarSystem::FindById(starSystemId)).ExplorationDuration;
    if (duration < 1 || percentage == 100) return 100;
    // The map sets the date with the first trip that it follows.
    const DateTime arrival = ship->NextStarSystemArrivalDate() == DateTime::Min ? ship->StarSystemArrivalDate
                                                                                : ship->NextStarSystemArrivalDate();
    const double seconds = (Core::Clock::UtcNow() - arrival).TotalSeconds();
    const double remaining = duration - Core::ToInt32(percentage / 100 * duration);
    return std::max(0.0, std::min(seconds, remaining) / remaining * (100 - percentage) + percentage);
}

OrderedMap<int, int> GalaxyManager::GenerateUserStarSystemExplorationDict(int destinationStarSystemId,
                                                                          bool forceExplored) {
    OrderedMap<int, int> explored;
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship) return explored;
    for (const std::shared_ptr<UserStarSystem>& system : Each(ship->UserStarSystems)) {
        int percentage = system->ExplorationPercentage;
        if (forceExplored) percentage = 100;
        else if (system->StarSystemId == destinationStarSystemId)
            percentage = std::clamp(Core::ToInt32(GetStarSystemExploredPercentage(destinationStarSystemId)), 0, 100);
        explored.TryAdd(system->StarSystemId, percentage);
    }
    return explored;
}

// ---- Routes ----

StarSystemLink::LinkedNodes GalaxyManager::LinkedNodesDictionary() {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship) return {};
    return StarSystemLink::GenerateMapDictionary(StarSystemLink::GenerateAStarMapForStarMap(), *ship);
}

static AStarHelper::Route FindRoute(int fromStarSystemId, int toStarSystemId, double& seconds) {
    const OrderedMap<int, int> explored = GalaxyManager::GenerateUserStarSystemExplorationDict(toStarSystemId, false);
    return AStarHelper::FindPath(fromStarSystemId, toStarSystemId, StarSystemLink::GenerateAStarMapForStarMap(),
                                 GalaxyManager::LinkedNodesDictionary(), seconds, {}, &explored);
}

double GalaxyManager::GetTravelTimeFromToStarSystem(int fromStarId, int toStarId) {
    if (fromStarId == toStarId) return 0;
    double seconds = 0;
    return FindRoute(fromStarId, toStarId, seconds).empty() ? -1 : seconds - 1;
}

GalaxyPath GalaxyManager::CalculateShipTravelPath(int starSystemId, Ship& ship) {
    const DateTime now = Core::Clock::UtcNow();
    AStarHelper::Route route;
    double seconds = 0;
    if (ship.NextStarSystemArrivalDate() > now) {
        const OrderedMap<int, int> explored = GenerateUserStarSystemExplorationDict(ship.StarSystemId, false);
        const double elapsed = ship.StarSystemTravelElapsedTime(explored);
        double elapsedOfLeg = 0;
        ship.RecalculateFromStarSystemId(now, elapsedOfLeg, explored);
        const StarSystemLink* const leg = StarSystemLink::Get(ship.FromStarSystemId, ship.NextStarSystemId);
        const double rest = (leg ? leg->TravelTime : 0) - elapsed;
        if (starSystemId == ship.NextStarSystemId) {
            seconds = rest;
        } else {
            route = FindRoute(ship.NextStarSystemId, starSystemId, seconds);
            if (route.empty()) {
                Services().Alerts->Basic("Navigation Error", "No hyperspace path found.");
                return {};
            }
            seconds += std::max(rest, 0.0);
        }
        ship.StarSystemId = starSystemId;
    } else {
        route = FindRoute(ship.FromStarSystemId, ship.StarSystemId, seconds);
        if (seconds <= 0) return {};
        if (route.size() > 1) ship.NextStarSystemId = route[1]->X;
    }
    ship.SetNextStarSystemArrivalDate(now.AddSeconds(seconds));
    GalaxyPath path;
    path.SetPathForShip(route, ship);
    return path;
}

// ---- Other players ----

static OrderedMap<int, std::shared_ptr<StarSystemUserData>>& Locations() {
    static OrderedMap<int, std::shared_ptr<StarSystemUserData>> byUser;
    return byUser;
}

Core::Event<const StarSystemUserData&>& GalaxyManager::OnUserStarSystemLocationUpdated() {
    static Core::Event<const StarSystemUserData&> updated;
    return updated;
}

std::vector<std::shared_ptr<StarSystemUserData>> GalaxyManager::AllUserStarSystemLocations() {
    std::vector<std::shared_ptr<StarSystemUserData>> locations;
    for (const auto& [userId, location] : Locations()) locations.push_back(location);
    return locations;
}

void GalaxyManager::AddOrUpdateUserStarSystemLocationUpdated(std::shared_ptr<StarSystemUserData> location) {
    if (!location) return;
    Locations().Set(location->UserId, location);
    OnUserStarSystemLocationUpdated()(*location);
}

// ---- The map ----

float StarSystemManager::GetStarSystemViewInSize(int starSystemId, float starSystemFovScale) {
    int widest = 0;
    for (const Planet* planet : Planet::GetPlanetByStarSystemId(starSystemId))
        widest = std::max(widest, planet->OrbitDistance);
    return 2 * static_cast<float>(widest) / starSystemFovScale;
}

std::vector<const StarSystem*> StarSystemManager::GetLinkableStarSystems() {
    std::vector<const StarSystem*> systems;
    for (const StarSystemLink* link : StarSystemLink::AllDesignsList())
        for (const StarSystem* end : {link->FromStarSystem(), link->ToStarSystem()})
            if (end && std::ranges::find(systems, end) == systems.end()) systems.push_back(end);
    return systems;
}

}  // namespace SharedModel
