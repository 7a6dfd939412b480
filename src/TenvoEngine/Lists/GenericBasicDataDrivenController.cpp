/*
 * Keeps the items in the panel itself, which is its own data source: ShowItems stores them and
 * reloads, and GetData hands them out. The selection is a position in allCells; PrepareCell
 * applies it during a reload, and a click moves it. JumpToDataIndex turns a cell's place in the
 * content into the normalized position of the scroll view.
 */
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"

#include <algorithm>

#include "Engine/Canvas/Layout.h"

namespace TenvoEngine {

using Engine::ScrollView, Engine::Vector2, Engine::Vector3;

DESCRIBE(BasicDataDrivenCell, BasicScrollCellController)
END

DESCRIBE(BasicDataDrivenPanel, BasicScrollPanel)
    MEMBERS(targetScrollRect, CurSelectedIndex)
    ACTION(JumpToDataIndex)
END

void BasicDataDrivenPanel::OnStart() {
    BasicScrollPanel::OnStart();
    SafeReloadData();
}

void BasicDataDrivenPanel::ShowItems(ItemList items) {
    _cellDatas = std::move(items);
    SafeReloadData();
}

ScrollView* BasicDataDrivenPanel::ScrollRect() const {
    return targetScrollRect ? targetScrollRect.TryGet() : Object().Get<ScrollView>();
}

Engine::Object* BasicDataDrivenPanel::GetCellAtDataIndex(int index) const {
    return index >= 0 && index < static_cast<int>(allCells.size()) ? allCells[static_cast<size_t>(index)].TryGet()
                                                                   : nullptr;
}

int BasicDataDrivenPanel::PositionOf(const Engine::Object& cell) const {
    // Cells are told apart by identity; -1 means that the panel does not hold this one, and Select
    // ignores it.
    const auto found = std::ranges::find_if(allCells, [&](const auto& other) { return other == &cell; });
    return found == allCells.end() ? -1 : static_cast<int>(found - allCells.begin());
}

void BasicDataDrivenPanel::Select(int position, bool selected) {
    const Engine::Object* cell = GetCellAtDataIndex(position);
    if (auto* selectable = cell ? cell->Get<SelectableCell>() : nullptr) selectable->SetIsSelected(selected);
}

void BasicDataDrivenPanel::PrepareCell(Engine::Object& cell, const Item&) {
    // The view around them may hold more than these cells.
    ScrollWith(cell, targetScrollRect ? targetScrollRect : cell.GetInParents<ScrollView>());
    const int position = PositionOf(cell);
    Select(position, position == CurSelectedIndex);
}

void BasicDataDrivenPanel::CellClicked(BaseScrollCellController& cell) {
    // The old cell is released first, while CurSelectedIndex still names it; at -1 this does
    // nothing.
    Select(CurSelectedIndex, false);
    CurSelectedIndex = PositionOf(cell.Object());
    Select(CurSelectedIndex, true);
}

void BasicDataDrivenPanel::JumpToDataIndex(int index) {
    ScrollView* const view = ScrollRect();
    const Engine::Object* const cell = GetCellAtDataIndex(index);
    if (!_cellDatas.Contains(index) || !cell || !view || !view->Content) return;
    Engine::LayOut(*view->Content);  // the cells may be new
    const Engine::Rectangle &content = view->Content->Rectangle(), &own = cell->Rectangle();
    const Vector2 corner(view->Content->ToLocal(cell->ToWorld({own.X, own.Max().y, 0})));
    const Vector2 fromStart(corner.x - content.X, content.Max().y - corner.y);
    const Vector2 range = view->ContentSize() - view->ViewSize();
    // For content 1000 high in a view of 400 the range is 600: a cell 150 below the top gives
    // 0.25, and one at 900 is clamped to 1. Where everything fits, the result is 0 instead of a
    // division by zero.
    const auto part = [&](int axis) {
        return range[axis] > 0 ? std::clamp(fromStart[axis] / range[axis], 0.0f, 1.0f) : 0;
    };
    view->StopMovement();
    Vector2 place = view->NormalizedPosition();
    // The vertical position runs from 1 at the top to 0 at the bottom, so a part of 0.25 becomes
    // 0.75.
    if (view->IsVertical) place.y = 1 - part(1);
    if (view->IsHorizontal) place.x = part(0);
    view->SetNormalizedPosition(place);
}

}  // namespace TenvoEngine
