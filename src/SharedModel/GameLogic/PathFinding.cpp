/*
 * Finds cheap routes over a rectangular grid with an A* search. Cells lie row by row in flat
 * arrays, which hold the cost of entering each cell and, once AllowMove has been called, a bit
 * mask of the steps that may leave it. GetPath searches afresh each time, while ListPath remembers
 * its results by start cell. Only ForbidMove empties that memory, so costs and allowed moves
 * belong before the first ListPath.
 */
#include "SharedModel/GameLogic/PathFinding.h"

#include <algorithm>
#include <cstdlib>
#include <limits>
#include <queue>

#include "Core/Errors.h"
#include "Core/Format.h"

namespace SharedModel::PathFinding {

namespace {

// An open cell. Of equal costs, the one that was opened first is taken first.
struct Node {
    float ExpectedCost;
    int Order;
    Position Cell;
    // Reversed on purpose: priority_queue hands out its greatest element, so a node of cost 7 must
    // count as less than one of cost 5 for the cheaper to come first.
    bool operator<(const Node& other) const {
        return ExpectedCost != other.ExpectedCost ? ExpectedCost > other.ExpectedCost : Order > other.Order;
    }
};

// With costs of at least 1, the Manhattan distance does not overestimate a route of straight steps
// whose own cost is at least 1 too. NaN fails the comparison and throws as well.
void CheckCost(std::string_view argument, float cost) {
    if (cost >= 1) return;
    throw Core::ArgumentError(Core::FormatText(
        "Argument {0} with value {1} is invalid. The cost of traversing a cell cannot be less than one", argument,
        cost));
}

// Numbers the 3 by 3 neighbourhood: (-1,-1) is bit 0, (1,0) is bit 5, (1,1) is bit 8. Longer steps
// would collide, as (2,0) would share bit 6 with (-1,1).
unsigned BitOf(int x, int y) { return 1u << ((x + 1) + (y + 1) * 3); }

}  // namespace

float ManhattanDistance(Position a, Position b) {
    return static_cast<float>(std::abs(a.X - b.X) + std::abs(a.Y - b.Y));
}

// There is one list of found paths per cell and a last one for starts outside the grid. Its size
// is read from _costs, which therefore must be declared earlier.
Grid::Grid(int dimX, int dimY, float defaultCost)
    : _dimX(dimX),
      _dimY(dimY),
      _defaultCost(defaultCost),
      _costs(static_cast<size_t>(dimX) * dimY, defaultCost),
      _foundPaths(_costs.size() + 1) {
    CheckCost("defaultCost", defaultCost);
}

// In a grid 5 wide, cell (2,1) has index 2 + 1 * 5 = 7. Coordinates outside throw.
int Grid::IndexOf(Position cell) const {
    const auto check = [](std::string_view name, int value, int limit) {
        if (value >= 0 && value < limit) return;
        throw Core::ArgumentError(
            Core::FormatText("The {0}-coordinate {1} is outside of the expected range [0...{2})", name, value, limit));
    };
    check("x", cell.X, _dimX);
    check("y", cell.Y, _dimY);
    return cell.X + cell.Y * _dimX;
}

void Grid::SetCellCost(Position cell, float cost) {
    CheckCost("cost", cost);
    _costs[IndexOf(cell)] = cost;
}

// Infinity passes the cost check and puts the cell behind all those of finite cost in the search
// queue.
void Grid::BlockCell(Position cell) { SetCellCost(cell, std::numeric_limits<float>::infinity()); }

void Grid::AllowMove(Position from, Position to) {
    // An empty mask list permits every step. The first call here turns that around: from then on
    // only steps that were listed are permitted.
    _allowedMoves.resize(_costs.size());
    const Position move = to - from;
    if (std::max(std::abs(move.X), std::abs(move.Y)) == 1) _allowedMoves[IndexOf(from)] |= BitOf(move.X, move.Y);
}

// AllowMove must have been called before, as the masks have no entries until then.
void Grid::ForbidMove(Position from, Position to) {
    const Position move = to - from;
    _allowedMoves[IndexOf(from)] &= ~BitOf(move.X, move.Y);
    // A path from any start may use this step, so all lists go. References that ListPath gave out
    // end here.
    for (std::forward_list<FoundPath>& found : _foundPaths) found.clear();
}

bool Grid::IsAllowed(Position from, Offset move) const {
    return _allowedMoves.empty() || _allowedMoves[from.X + from.Y * _dimX] & BitOf(move.X, move.Y);
}

Path Grid::GetPath(Position start, Position end, std::span<const Offset> pattern, int attempts) const {
    // Comes before the bounds check, so equal cells give a path of one cell even outside the grid.
    if (start == end) return {start};
    if (!Contains(start)) return {};
    std::priority_queue<Node> open;
    int order = 0;
    open.push({ManhattanDistance(start, end), order, start});
    // A cost of 0 means that a cell was not reached. The start keeps it, so the search enters the start once more; that
    // takes attempts, and everyone must count the same.
    std::vector<float> costs(_costs.size());
    std::vector<Position> cameFrom(_costs.size());

    // Each node taken uses up an attempt, including older entries of a cell that has since been
    // reached more cheaply.
    for (; attempts > 0 && !open.empty(); --attempts) {
        const Position cell = open.top().Cell;
        open.pop();
        // Tested when the end is taken out, not when it is first opened, since a cheaper way to it
        // may still turn up in between.
        if (cell == end) {
            Path path{end};
            while (path.back() != start) path.push_back(cameFrom[path.back().X + path.back().Y * _dimX]);
            std::reverse(path.begin(), path.end());
            return path;
        }
        const float costSoFar = costs[cell.X + cell.Y * _dimX];
        for (const Offset& move : pattern) {
            const Position next = cell + Position{move.X, move.Y};
            if (!Contains(next) || !IsAllowed(cell, move)) continue;
            const int index = next.X + next.Y * _dimX;
            const float cost = costSoFar + _costs[index] * move.Cost;
            // Having cost 3 so far, a cell of cost 2 and a step of cost 1 make 5. If the cell was
            // already reached for 5 it is left alone, so the first of equal routes stays; for 6 it
            // is replaced.
            if (costs[index] > 0 && cost >= costs[index]) continue;
            costs[index] = cost;
            cameFrom[index] = cell;
            open.push({cost + ManhattanDistance(next, end), ++order, next});
        }
    }
    return {};
}

// The reference stays valid while other paths are added, because list nodes do not move. The
// pattern is not compared, so use the same one for all calls on a grid.
const Path& Grid::ListPath(Position start, Position end, std::span<const Offset> pattern) const {
    std::forward_list<FoundPath>& found = _foundPaths[Contains(start) ? start.X + start.Y * _dimX : _costs.size()];
    for (const FoundPath& path : found)
        if (path.End == end && path.Start == start) return path.Cells;
    // The grid stays as it is, so a search that failed would fail again.
    found.push_front({start, end, GetPath(start, end, pattern)});
    return found.front().Cells;
}

// Compares only length and last cell, so another route of equal length to the same end counts as
// unchanged. Two nulls are equal; a single null is a change.
bool Grid::IsPathChanged(const Path* path1, const Path* path2) {
    if (!path1 || !path2) return path1 != path2;
    if (path1->size() != path2->size()) return true;
    return !path1->empty() && path1->back() != path2->back();
}

}  // namespace SharedModel::PathFinding
