#include "SharedModel/Models/Ship/ShipPaths.h"

#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/PathFinding.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Lift.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

using PathFinding::Grid;
using PathFinding::Position;

// The middle of a cell in pixels, from the left edge and from the bottom one.
static constexpr double CellSize = Constant::WIDTH_PIXELS;
static double MiddleOfColumn(int column) { return column * CellSize + CellSize / 2; }
static double MiddleOfRow(int row, int rows) { return (rows - 1 - row) * CellSize + CellSize / 2; }

std::shared_ptr<Grid> ShipPaths::GenerateAStarMap() {
    const Ship& ship = Self();
    const ShipDesign& hull = OrBlank(ship.ShipDesign());
    auto grid = std::make_shared<Grid>(hull.Columns, hull.Rows);
    for (int y = 0; y < hull.Rows; ++y)
        for (int x = 0; x < hull.Columns; ++x) grid->BlockCell({x, y});
    LiftDictionary.clear();
    TeleportDictionary.clear();
    _floorColumns = hull.Columns;
    _floor.assign(static_cast<size_t>(hull.Columns) * hull.Rows, nullptr);

    // In a battle the layout loses the places whose room the ship does not own; at home such a room may be on its way.
    if (ship.GamePlayer && ship.ActiveLayout())
        ship.ActiveLayout()->RoomLayouts().EraseIf([&](const auto& place) { return !ship.GetRoom(place.second->Id); });
    for (const std::shared_ptr<Room>& room : ship.PlacedRooms()) {
        const RoomDesign& design = room->Design();
        if (design.RoomType == RoomType::Wall) continue;
        const int floor = room->RoomLayout->Row + design.Rows - 1;
        for (int x = room->RoomLayout->Column; x < room->RoomLayout->Column + design.Columns; ++x) {
            if (!grid->Contains({x, floor})) continue;
            grid->UnblockCell({x, floor});
            std::shared_ptr<Room>& owner = _floor[x + floor * _floorColumns];
            if (!owner) owner = room;
            if (design.RoomType == RoomType::Lift) LiftDictionary[x].emplace_back(x, floor, room->Id);
            if (design.RoomType == RoomType::Teleport && (design.Level == 1 || design.Level == 2))
                TeleportDictionary[design.Level].emplace_back(x, floor);
        }
    }
    for (auto& [column, cells] : LiftDictionary) std::ranges::stable_sort(cells, {}, &Point::Y);
    GenerateLiftsForShip();
    AllowMoves(*grid);
    ForgetWays();
    return grid;
}

const Grid* ShipPaths::WaysFor(bool isOwnCrew) const {
    std::shared_ptr<Grid>& ways = _ways[isOwnCrew];
    if (ways || !AStarMap) return ways.get();
    ways = AStarMap;
    for (const auto& [doorId, door] : Self().Doors) {
        const Room& left = *door->TopOrLeftRoom;
        const Position here{left.RoomLayout->Column + left.Design().Columns - 1,
                            left.RoomLayout->Row + left.Design().Rows - 1};
        const Position next{here.X + 1, here.Y};
        if (!door->IsShutFor(isOwnCrew) || GetRoom(next.X, next.Y) != door->BottomOrRightRoom) continue;
        if (ways == AStarMap) ways = std::make_shared<Grid>(*AStarMap);
        ways->ForbidMove(here, next), ways->ForbidMove(next, here);
    }
    return ways.get();
}

void ShipPaths::ForgetWays() { _ways[false] = _ways[true] = nullptr; }

// Sideways between any two floors side by side, up and down only within lifts.
void ShipPaths::AllowMoves(Grid& grid) const {
    grid.AllowMove({}, {});  // no move at all unless it is allowed here
    const auto link = [&](Position a, Position b) { grid.AllowMove(a, b), grid.AllowMove(b, a); };
    for (int x = 0; x < grid.DimX(); ++x) {
        for (int y = 0; y < grid.DimY(); ++y) {
            const Room *const room = GetRoom(x, y), *const below = GetRoom(x, y + 1);
            if (!room) continue;
            if (GetRoom(x + 1, y)) link({x, y}, {x + 1, y});
            if (below && room->RoomType() == RoomType::Lift && below->RoomType() == RoomType::Lift)
                link({x, y}, {x, y + 1});
        }
    }
}

void ShipPaths::GenerateLiftsForShip() {
    for (const auto& [column, cells] : LiftDictionary) {
        std::vector<Point> track;
        for (size_t i = 0; i < cells.size(); ++i) {
            track.push_back(cells[i]);
            if (i + 1 < cells.size() && cells[i + 1].Y == cells[i].Y + 1) continue;
            CreateLift(column, static_cast<int>(cells[i].Y), std::exchange(track, {}));
        }
    }
}

void ShipPaths::CreateLift(int column, int row, std::vector<Point> tracks) {
    auto lift = std::make_shared<Lift>();
    lift->XInGrid = column;
    lift->YInGrid = row;
    lift->XInPixels = MiddleOfColumn(column);
    lift->YInPixels = MiddleOfRow(row, OrBlank(Self().ShipDesign()).Rows);
    lift->LiftId = tracks.empty() ? 0 : std::ranges::min_element(tracks, {}, &Point::RoomId)->RoomId;
    lift->Tracks = std::move(tracks);
    Lifts.push_back(std::move(lift));
}

Room* ShipPaths::GetRoom(int column, int row) const {
    const size_t at = static_cast<size_t>(row) * _floorColumns + column;
    return column >= 0 && column < _floorColumns && row >= 0 && at < _floor.size() ? _floor[at].get() : nullptr;
}

bool ShipPaths::CharacterWalkWhenLiftArriveInNextFrame(const Lift* lift, const Character& character) {
    if (!lift) return false;
    const Ship* const ship = character.CurrentGridRoom->GamePlayer->Ship();
    const double distance = std::abs(MiddleOfRow(lift->YInGrid, OrBlank(ship->ShipDesign()).Rows) - lift->YInPixels);
    return lift->Speed >= Core::RoundAway(distance, 5);
}

// ---- Named, but read by nobody ----

Room* ShipPaths::GetRoomForWallDamageReduction(int column, int row) const {
    for (const std::shared_ptr<Room>& room : Each(Self().Rooms)) {
        if (!room->RoomLayout) continue;
        const int right = column - room->RoomLayout->Column, down = row - room->RoomLayout->Row;
        const RoomDesign& design = room->Design();
        if (right >= 0 && right < design.Columns && down >= 0 && down < design.Rows) return room.get();
    }
    return nullptr;
}

}  // namespace SharedModel
