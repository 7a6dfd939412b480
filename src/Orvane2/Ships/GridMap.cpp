#include "Orvane2/Ships/GridMap.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "Core/Log.h"
#include "Core/Strings.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {

using SharedModel::RoomType;

// ---- Cells ----

static size_t CountCells(const SharedModel::ShipDesign& design) {
    return static_cast<size_t>(std::max(design.Columns, 0)) * static_cast<size_t>(std::max(design.Rows, 0));
}

bool GridMap::IsWhole(const SharedModel::ShipDesign& design) {
    const std::string& mask = design.Mask.Value();
    return mask.size() >= CountCells(design) && std::ranges::all_of(mask, Core::IsDigit);
}

GridMap::GridMap(const SharedModel::ShipDesign& design)
    : _cells(CountCells(design)), _columns(std::max(design.Columns, 0)), _rows(std::max(design.Rows, 0)) {
    const std::string& mask = design.Mask.Value();
    const Engine::Vector2 size = Engine::Vector2(_columns, _rows) * ShipGridCell::GridWidth;
    for (int row = 0; row < _rows; ++row)
        for (int column = 0; column < _columns; ++column) {
            const size_t at = IndexOf(column, row);
            const char kinds = at < mask.size() ? mask[at] : '0';
            UpdateGrid(column, row,
                       {.ID = static_cast<int>(at) + 1,
                        .Column = column,
                        .Row = row,
                        .Kinds = Core::IsDigit(kinds) ? kinds - '0' : 0,
                        .LocalPosition = {ShipGridCell::GridWidth * static_cast<float>(column + 1) - size.x / 2,
                                          size.y / 2 - ShipGridCell::GridWidth * static_cast<float>(row + 1)},
                        .RoomEntity = {}});
        }
}

bool GridMap::Contains(int column, int row) const {
    return column >= 0 && row >= 0 && column <= ColumnUpperBound() && row <= RowUpperBound();
}

ShipGridCell& GridMap::GetFromGrid(int column, int row) {
    if (Contains(column, row)) return _cells[IndexOf(column, row)];
    Core::LogWarning(fmt::format(
        "Invalid grid position to get from grid. Row: {} Column: {} Grid row length: {} Grid column length: {}", row,
        column, _rows, _columns));
    static ShipGridCell none;
    return none = {};  // whatever the last one wrote there
}

void GridMap::UpdateGrid(int column, int row, const ShipGridCell& cell) {
    if (Contains(column, row)) _cells[IndexOf(column, row)] = cell;
    else
        Core::LogWarning(fmt::format(
            "Invalid grid position to update grid. Row: {} Column: {}. Grid row length: {} Grid column length: {}", row,
            column, _rows, _columns));
}

// ---- Ways ----

// The crew walk on the lowest row of a room.
void GridMap::Initialize(const ShipBaseEntity& ship) {
    _ground.assign(_cells.size(), {});
    for (const RoomEntity* const room : ship.RoomEntities()) {
        const SharedModel::RoomLayout* const place = room->RoomLayout();
        const SharedModel::RoomDesign& design = SharedModel::OrBlank(room->RoomDesign());
        if (!place || design.RoomType == RoomType::Wall) continue;
        const int floor = place->Row + design.Rows - 1;
        for (int column = place->Column; column < place->Column + design.Columns; ++column)
            if (Contains(column, floor)) _ground[IndexOf(column, floor)].IsFloor = true;
        if (design.RoomType == RoomType::Lift && Contains(place->Column, place->Row))
            _ground[IndexOf(place->Column, place->Row)].IsLift = true;
    }
}

GridMap::Ground GridMap::GroundOf(const ShipGridCell& cell) const {
    return _ground.empty() || !Contains(cell.Column, cell.Row) ? Ground() : _ground[IndexOf(cell.Column, cell.Row)];
}

int GridMap::DistanceBetweenGridPoints(const ShipGridCell& first, const ShipGridCell& second) {
    return std::abs(first.Column - second.Column) + std::abs(first.Row - second.Row);
}

bool GridMap::LinkAvailableFromPoint(const ShipGridCell& start, const ShipGridCell& des) const {
    const Ground from = GroundOf(start), to = GroundOf(des);
    return DistanceBetweenGridPoints(start, des) == 1 && from.IsFloor && to.IsFloor &&
           (start.Row == des.Row || (from.IsLift && to.IsLift));
}

namespace {
struct AStarPath {
    std::vector<ShipGridCell*> Path;
    int Left;  // at least so many steps
    int f() const { return static_cast<int>(Path.size()) + Left; }
};
}  // namespace

std::vector<ShipGridCell*> GridMap::FindPathFromStart(const ShipGridCell& start, const ShipGridCell& des) {
    if (!Contains(start.Column, start.Row)) return {};
    std::vector<AStarPath> open{{{&GetFromGrid(start.Column, start.Row)}, DistanceBetweenGridPoints(start, des)}};
    if (open.front().Left == 0) return open.front().Path;
    std::set<const ShipGridCell*> reached;  // no other way there is shorter
    while (!open.empty()) {
        const auto nearest = std::ranges::min_element(open, {}, &AStarPath::f);
        const AStarPath path = std::move(*nearest);
        open.erase(nearest);
        const ShipGridCell& last = *path.Path.back();
        if (!reached.insert(&last).second) continue;
        constexpr std::pair<int, int> steps[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
        for (const auto& [right, down] : steps) {
            if (!Contains(last.Column + right, last.Row + down)) continue;
            ShipGridCell& next = GetFromGrid(last.Column + right, last.Row + down);
            if (reached.contains(&next) || !LinkAvailableFromPoint(last, next)) continue;
            AStarPath longer{path.Path, DistanceBetweenGridPoints(next, des)};
            longer.Path.push_back(&next);
            if (longer.Left == 0) return longer.Path;
            open.push_back(std::move(longer));
        }
    }
    return {};
}

}  // namespace Orvane2
