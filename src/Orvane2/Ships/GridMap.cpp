#include "Orvane2/Ships/GridMap.h"

#include <fmt/format.h>

#include <algorithm>
#include <set>

#include "Core/Log.h"
#include "Core/Strings.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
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
        "Invalid grid position to get from grid. Row: {} Column: {} Grid row length: {}Grid column length: {}", row,
        column, _rows, _columns));
    static ShipGridCell none;
    return none = {};  // whatever the last one wrote there
}

void GridMap::UpdateGrid(int column, int row, const ShipGridCell& cell) {
    if (Contains(column, row)) _cells[IndexOf(column, row)] = cell;
    else
        Core::LogWarning(fmt::format(
            "Invalid grid position to update grid. Row: {} Column: {}. Grid row length: {}Grid column length: {}", row,
            column, _rows, _columns));
}

// ---- Ways ----

// The crew walk on the lowest row of a room.
void GridMap::Initialize(const ShipBaseEntity& ship) {
    _mapData.assign(_cells.size(), false);
    _lifts.clear();
    for (const RoomEntity* const room : ship.RoomEntities()) {
        const SharedModel::RoomLayout* const place = room->RoomLayout();
        const SharedModel::RoomDesign& design = SharedModel::OrBlank(room->RoomDesign());
        if (!place || design.RoomType == RoomType::Wall) continue;
        const int floor = place->Row + design.Rows - 1;
        for (int column = place->Column; column < place->Column + design.Columns; ++column)
            if (Contains(column, floor)) SetX(column, floor, true);
        if (design.RoomType == RoomType::Lift && Contains(place->Column, place->Row))
            _lifts.insert(GetFromGrid(place->Column, place->Row).ID);
    }
    BuildNodeLinkDictionary();
}

bool GridMap::GetX(int x, int y) const { return !_mapData.empty() && Contains(x, y) && _mapData[IndexOf(x, y)]; }

void GridMap::SetX(int x, int y, bool isFloor) {
    if (!_mapData.empty())
        _mapData[IndexOf(std::clamp(x, 0, ColumnUpperBound()), std::clamp(y, 0, RowUpperBound()))] = isFloor;
}

bool GridMap::PointBelongsToLift(const ShipGridCell& cell) const { return _lifts.contains(cell.ID); }

constexpr std::pair<int, int> Steps[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};  // to the right and down

void GridMap::BuildNodeLinkDictionary() {
    _nodeLinkDictionary.clear();
    for (const ShipGridCell& cell : _cells)
        for (const auto& [right, down] : Steps) {
            if (!GetX(cell.Column, cell.Row) || !GetX(cell.Column + right, cell.Row + down)) continue;
            const ShipGridCell& next = GetFromGrid(cell.Column + right, cell.Row + down);
            if (down == 0 || (PointBelongsToLift(cell) && PointBelongsToLift(next))) SetLinkFromGrid(cell, next, true);
        }
}

void GridMap::SetLinkFromGrid(const ShipGridCell& start, const ShipGridCell& des, bool status) {
    if (status) _nodeLinkDictionary.emplace(start.ID, des.ID);
    else _nodeLinkDictionary.erase({start.ID, des.ID});
}

// ---- Named, but read by nobody ----

bool GridMap::LinkAvailableFromPoint(const ShipGridCell& start, const ShipGridCell& des) const {
    return _nodeLinkDictionary.contains({start.ID, des.ID});
}

int GridMap::DistanceBetweenGridPoints(const ShipGridCell& first, const ShipGridCell& second) {
    return std::abs(first.Column - second.Column) + std::abs(first.Row - second.Row);
}

bool AStarPath::ContainsGridPoint(const ShipGridCell& cell) const {
    return std::ranges::find(path, &cell) != path.end();
}

bool GridMap::AddNextPointFromPath(const ShipGridCell& start, ShipGridCell& nextPoint, AStarPath& thisPath) const {
    if (!LinkAvailableFromPoint(start, nextPoint) || thisPath.ContainsGridPoint(nextPoint)) return false;
    thisPath.AddGridPoint(nextPoint);
    return true;
}

std::vector<AStarPath> GridMap::CompareStep(size_t step, std::vector<AStarPath> paths, const ShipGridCell& des) {
    std::erase_if(paths, [step](const AStarPath& path) { return path.path.size() <= step; });
    const auto left = [&](const AStarPath& path) { return DistanceBetweenGridPoints(*path.path[step], des); };
    if (paths.empty()) return paths;
    const int least = left(*std::ranges::min_element(paths, {}, left));
    std::erase_if(paths, [&](const AStarPath& path) { return left(path) > least; });
    return paths;
}

std::vector<ShipGridCell*> GridMap::FindPathFromStart(const ShipGridCell& start, const ShipGridCell& des) {
    if (!Contains(start.Column, start.Row)) return {};
    std::vector<AStarPath> open{{{&GetFromGrid(start.Column, start.Row)}, DistanceBetweenGridPoints(start, des)}};
    if (open.front().h == 0) return open.front().path;
    std::set<const ShipGridCell*> reached;  // no other way there is shorter
    while (!open.empty()) {
        const auto nearest = std::ranges::min_element(open, {}, &AStarPath::f);
        const AStarPath path = std::move(*nearest);
        open.erase(nearest);
        const ShipGridCell& last = *path.path.back();
        if (!reached.insert(&last).second) continue;
        for (const auto& [right, down] : Steps) {
            if (!Contains(last.Column + right, last.Row + down)) continue;
            ShipGridCell& next = GetFromGrid(last.Column + right, last.Row + down);
            AStarPath longer = path;
            if (reached.contains(&next) || !AddNextPointFromPath(last, next, longer)) continue;
            longer.h = DistanceBetweenGridPoints(next, des);
            if (longer.h == 0) return longer.path;
            open.push_back(std::move(longer));
        }
    }
    return {};
}

}  // namespace Orvane2
