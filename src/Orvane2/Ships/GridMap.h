#pragma once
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

// The cells of one hull, and the ways over the floors of its ship.
class GridMap {
public:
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
    // Whether one step leads from a cell to another: along a floor, or up and down within a shaft.
    bool LinkAvailableFromPoint(const ShipGridCell& start, const ShipGridCell& des) const;
    // A shortest way from the first to the last cell, both included; empty where there is none.
    std::vector<ShipGridCell*> FindPathFromStart(const ShipGridCell& start, const ShipGridCell& des);
    static int DistanceBetweenGridPoints(const ShipGridCell& first, const ShipGridCell& second);

private:
    struct Ground {
        bool IsFloor = false, IsLift = false;
    };
    size_t IndexOf(int column, int row) const { return static_cast<size_t>(row * _columns + column); }
    Ground GroundOf(const ShipGridCell& cell) const;

    std::vector<ShipGridCell> _cells;
    std::vector<Ground> _ground;  // of each cell, once it is known
    int _columns = 0, _rows = 0;
};

}  // namespace Orvane2
