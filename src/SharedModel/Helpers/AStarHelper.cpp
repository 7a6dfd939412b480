#include "SharedModel/Helpers/AStarHelper.h"

#include <algorithm>
#include <cstdlib>

namespace SharedModel {

DESCRIBE(AStarNode2D)
    LOCAL_MEMBERS(Parent)
    MEMBERS(Cost, GoalEstimate, X, Y)
END

using Node = std::shared_ptr<AStarNode2D>;

// Nodes in descending order of their totals: the last is the next to try.
class NodeList {
public:
    bool IsEmpty() const { return _nodes.empty(); }

    // Among equal totals the place is the one that this search meets first.
    void Add(const Node& node) {
        auto from = _nodes.begin(), to = _nodes.end();
        while (from != to) {
            const auto probe = from + (to - from - 1) / 2;
            if ((*probe)->TotalCost() == node->TotalCost()) {
                from = probe;
                while (from != _nodes.begin() && (*(from - 1))->IsSameState(*node)) --from;
                break;
            }
            if ((*probe)->TotalCost() > node->TotalCost()) from = probe + 1;
            else to = probe;
        }
        _nodes.insert(from, node);
    }
    Node Pop() {
        Node last = std::move(_nodes.back());
        _nodes.pop_back();
        return last;
    }
    bool HasCheaperTwin(const AStarNode2D& node) {
        const auto twin = FindTwin(node);
        return twin != _nodes.end() && node.TotalCost() > (*twin)->TotalCost();
    }
    void RemoveTwin(const AStarNode2D& node) {
        const auto twin = FindTwin(node);
        if (twin != _nodes.end()) _nodes.erase(twin);
    }

private:
    std::vector<Node>::iterator FindTwin(const AStarNode2D& node) {
        return std::ranges::find_if(_nodes, [&](const Node& other) { return other->IsSameState(node); });
    }

    std::vector<Node> _nodes;
};

// `expand(node, add)` calls `add(x, y, cost of the step)` for each node that can follow.
template <class Expand>
static AStarHelper::Route Search(AStarNode2D start, const AStarNode2D& goal, size_t maxExpansions, Expand expand) {
    const auto estimate = [&](int x, int y) {
        return std::abs(static_cast<double>(x) - goal.X) + std::abs(static_cast<double>(y) - goal.Y);
    };
    start.GoalEstimate = estimate(start.X, start.Y);
    NodeList open, closed;
    open.Add(std::make_shared<AStarNode2D>(start));
    for (; !open.IsEmpty() && maxExpansions > 0; --maxExpansions) {
        const Node node = open.Pop();
        if (node->IsSameState(goal)) {
            AStarHelper::Route route;
            for (Node step = node; step; step = step->Parent) route.push_back(step);
            std::ranges::reverse(route);
            return route;
        }
        expand(*node, [&](int x, int y, int cost) {
            const Node successor(new AStarNode2D{node, node->Cost + cost, estimate(x, y), x, y});
            if (node->Parent && successor->IsSameState(*node->Parent)) return;
            if (open.HasCheaperTwin(*successor) || closed.HasCheaperTwin(*successor)) return;
            open.RemoveTwin(*successor);
            closed.RemoveTwin(*successor);
            open.Add(successor);
        });
        closed.Add(node);
    }
    return {};
}

int AStarHelper::GetMap(const StarSystemLink::NodeMap& map, int x, int y) {
    if (x < 0 || y < 0 || static_cast<size_t>(x) >= map.size()) return -1;
    const std::vector<int>& row = map[static_cast<size_t>(x)];
    return static_cast<size_t>(y) < row.size() ? row[static_cast<size_t>(y)] : -1;
}

AStarHelper::Route AStarHelper::FindPath(int startingX, int endX, const StarSystemLink::NodeMap& map,
                                         const StarSystemLink::LinkedNodes& linkedNodes, double& totalCost,
                                         std::optional<int> nextStarSystemId,
                                         const OrderedMap<int, int>* starSystemPercentages) {
    const auto isExplored = [&](int id) { return !starSystemPercentages || starSystemPercentages->Get(id) > 99; };
    // Links that take no time could lead round in circles for ever.
    const size_t maxExpansions = map.size() * map.size();
    const Route route = Search({.X = startingX}, {.X = endX}, maxExpansions, [&](const AStarNode2D& node, auto add) {
        const std::vector<int>* const neighbours = linkedNodes.Find(node.X);
        if (!neighbours) return;
        for (int neighbour : *neighbours) {
            if (!isExplored(neighbour) && !isExplored(node.X)) continue;
            if (nextStarSystemId && node.X == startingX && neighbour != *nextStarSystemId) continue;
            const int cost = GetMap(map, neighbour, 0);
            if (cost == -1) continue;
            const StarSystemLink* const link = StarSystemLink::Get(node.X, neighbour);
            add(neighbour, 0, link ? link->TravelTime : cost);
        }
    });
    totalCost = route.empty() ? 0 : route.back()->TotalCost();
    return route;
}

AStarHelper::Route AStarHelper::FindPath(int startingX, int startingY, int endX, int endY,
                                         const StarSystemLink::NodeMap& map, const GridSteps& allowedSteps) {
    const size_t cells = map.empty() ? 0 : map.size() * map.front().size();
    const auto expand = [&](const AStarNode2D& node, auto add) {
        for (const auto& [x, y] : {std::pair(node.X - 1, node.Y), std::pair(node.X, node.Y - 1),
                                   std::pair(node.X + 1, node.Y), std::pair(node.X, node.Y + 1)}) {
            const int cost = GetMap(map, x, y);
            if (cost != -1 && allowedSteps.contains({node.X, node.Y, x, y})) add(x, y, cost);
        }
    };
    return Search({.X = startingX, .Y = startingY}, {.X = endX, .Y = endY}, cells, expand);
}

}  // namespace SharedModel
