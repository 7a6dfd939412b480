#pragma once
#include <set>
#include <span>
#include <vector>

#include "Engine/Object.h"

namespace SharedModel {
struct ShipDesign;
}

namespace Orvane2 {

class RoomEntity;
class ShipBaseEntity;

// One cell of a ship. Row 0 is at the top, column 0 at the left.
struct ShipGridCell {
    static constexpr float GridWidth = 25, GridHalfWidth = GridWidth / 2;

    int ID = 0;  // counts from 1, row by row
    int Column = -1, Row = -1;
    int Kinds = 0;                                   // bits of SharedModel::GridType
    Engine::Vector2 LocalPosition{0};                // below the ship
    Engine::Handle<Orvane2::RoomEntity> RoomEntity;  // that covers it

    bool IsActive() const { return Kinds; }  // the hull has a cell here
};

// A way over the floors of a ship, and at least so many steps that are left from its end.
struct AStarPath {
    std::vector<ShipGridCell*> path;
    int h = 0;
    int f() const { return static_cast<int>(path.size()) + h; }

    // ---- Named, but read by nobody ----
    bool ContainsGridPoint(const ShipGridCell& cell) const;
    void AddGridPoint(ShipGridCell& cell) { path.push_back(&cell); }
};

// The cells of one hull, and the ways over the floors of its ship.
class GridMap {
public:
    bool IsFlipped = false;  // seen from the other side, as the enemy in a battle

    GridMap() = default;
    explicit GridMap(const SharedModel::ShipDesign& design);  // cells that its mask does not tell are closed
    static bool IsWhole(const SharedModel::ShipDesign& design);

    int ColumnLength() const { return _columns; }
    int RowLength() const { return _rows; }
    int ColumnUpperBound() const { return _columns - 1; }
    int RowUpperBound() const { return _rows - 1; }
    bool Contains(int column, int row) const;
    std::span<ShipGridCell> Cells() { return _cells; }  // row by row
    // Outside, the log tells of it: what is read there is a cell of no ship, and nothing is stored.
    ShipGridCell& GetFromGrid(int column, int row);
    void UpdateGrid(int column, int row, const ShipGridCell& cell);

    // ---- Ways ----
    // Learns where the ship has floors and lifts now.
    void Initialize(const ShipBaseEntity& ship);
    bool GetX(int x, int y) const;  // whether there is floor
    // Lays or takes floor, in the nearest cell of the hull. The links follow when they are built anew.
    void SetX(int x, int y, bool isFloor);
    bool PointBelongsToLift(const ShipGridCell& cell) const;  // to the top of one
    // One step leads from a cell to another along a floor, or up and down within a shaft.
    void BuildNodeLinkDictionary();
    void SetLinkFromGrid(const ShipGridCell& start, const ShipGridCell& des, bool status);  // one way

    // ---- Named, but read by nobody ----
    bool LinkAvailableFromPoint(const ShipGridCell& start, const ShipGridCell& des) const;
    // A shortest way from the first to the last cell, both included; empty where there is none.
    std::vector<ShipGridCell*> FindPathFromStart(const ShipGridCell& start, const ShipGridCell& des);
    // False when no step leads there, or the path has been there.
    bool AddNextPointFromPath(const ShipGridCell& start, ShipGridCell& nextPoint, AStarPath& thisPath) const;
    // Those that are nearest to a cell after so many steps.
    static std::vector<AStarPath> CompareStep(size_t step, std::vector<AStarPath> paths, const ShipGridCell& des);
    static int DistanceBetweenGridPoints(const ShipGridCell& first, const ShipGridCell& second);

private:
    size_t IndexOf(int column, int row) const { return static_cast<size_t>(row * _columns + column); }

    std::vector<ShipGridCell> _cells;
    int _columns = 0, _rows = 0;
    std::vector<bool> _mapData;                         // of each cell whether it is floor, once that is known
    std::set<int> _lifts;                               // the cells at their tops
    std::set<std::pair<int, int>> _nodeLinkDictionary;  // from one cell to another
};

}  // namespace Orvane2
