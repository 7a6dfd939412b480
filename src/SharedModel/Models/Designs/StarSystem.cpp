#include "SharedModel/Models/Designs/StarSystem.h"

#include <algorithm>
#include <map>
#include <set>

#include "SharedModel/DesignIndex.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(StarSystem, DesignRecord)
    MEMBERS(StarSystemTitle, StarSystemDescription, X, Y, Z, RequirementString, ExplorationDuration,
            RequirementDescription, Metadata)
END

DESCRIBE(StarSystemLink, DesignRecord)
    MEMBERS(FromStarSystemId, ToStarSystemId, IsTwoWay, TravelTime)
END

AssetIdSet StarSystem::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    for (const Planet* planet : Planet::GetPlanetByStarSystemId(Id)) assets.Add(planet->GetPreloadAssetIdSet());
    return assets;
}

const StarSystemLink* StarSystemLink::Get(int fromId, int toId) {
    using Links = std::map<std::pair<int, int>, const StarSystemLink*>;
    static FromDesigns<Links> byEnds;
    const Links& links = byEnds.Get([] {
        Links first;
        for (const StarSystemLink* link : AllDesignsList()) {
            first.emplace(std::pair(link->FromStarSystemId, link->ToStarSystemId), link);
            if (link->IsTwoWay) first.emplace(std::pair(link->ToStarSystemId, link->FromStarSystemId), link);
        }
        return first;
    });
    const auto found = links.find({fromId, toId});
    return found == links.end() ? nullptr : found->second;
}

StarSystemLink::NodeMap StarSystemLink::GenerateAStarMapForStarMap() {
    const std::vector<const StarSystem*>& systems = StarSystem::AllDesignsList();
    int highest = 0;
    for (const StarSystem* system : systems) highest = std::max(highest, system->Id);
    NodeMap map(static_cast<size_t>(highest) + 1, std::vector<int>(1));
    for (const StarSystem* system : systems)
        if (system->Id >= 0) map[static_cast<size_t>(system->Id)][0] = 1;
    return map;
}

StarSystemLink::LinkedNodes StarSystemLink::GenerateMapDictionary(const NodeMap& map, const Ship& ship) {
    const auto exists = [&](int id) {
        return id >= 0 && static_cast<size_t>(id) < map.size() && map[static_cast<size_t>(id)][0] == 1;
    };
    // Many ways lead to each, and its requirement is a text that has to be worked out.
    std::vector<bool> mayEnter(map.size());
    for (const StarSystem* system : StarSystem::AllDesignsList())
        if (exists(system->Id))
            mayEnter[static_cast<size_t>(system->Id)] = ship.IsMeetRequirement(system->RequirementString);
    LinkedNodes linkedNodes;
    for (const StarSystemLink* link : AllDesignsList()) {
        const int from = link->FromStarSystemId, to = link->ToStarSystemId;
        if (!exists(from) || !exists(to)) continue;
        if (mayEnter[static_cast<size_t>(to)]) linkedNodes[from].push_back(to);
        if (link->IsTwoWay && mayEnter[static_cast<size_t>(from)]) linkedNodes[to].push_back(from);
    }
    return linkedNodes;
}

std::vector<const StarSystemLink*> StarSystemLink::GetPath(int fromStarSystemId, int toStarSystemId) {
    static DesignIndex byStart(&StarSystemLink::FromStarSystemId);
    struct Reached {
        int64_t Seconds;
        const StarSystemLink* By;
    };
    std::map<int, Reached> reached{{fromStarSystemId, {0, nullptr}}};
    std::set<std::pair<int64_t, int>> open{{0, fromStarSystemId}};
    std::set<int> visited;
    while (!open.empty()) {
        const auto [seconds, system] = *open.begin();
        open.erase(open.begin());
        if (!visited.insert(system).second) continue;
        if (system == toStarSystemId) break;
        for (const StarSystemLink* link : byStart.All(system)) {
            if (visited.contains(link->ToStarSystemId)) continue;
            const int64_t candidate = seconds + link->TravelTime;
            const auto known = reached.find(link->ToStarSystemId);
            if (known != reached.end() && candidate >= known->second.Seconds) continue;
            reached[link->ToStarSystemId] = {candidate, link};
            open.emplace(candidate, link->ToStarSystemId);
        }
    }

    std::vector<const StarSystemLink*> path;
    if (!visited.contains(toStarSystemId)) return path;
    for (const StarSystemLink* link = reached[toStarSystemId].By; link; link = reached[link->FromStarSystemId].By)
        path.push_back(link);
    std::ranges::reverse(path);
    return path;
}

}  // namespace SharedModel
