#include "SharedModel/DesignManagers/GalaxyManager.h"

#include <algorithm>

#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/ExplorationHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Planet.h"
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
    return ship ? ExplorationHelper::ExploredPercentage(*ship, starSystemId) : 0;
}

double GalaxyManager::GetStarSystemExplorationTimeRemaining(int starSystemId) {
    const double left = 100 - GetStarSystemExploredPercentage(starSystemId);
    return left / 100 * OrBlank(StarSystem::FindById(starSystemId)).ExplorationDuration;
}

// ---- Routes ----

GalaxyPath GalaxyManager::CalculateShipTravelPath(Ship& ship) {
    const DateTime now = DateTimeHelper::UtcNow();
    if (ship.StarSystemArrivalDate <= now) return {};
    ship.SetNextStarSystemArrivalDate(ship.StarSystemArrivalDate);
    double elapsed;
    const AStarHelper::Route route =
        ship.RecalculateFromStarSystemId(now, elapsed, ExplorationHelper::ExploredSystems(ship));
    if (route.empty() && ship.NextStarSystemId != ship.StarSystemId) {
        Services().Alerts->Basic("Navigation Error", "No hyperspace path found.");
        return {};
    }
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

void GalaxyManager::AddOrUpdateUserStarSystemLocationUpdated(std::shared_ptr<StarSystemUserData> location) {
    if (!location) return;
    Locations().Set(location->UserId, location);
    OnUserStarSystemLocationUpdated()(*location);
}

// ---- The map ----

std::vector<const StarSystem*> StarSystemManager::GetLinkableStarSystems() {
    std::vector<const StarSystem*> systems;
    for (const StarSystemLink* link : StarSystemLink::AllDesignsList())
        for (const StarSystem* end : {link->FromStarSystem(), link->ToStarSystem()})
            if (end && std::ranges::find(systems, end) == systems.end()) systems.push_back(end);
    return systems;
}

// ---- Named, but read by nobody ----

OrderedMap<int, int> GalaxyManager::GenerateUserStarSystemExplorationDict(bool forceExplored) {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship) return {};
    OrderedMap<int, int> explored = ExplorationHelper::ExploredSystems(*ship);
    if (forceExplored)
        for (auto& [starSystemId, percentage] : explored) percentage = 100;
    return explored;
}

StarSystemLink::LinkedNodes GalaxyManager::LinkedNodesDictionary() {
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship) return {};
    return StarSystemLink::GenerateMapDictionary(StarSystemLink::GenerateAStarMapForStarMap(), *ship);
}

double GalaxyManager::GetTravelTimeFromToStarSystem(int fromStarId, int toStarId) {
    if (fromStarId == toStarId) return 0;
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    if (!ship) return -1;
    const StarRoute route =
        ExplorationHelper::FindRoute(*ship, fromStarId, toStarId, ExplorationHelper::ExploredSystems(*ship));
    return route.Nodes.empty() ? -1 : route.Seconds - 1;
}

std::vector<std::shared_ptr<StarSystemUserData>> GalaxyManager::AllUserStarSystemLocations() {
    std::vector<std::shared_ptr<StarSystemUserData>> locations;
    for (const auto& [userId, location] : Locations()) locations.push_back(location);
    return locations;
}

float StarSystemManager::GetStarSystemViewInSize(int starSystemId, float starSystemFovScale) {
    int widest = 0;
    for (const Planet* planet : Planet::GetPlanetByStarSystemId(starSystemId))
        widest = std::max(widest, planet->OrbitDistance);
    return 2 * static_cast<float>(widest) / starSystemFovScale;
}

}  // namespace SharedModel
