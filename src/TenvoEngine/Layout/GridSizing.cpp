#include "TenvoEngine/Layout/GridSizing.h"

#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "Engine/Schedule.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using Engine::GridLayout, Engine::Vector2;

DESCRIBE(GridResizer, Engine::Component)
    MEMBERS(gridLayoutGroup, referenceRectTransform)
    ACTION(Refresh)
END

DESCRIBE_COMPONENT(GridCellResizer, GridResizer)
    MEMBERS(resizeGridCellWidth, resizeGridCellHeight, shouldClampWidth, shouldClampHeight, sizeClamp, padding)
END

DESCRIBE_COMPONENT(GridColResize, GridResizer)
END

DESCRIBE_COMPONENT(GridLayoutAligner, GridResizer)
    MEMBERS(maxColumnCount, paddingUpdated)
END

DESCRIBE_COMPONENT(GridFixedNumberCellResizer, GridResizer)
    MEMBERS(manualUpdate, originalSize, cellPaddingX, cellPaddingY, fixedCellInRow, fixedCellInColumn, keepNativeHeight,
            ignorePaddingX, ignorePaddingY)
END

DESCRIBE_COMPONENT(GridCellStretcher, GridResizer)
    MEMBERS(leastCell, leastColumns, mostColumns, keepsHeight)
END

DESCRIBE_COMPONENT(GridLayoutDynamicConstraints, Engine::Component)
    MEMBERS(minConstraint)
END

DESCRIBE_COMPONENT(GridColHeightExpand, Engine::Component)
    MEMBERS(RefContainer, RefCell)
END

void GridResizer::Refresh() {
    if (!gridLayoutGroup || !referenceRectTransform) return;
    Resize(*gridLayoutGroup, referenceRectTransform->Rectangle().Size());
    if (gridLayoutGroup) gridLayoutGroup->Refresh();
}

void GridCellResizer::OnStart() {
    if (referenceRectTransform) Engine::LayOut(*referenceRectTransform);
    Refresh();
}

void GridCellResizer::Resize(GridLayout& grid, Vector2 room) {
    Vector2 cell(resizeGridCellWidth ? room.x : grid.CellSize.x, resizeGridCellHeight ? room.y : grid.CellSize.y);
    cell -= 2.0f * padding;
    if (shouldClampWidth) cell.x = std::max(std::min(cell.x, sizeClamp.x), 0.0f);
    if (shouldClampHeight) cell.y = std::max(std::min(cell.y, sizeClamp.y), 0.0f);
    grid.CellSize = cell;
}

void GridColResize::Resize(GridLayout& grid, Vector2 room) {
    const int count = std::max({grid.Columns, grid.Rows, 1});
    grid.CellSize = {room.x / static_cast<float>(count), room.y};
}

void GridLayoutAligner::Resize(GridLayout& grid, Vector2 room) {
    const float width = grid.CellSize.x, spacing = grid.Spacing.x;
    const int fitting = Core::FloorToInt(room.x / (width + spacing));
    const auto columns = static_cast<float>(std::max(std::min(fitting, maxColumnCount), 1));
    const float side = (room.x - width * columns - spacing * (columns - 1)) / 2;
    grid.Padding.Left = grid.Padding.Right = std::max(std::trunc(side), 0.0f);
    paddingUpdated(grid.Padding);
}

void GridFixedNumberCellResizer::OnStart() {
    if (!manualUpdate) UpdateCellSize();
}
// The size may have changed while it was off, and is known after the next layout.
void GridFixedNumberCellResizer::OnEnable() {
    const auto refresh = [self = Engine::Handle<GridFixedNumberCellResizer>(this)] {
        if (self && self->IsEnabled()) self->OnRectangleChanged();
    };
    Engine::Schedule::CallLater(0, refresh, {.Owner = &Object()});
}
void GridFixedNumberCellResizer::OnRectangleChanged() {
    if (!manualUpdate) UpdateCellSize();
}

void GridFixedNumberCellResizer::Resize(GridLayout& grid, Vector2 room) {
    const Vector2 count(fixedCellInRow, fixedCellInColumn), spacing(cellPaddingX, cellPaddingY);
    const Vector2 between = spacing * (count - 1.0f);
    Vector2 cell = (room - between) / count;
    const float inShape = originalSize.y * cell.x / originalSize.x;
    if (keepNativeHeight) cell.y = std::min(originalSize.y, cell.y);
    else if (inShape > cell.y) cell.x = cell.y / originalSize.y * originalSize.x;
    else cell.y = inShape;
    grid.CellSize = cell;
    grid.Spacing = spacing;
    const Vector2 side = glm::trunc((room - cell * count - between) / 2.0f);
    if (!ignorePaddingX) grid.Padding.Left = grid.Padding.Right = side.x;
    if (!ignorePaddingY) grid.Padding.Top = grid.Padding.Bottom = side.y;
}

void GridCellStretcher::Resize(GridLayout& grid, Vector2 room) {
    const float spacing = grid.Spacing.x;
    int columns = std::max(Core::FloorToInt((room.x + spacing) / (leastCell.x + spacing)), leastColumns);
    if (mostColumns > 0) columns = std::min(columns, mostColumns);
    const float width = std::trunc((room.x + spacing) / static_cast<float>(columns) - spacing);
    grid.CellSize = {width, keepsHeight ? leastCell.y : leastCell.y * width / leastCell.x};
}

void GridLayoutDynamicConstraints::OnRectangleChanged() {
    auto* const grid = Object().Get<GridLayout>();
    if (!grid || (grid->Columns <= 0 && grid->Rows <= 0)) return;
    const Engine::Padding& padding = grid->Padding;
    const Vector2 room =
        Object().Rectangle().Size() - Vector2(padding.Left + padding.Right, padding.Top + padding.Bottom);
    const Vector2 fitting = room / (grid->CellSize + grid->Spacing);
    if (grid->Columns > 0) grid->Columns = std::max(minConstraint, Core::FloorToInt(fitting.x));
    else grid->Rows = std::max(minConstraint, Core::FloorToInt(fitting.y));
    grid->Refresh();
}

void GridColHeightExpand::OnRectangleChanged() {
    if (RefContainer && RefCell)
        SetRectangleSize(*RefContainer, {RefContainer->Rectangle().Width, RefCell->Rectangle().Height});
}

}  // namespace TenvoEngine
