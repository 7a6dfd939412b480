#include "TenvoEngine/Lists/GridScrollPanelController.h"

#include <algorithm>
#include <cmath>

#include "Core/Log.h"
#include "Engine/Canvas/Sides.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using Engine::Handle;

DESCRIBE(GridScrollCellController, BaseScrollCellController)
    MEMBER(ItemIdentifier)
END

DESCRIBE(GridScrollPanel, ScrollPanel)
    MEMBERS(defaultCellTemplate, scrollRect, gridLayoutGroup)
    ACTION(OnScrollViewportChanged)
END

// ---- The pool ----

SceneObjectPool::SceneObjectPool(Engine::Object& parent)
    : _parentObject(&parent), _poolRoot(&Engine::Object::Create("Idle cells", &parent)) {}

static const std::string& KindOf(const Engine::Template& cell) {
    const auto* controller = cell.Root().Get<GridScrollCellController>();
    if (!controller) throw std::logic_error("The template of a grid's cell lacks its controller.");
    return controller->ItemIdentifier;
}

GridScrollCellController& SceneObjectPool::GetNext(const Engine::Template& cell) {
    std::erase_if(_itemsList, [](const Handle<GridScrollCellController>& item) { return !item; });
    const auto found = std::ranges::find_if(
        _itemsList, [&kind = KindOf(cell)](const auto& item) { return item->ItemIdentifier == kind; });
    if (found == _itemsList.end()) return cell.Instantiate<GridScrollCellController>(_parentObject.TryGet());
    GridScrollCellController& item = **found;
    _itemsList.erase(found);
    item.Object().SetParent(_parentObject.TryGet());
    item.Object().SetActive(true);
    return item;
}

void SceneObjectPool::Return(GridScrollCellController& item) {
    item.Object().SetActive(false);
    item.Object().SetParent(_poolRoot.TryGet());
    _itemsList.push_back(&item);
}

void SceneObjectPool::Dispose() {
    if (_poolRoot) _poolRoot->Destroy();
    _itemsList.clear();
}

// ---- The panel ----

void GridScrollPanel::OnWake() {
    DestroyChildSceneObjects(gridLayoutGroup->Object());
    GridPaddingUpdated(gridLayoutGroup->Padding);
    gridLayoutGroup->FillsColumns = !IsVertical();
    const Handle<GridScrollPanel> panel = this;
    scrollRect->Changed.Add([panel](Engine::Vector2) {
        if (panel) panel->UpdateGrid();
    });
    // Cells and padding may follow the size of the view, and do so later than this panel hears of it.
    gridLayoutGroup->Changed.Add([panel] {
        if (panel) panel->OnScrollViewportChanged();
    });
}

void GridScrollPanel::OnDestroy() { ClearPool(true); }

bool GridScrollPanel::IsVertical() const {
    if (scrollRect->IsVertical && scrollRect->IsHorizontal)
        Core::LogError("GridScrollPanelController scrollRect must be vertical or horizontal, not both.");
    return scrollRect->IsVertical;
}

std::pair<float&, float&> GridScrollPanel::EndsOf(Engine::Padding& padding) const {
    if (IsVertical()) return {padding.Top, padding.Bottom};
    return {padding.Left, padding.Right};
}

void GridScrollPanel::GridPaddingUpdated(const Engine::Padding& padding) {
    Engine::Padding given = padding;
    const auto [before, after] = EndsOf(given);
    if (before != _shownPadding.Before) _ownPadding.Before = before;
    if (after != _shownPadding.After) _ownPadding.After = after;
}

// Another size of the view may also change how many cells a line has.
void GridScrollPanel::OnScrollViewportChanged() {
    GridPaddingUpdated(gridLayoutGroup->Padding);
    if (!CellPool) return;
    UpdateContentSize();
    UpdateGrid();
}

int GridScrollPanel::CountLines() const {
    const int inLine = NumberOfCellsInARow();
    return (_cellData.Count() + inLine - 1) / inLine;
}

float GridScrollPanel::LineStep() const {
    const int along = IsVertical() ? 1 : 0;
    return gridLayoutGroup->CellSize[along] + gridLayoutGroup->Spacing[along];
}

void GridScrollPanel::UpdateContentSize() {
    const int along = IsVertical() ? 1 : 0;
    Engine::Object& content = gridLayoutGroup->Object();
    Engine::Vector2 size = content.Placement().Size;
    size[along] = static_cast<float>(CountLines()) * LineStep() - gridLayoutGroup->Spacing[along] + _ownPadding.Before +
                  _ownPadding.After;
    content.SetSize(size);
}

void GridScrollPanel::JumpToDataIndex(int index) {
    const int along = IsVertical() ? 1 : 0;
    const float range = scrollRect->ContentSize()[along] - scrollRect->ViewSize()[along];
    const float way = static_cast<float>(std::max(index, 0) / NumberOfCellsInARow()) * LineStep();
    const float part = range > 0 ? std::min(way / range, 1.0f) : 0;
    scrollRect->StopMovement();
    const bool beginsAtRight = Engine::IsMirrored(gridLayoutGroup->Object());
    scrollRect->SetNormalizedPosition(IsVertical() ? Engine::Vector2(0, 1 - part)
                                                   : Engine::Vector2(beginsAtRight ? 1 - part : part, 1));
}

void GridScrollPanel::ReloadCells(const ItemList& items) {
    _cellData = items;
    if (!CellPool) CellPool = std::make_unique<SceneObjectPool>(gridLayoutGroup->Object());
    UpdateContentSize();
    // The cells stay where they are, also under a finger, and show the new items.
    for (const auto& [index, cell] : std::map(_activeCells))
        if (cell && _cellData.Contains(index)) GetCell(index);
    UpdateGrid();
}

GridScrollPanel::Lines GridScrollPanel::LinesNearView() const {
    const bool isVertical = IsVertical();
    const Engine::Vector2 view = scrollRect->ViewSize(), place = scrollRect->NormalizedPosition();
    const bool beginsAtRight = Engine::IsMirrored(gridLayoutGroup->Object());
    const float scrolled = std::clamp(isVertical ? 1 - place.y : beginsAtRight ? 1 - place.x : place.x, 0.0f, 1.0f);
    const int visible = static_cast<int>(std::ceil((isVertical ? view.y : view.x) / std::max(LineStep(), 1.0f)));
    const int buffer = GetRowBufferCount();

    Lines lines;
    lines.Total = CountLines();
    lines.Count = std::min(visible + buffer, lines.Total);
    const int firstInSight = static_cast<int>(std::floor(scrolled * static_cast<float>(lines.Total - visible)));
    lines.First = std::clamp(firstInSight - buffer / 2, 0, lines.Total - lines.Count);
    return lines;
}

void GridScrollPanel::UpdateGrid() {
    if (!CellPool) return;
    const Lines lines = LinesNearView();
    const int inLine = NumberOfCellsInARow();
    const int first = lines.First * inLine, end = std::min(first + lines.Count * inLine, _cellData.Count());

    // Those that are left behind come first, so that those ahead find them in the pool.
    std::erase_if(_activeCells, [&](const auto& entry) {
        const auto& [index, cell] = entry;
        if (!cell) Core::LogWarning("A cell of a grid was destroyed while it was in use.");
        else if (index < first || index >= end) CellPool->Return(*cell);
        else return false;
        return true;
    });
    // A cell may close the grid while it is filled, or give it other items, which are in place then.
    const ItemList items = _cellData;
    const auto isStillShown = [&] { return CellPool && _cellData == items; };
    for (int i = first; i < end && isStillShown(); ++i)
        if (!CellInUse(i)) GetCell(i);
    if (!isStillShown()) return;
    int place = 0;
    for (const auto& [index, cell] : _activeCells)
        if (cell) cell->Object().SetSiblingIndex(place++);
    PadCulledLines(lines);
}

void GridScrollPanel::PadCulledLines(const Lines& lines) {
    _shownPadding.Before = _ownPadding.Before + static_cast<float>(lines.First) * LineStep();
    _shownPadding.After = _ownPadding.After + static_cast<float>(lines.Total - lines.First - lines.Count) * LineStep();
    const auto [before, after] = EndsOf(gridLayoutGroup->Padding);
    if (before == _shownPadding.Before && after == _shownPadding.After) return;
    before = _shownPadding.Before, after = _shownPadding.After;
    gridLayoutGroup->Object().AskForLayout();  // without telling this panel
}

GridScrollCellController* GridScrollPanel::CellInUse(int index) const {
    const auto found = _activeCells.find(index);
    return found == _activeCells.end() ? nullptr : found->second.TryGet();
}

GridScrollCellController& GridScrollPanel::GetCell(int index) {
    const Engine::Template& kind = GetCellTemplate(index);
    GridScrollCellController* cell = CellInUse(index);
    if (cell && cell->ItemIdentifier != KindOf(kind)) CellPool->Return(*std::exchange(cell, nullptr));
    if (!cell) cell = &CellPool->GetNext(kind);
    _activeCells[index] = cell;
    cell->ClickedDelegate = [panel = Handle<GridScrollPanel>(this)](BaseScrollCellController& clicked) {
        if (panel) panel->CellClicked(clicked);
    };
    cell->UpdateCell(_cellData[index], index);
    return *cell;
}

void GridScrollPanel::ClearPool(bool clearPool) {
    if (!CellPool) return;
    for (const auto& [index, cell] : std::exchange(_activeCells, {}))
        if (cell) CellPool->Return(*cell);
    if (!clearPool) return;
    CellPool->Dispose();
    CellPool = nullptr;
}

}  // namespace TenvoEngine
