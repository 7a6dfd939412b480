#include "Orvane2/Ships/ShipGrid.h"

#include <glm/geometric.hpp>

#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(ShipGridEntity, Engine::Component)
END

void ShipGridEntity::InitialiseGrid(ShipBaseEntity& ship, bool flip) {
    const SharedModel::ShipDesign& design = SharedModel::OrBlank(ship.ShipModel()->ShipDesign());
    _isFliped = flip;
    _columns = design.Columns, _rows = design.Rows;
    _cells.assign(static_cast<size_t>(std::max(_columns * _rows, 0)), {});
    const std::string& mask = design.Mask.Value();
    for (int row = 0; row < _rows; ++row)
        for (int column = 0; column < _columns; ++column) {
            const size_t at = static_cast<size_t>(row * _columns + column);
            ShipGridCell& cell = _cells[at];
            cell.Column = column, cell.Row = row;
            cell.IsActive = at < mask.size() && mask[at] != '0';
            const float x = ShipGridCell::GridWidth * static_cast<float>(column + 1) - ship.Width() / 2;
            cell.LocalPosition = {flip ? -x : x,
                                  ship.Height() / 2 - ShipGridCell::GridWidth * static_cast<float>(row + 1)};
        }
    for (RoomEntity* room : ship.RoomEntities())
        if (!room->IgnoreCollisionChecking)
            for (ShipGridCell* cell : room->SurroundingGrids()) cell->RoomEntity = room;
}

ShipGridCell* ShipGridEntity::GetGridCell(int column, int row) {
    if (column < 0 || row < 0 || column >= _columns || row >= _rows) return nullptr;
    return &_cells[static_cast<size_t>(row * _columns + column)];
}

ShipGridCell& ShipGridEntity::GetCellWithin(int column, int row) {
    return *GetGridCell(std::min(column, _columns - 1), std::min(row, _rows - 1));
}

ShipGridCell* ShipGridEntity::GetNearestGridAtPoint(Engine::Vector3 point) {
    constexpr float HalfDiagonal = 17.67767f;
    for (int column = 0; column < _columns; ++column)
        for (int row = 0; row < _rows; ++row) {
            ShipGridCell& cell = *GetGridCell(column, row);
            if (cell.IsActive && glm::distance(point, Engine::Vector3(cell.LocalPosition, 0)) <= HalfDiagonal)
                return &cell;
        }
    return nullptr;
}

}  // namespace Orvane2
