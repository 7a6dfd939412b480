#pragma once
#include "Engine/Object.h"

namespace Orvane2 {

class RoomEntity;
class ShipBaseEntity;

// One cell of a ship. Row 0 is at the top, column 0 at the left, or at the right where the grid is flipped.
struct ShipGridCell {
    static constexpr float GridWidth = 25, GridHalfWidth = GridWidth / 2;

    int Column = -1, Row = -1;
    bool IsActive = false;                           // the hull has a cell here
    Engine::Vector2 LocalPosition{0};                // below the ship
    Engine::Handle<Orvane2::RoomEntity> RoomEntity;  // that covers it
};

// The cells of a ship: where they lie and which rooms cover them.
class ShipGridEntity : public Engine::Component {
public:
    // Made anew for the ship's design and its rooms. A room that is dragged covers nothing.
    void InitialiseGrid(ShipBaseEntity& ship, bool flip = false);
    bool IsFliped() const { return _isFliped; }
    int Columns() const { return _columns; }
    int Rows() const { return _rows; }
    ShipGridCell* GetGridCell(int column, int row);  // null outside
    // The last one of its column or row where the place lies beyond.
    ShipGridCell& GetCellWithin(int column, int row);
    // The first one, column by column, whose middle is less than half a diagonal away from a point below the ship.
    ShipGridCell* GetNearestGridAtPoint(Engine::Vector3 point);
    COMPONENT

private:
    std::vector<ShipGridCell> _cells;  // row by row
    int _columns = 0, _rows = 0;
    bool _isFliped = false;
};

}  // namespace Orvane2
