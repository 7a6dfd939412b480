#pragma once
#include "SharedModel/Models/Point.h"

namespace SharedModel {

struct ShipLayout;

// Where a room stands, on the grid and on the battle field: 25 units for each cell, Y growing upward.
struct RoomGeometry {
    int OriginalRoomColumn = 0, OriginalRoomRow = 0;

    // None for a room without a battle side and ship.
    std::optional<Point> TopLeftPoint() const;
    std::optional<Point> TopLeftPointShipRelative() const;
    std::optional<Point> CenterPoint() const;
    double TopLeftX() const;
    double TopLeftY() const;
    double CenterX() const;
    double CenterY() const;

    bool IsOnboard(const ShipLayout& layout) const;
    bool Locked() const { return _locked; }
    void SetLocked(bool locked);  // a room without an id is always locked

    // ---- Named, but read by nobody ----
    void UpdateOriginalRoomColumnRow();

private:
    bool _locked = false;
    TOPIC_OF(Room)
};

}  // namespace SharedModel
