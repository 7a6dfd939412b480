#pragma once
#include <array>
#include <set>

#include "SharedModel/Models/Designs/StarSystem.h"

namespace SharedModel {

// A step of a route. On the star map X is the star system and Y is 0.
struct AStarNode2D {
    std::shared_ptr<AStarNode2D> Parent;
    double Cost = 0;          // from the start
    double GoalEstimate = 0;  // from here to the goal
    int X = 0, Y = 0;

    double TotalCost() const { return Cost + GoalEstimate; }
    bool IsSameState(const AStarNode2D& other) const { return X == other.X && Y == other.Y; }
    RECORD
};

// Finds the cheapest route. Client and server must find the very same one, so the order in which nodes of equal cost
// are tried is part of the rules.
struct AStarHelper {
    using Route = std::vector<std::shared_ptr<AStarNode2D>>;  // with start and goal; empty when there is none

    // Between star systems, by travel time in seconds. A ship under way must first go on to `nextStarSystemId`. With
    // the explored percentages at hand, each step must begin or end in a star system that is explored in full.
    static Route FindPath(int startingX, int endX, const StarSystemLink::NodeMap& map,
                          const StarSystemLink::LinkedNodes& linkedNodes, double& totalCost,
                          std::optional<int> nextStarSystemId = {},
                          const OrderedMap<int, int>* starSystemPercentages = nullptr);

    // Over a grid by the costs of its cells, as far as the steps (from X, from Y, to X, to Y) are allowed.
    using GridSteps = std::set<std::array<int, 4>>;
    static Route FindPath(int startingX, int startingY, int endX, int endY, const StarSystemLink::NodeMap& map,
                          const GridSteps& allowedSteps);

    // What it costs to enter a node; -1 where nothing can.
    static int GetMap(const StarSystemLink::NodeMap& map, int x, int y);
};

}  // namespace SharedModel
