/*
 * Turns a room's grid cell into points, either on the battle field or relative to the ship, and
 * keeps the lock flag. Positions are worked out from the ship and the layout at each call, so
 * nothing has to be refreshed when one of them changes. The centre builds on the top left corner,
 * and the plain X and Y getters fall back to a default point where there is none.
 */
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {
namespace {

constexpr double Cell = Constant::WIDTH_PIXELS;

// None for a room that stands on no ship.
const Ship* ShipOf(const Room& room) { return room.GamePlayer && room.RoomLayout ? room.GamePlayer->Ship() : nullptr; }

}  // namespace

std::optional<Point> RoomGeometry::TopLeftPoint() const {
    const Room& room = Self();
    const Ship* ship = ShipOf(room);
    if (!ship) return {};
    // Rows count downward while Y grows upward, so the row is subtracted: with the ship's corner
    // at Y 500, row 2 begins at 500 - 2 * 25 = 450.
    return Point(ship->TopLeftX() + room.RoomLayout->Column * Cell, ship->TopLeftY() - room.RoomLayout->Row * Cell);
}

std::optional<Point> RoomGeometry::TopLeftPointShipRelative() const {
    const Room& room = Self();
    const Ship* ship = ShipOf(room);
    if (!ship) return {};
    const int rows = OrBlank(ship->ShipDesign()).Rows;
    // Here Y is measured from the bottom of the ship's grid: with 10 rows, row 3 begins at (10 -
    // 3) * 25 = 175.
    return Point(room.RoomLayout->Column * Cell, (rows - room.RoomLayout->Row) * Cell);
}

std::optional<Point> RoomGeometry::CenterPoint() const {
    const RoomDesign* design = Self().RoomDesign();
    const std::optional<Point> topLeft = TopLeftPoint();
    if (!design || !topLeft) return {};
    return Point(topLeft->X + design->Columns * Cell * 0.5, topLeft->Y - design->Rows * Cell * 0.5);
}

double RoomGeometry::TopLeftX() const { return TopLeftPoint().value_or(Point()).X; }
double RoomGeometry::TopLeftY() const { return TopLeftPoint().value_or(Point()).Y; }
double RoomGeometry::CenterX() const { return CenterPoint().value_or(Point()).X; }
double RoomGeometry::CenterY() const { return CenterPoint().value_or(Point()).Y; }

bool RoomGeometry::IsOnboard(const ShipLayout& layout) const { return layout.RoomLayouts().Contains(Self().Id); }

void RoomGeometry::SetLocked(bool locked) { _locked = locked || Self().Id < 1; }

// ---- Named, but read by nobody ----

void RoomGeometry::UpdateOriginalRoomColumnRow() {
    const std::shared_ptr<RoomLayout>& layout = Self().RoomLayout;
    if (!layout) return;
    if (OriginalRoomColumn > 0) OriginalRoomColumn = layout->Column;
    if (OriginalRoomRow > 0) OriginalRoomRow = layout->Row;
}

}  // namespace SharedModel
