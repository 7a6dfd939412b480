#pragma once
#include <forward_list>
#include <span>
#include <string>
#include <vector>

#include "Core/Enum.h"

// The way over a grid of cells with a cost for each: for the crew of a ship and for the lines of the research tree.
// Client and server must find the very same way, so the order of the open cells, single precision and the limit of
// attempts are part of the rules.
namespace SharedModel::PathFinding {

struct Position {
    int X = 0;  // column, from the left
    int Y = 0;  // row, from the top

    Position operator+(Position other) const { return {X + other.X, Y + other.Y}; }
    Position operator-(Position other) const { return {X - other.X, Y - other.Y}; }
    bool operator==(const Position&) const = default;
    std::string ToString() const { return "Position: (" + std::to_string(X) + ", " + std::to_string(Y) + ")"; }
};

using Path = std::vector<Position>;

// One move to a neighbour.
struct Offset {
    constexpr Offset(int x, int y) : X(x), Y(y), Cost(x && y ? 1.4142135f : 1.0f) {}
    int X, Y;
    float Cost;
};

// The moves that a search tries. Their order decides between ways of equal length.
namespace MovementPatterns {
inline constexpr Offset Full[] = {{-1, -1}, {0, -1}, {1, -1}, {-1, 0}, {1, 0}, {-1, 1}, {0, 1}, {1, 1}};
inline constexpr Offset BottomRightTopLeft[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};  // the crew's
}  // namespace MovementPatterns

class Grid {
public:
    static constexpr int NoLimit = 0x7FFFFFFF;

    Grid(int dimX, int dimY, float defaultCost = 1);

    int DimX() const { return _dimX; }
    int DimY() const { return _dimY; }
    bool Contains(Position cell) const { return cell.X >= 0 && cell.X < _dimX && cell.Y >= 0 && cell.Y < _dimY; }

    void SetCellCost(Position cell, float cost);
    // A way through blocked cells is found only where there is no other.
    void BlockCell(Position cell);
    void UnblockCell(Position cell) { SetCellCost(cell, _defaultCost); }
    // From the first call on, only allowed moves are possible.
    void AllowMove(Position from, Position to);
    void ForbidMove(Position from, Position to);

    // From start to end, both included; empty when there is no way or the attempts are used up.
    Path GetPath(Position start, Position end, std::span<const Offset> pattern = MovementPatterns::Full,
                 int attempts = NoLimit) const;
    // The same. What a search found, be it nothing, is kept, whatever the pattern.
    const Path& ListPath(Position start, Position end, std::span<const Offset> pattern) const;
    // Paths differ when one is missing, or their lengths or last cells differ.
    static bool IsPathChanged(const Path* path1, const Path* path2);

    // ---- Named, but read by nobody ----
    float GetCellCost(Position cell) const { return _costs[IndexOf(cell)]; }

private:
    int IndexOf(Position cell) const;
    bool IsAllowed(Position from, Offset move) const;

    int _dimX, _dimY;
    float _defaultCost;
    std::vector<float> _costs;
    std::vector<uint16_t> _allowedMoves;  // a bit for each neighbour; empty when all moves are allowed
    struct FoundPath {
        Position Start, End;
        Path Cells;
    };
    mutable std::vector<std::forward_list<FoundPath>> _foundPaths;  // by the start; at the end those from outside
};

float ManhattanDistance(Position a, Position b);

}  // namespace SharedModel::PathFinding
