#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"
#include "SharedModel/Models/Galaxy/StarSystemMetadataJson.h"

namespace SharedModel {

struct Ship;

// A place in the galaxy that ships travel to.
struct StarSystem : DesignBaseModel<StarSystem> {
    Text StarSystemTitle = "";
    Text StarSystemDescription = "";
    int X = 0, Y = 0, Z = 0;
    Text RequirementString = "";  // of ships that want to come here
    int ExplorationDuration = 0;  // seconds from 0 to 100 %
    Text RequirementDescription = "";
    std::shared_ptr<StarSystemMetadataJson> Metadata = std::make_shared<StarSystemMetadataJson>();

    // What the planets of the system need.
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD
};

// A way between two star systems.
struct StarSystemLink : DesignBaseModel<StarSystemLink> {
    int FromStarSystemId = 0;
    int ToStarSystemId = 0;
    bool IsTwoWay = false;
    int TravelTime = 0;  // seconds, either way

    const StarSystem* FromStarSystem() const { return StarSystem::FindById(FromStarSystemId); }
    const StarSystem* ToStarSystem() const { return StarSystem::FindById(ToStarSystemId); }

    // The first way that leads from one system to the other; null where there is none.
    static const StarSystemLink* Get(int fromId, int toId);
    // One row for each possible id, one column: 1 where a star system has that id.
    using NodeMap = std::vector<std::vector<int>>;
    static NodeMap GenerateAStarMapForStarMap();
    // The neighbours that the ship may travel to, by star system.
    using LinkedNodes = OrderedMap<int, std::vector<int>>;
    static LinkedNodes GenerateMapDictionary(const NodeMap& map, const Ship& ship);
    // The quickest chain of one-way links, or nothing.
    static std::vector<const StarSystemLink*> GetPath(int fromStarSystemId, int toStarSystemId);
    RECORD
};

}  // namespace SharedModel
