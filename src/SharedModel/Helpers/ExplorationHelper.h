#pragma once
#include "SharedModel/Helpers/AStarHelper.h"

namespace SharedModel {

struct Ship;

struct StarRoute {
    AStarHelper::Route Nodes;  // from the first system to the last; none where there is no way
    double Seconds = 0;
};

// What a player knows of the stars, and the ways that this opens.
struct ExplorationHelper {
    static bool IsHome(const Ship& ship, int starSystemId);  // of the player's people
    // In percent. It grows while the ship stays in a star system, and everybody knows the home of their own people.
    static double ExploredPercentage(const Ship& ship, int starSystemId);
    // Whole percents by star system.
    static OrderedMap<int, int> ExploredSystems(const Ship& ship);
    // The quickest way that the ship may take: each step begins or ends in a star system that is explored in full.
    static StarRoute FindRoute(const Ship& ship, int fromStarSystemId, int toStarSystemId,
                               const OrderedMap<int, int>& explored);
};

}  // namespace SharedModel
