#pragma once
#include "SharedModel/Helpers/AStarHelper.h"

namespace SharedModel {

struct Ship;
struct StarSystemUserData;

// The route that the galaxy map shows for a ship.
struct GalaxyPath {
    std::vector<int> Path;  // star systems in the order of travel
    DateTime ArrivalDate;   // at the last of them

    // The route as a search found it, from where the ship comes from; without one the leg that the ship flies.
    void SetPathForShip(const AStarHelper::Route& route, const Ship& ship);
};

// The galaxy as the signed-in player knows it: what the ship has explored, where it can go and how long that takes, and
// where other players are. All of it is worked out anew from the ship, since every trip and every level changes it.
struct GalaxyManager {
    // In percent, and growing while the ship stays in the star system.
    static double GetStarSystemExploredPercentage(int starSystemId);
    // Seconds, of a stay there.
    static double GetStarSystemExplorationTimeRemaining(int starSystemId);
    // The way that the ship still has before it, from where its present leg begins. An empty one while it is in a star
    // system, and after telling the player that there is no way.
    static GalaxyPath CalculateShipTravelPath(Ship& ship);

    // The latest place of each player whom the server told of.
    static void AddOrUpdateUserStarSystemLocationUpdated(std::shared_ptr<StarSystemUserData> location);
    static Core::Event<const StarSystemUserData&>& OnUserStarSystemLocationUpdated();

    // ---- Named, but read by nobody ----
    static StarSystemLink::LinkedNodes LinkedNodesDictionary();
    // Whole percents by star system, or 100 for all that the player knows.
    static OrderedMap<int, int> GenerateUserStarSystemExplorationDict(bool forceExplored);
    // Seconds; -1 where there is no way.
    static double GetTravelTimeFromToStarSystem(int fromStarId, int toStarId);
    // The latest place of each player whom the server told of.
    static std::vector<std::shared_ptr<StarSystemUserData>> AllUserStarSystemLocations();
};

struct StarSystemManager {
    // Those that a link begins or ends at.
    static std::vector<const StarSystem*> GetLinkableStarSystems();

    // ---- Named, but read by nobody ----
    // The width, and height, that shows all planets of the star system to a camera of that field of view.
    static float GetStarSystemViewInSize(int starSystemId, float starSystemFovScale);
};

}  // namespace SharedModel
