#include "SharedModel/Helpers/ExplorationHelper.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/FactionDesign.h"
#include "SharedModel/Models/Galaxy/UserStarSystem.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

bool ExplorationHelper::IsHome(const Ship& ship, int starSystemId) {
    const FactionDesign* const people = FactionDesign::FindById(ship.OriginalFactionDesignId);
    return people && people->StarSystemId == starSystemId;
}

double ExplorationHelper::ExploredPercentage(const Ship& ship, int starSystemId) {
    if (IsHome(ship, starSystemId)) return 100;
    const auto& records = Each(ship.UserStarSystems);
    const auto record = std::ranges::find(records, starSystemId, &UserStarSystem::StarSystemId);
    const double stored = record == records.end() ? 0 : (*record)->ExplorationPercentage;
    if (starSystemId != ship.StarSystemId) return stored;
    const double stay = (DateTimeHelper::UtcNow() - ship.StarSystemArrivalDate).TotalSeconds();
    const int duration = OrBlank(StarSystem::FindById(starSystemId)).ExplorationDuration;
    if (stay < 0) return stored;  // it is on its way there
    return duration < 1 ? 100 : std::min(stored + stay * 100 / duration, 100.0);
}

OrderedMap<int, int> ExplorationHelper::ExploredSystems(const Ship& ship) {
    OrderedMap<int, int> explored;
    for (const std::shared_ptr<UserStarSystem>& system : Each(ship.UserStarSystems))
        explored.TryAdd(system->StarSystemId, system->ExplorationPercentage);
    const FactionDesign* const people = FactionDesign::FindById(ship.OriginalFactionDesignId);
    for (const int id : {ship.StarSystemId, people ? people->StarSystemId : ship.StarSystemId})
        explored.Set(id, Core::ToInt32(ExploredPercentage(ship, id)));
    return explored;
}

StarRoute ExplorationHelper::FindRoute(const Ship& ship, int fromStarSystemId, int toStarSystemId,
                                       const OrderedMap<int, int>& explored) {
    const StarSystemLink::NodeMap map = StarSystemLink::GenerateAStarMapForStarMap();
    const StarSystemLink::LinkedNodes links = StarSystemLink::GenerateMapDictionary(map, ship);
    StarRoute route;
    route.Nodes = AStarHelper::FindPath(fromStarSystemId, toStarSystemId, map, links, route.Seconds, {}, &explored);
    return route;
}

}  // namespace SharedModel
