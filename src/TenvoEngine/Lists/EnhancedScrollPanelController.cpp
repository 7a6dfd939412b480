/*
 * Shows a long or paged list through a row list that asks the panel for the number, height and
 * view of its rows. A reload stores the items, measures their heights if these vary, and lets the
 * row list fetch rows by index; ItemIndexOf turns a row index into an item index, because the
 * loading row may come first. Reaching the end that has this row raises loadMoreEvent, and
 * ShowPage shows the answer and permits the next request. With dynamicHeight, _cellSizes must
 * match _modelData item for item before the row list reloads.
 */
#include "TenvoEngine/Lists/EnhancedScrollPanelController.h"

#include "Core/Log.h"
#include "Engine/Canvas/Layout.h"

namespace TenvoEngine {

using Engine::Handle, Engine::RowView;

DESCRIBE(EnhancedScrollCell, RowView)
    MEMBER(adjustClickAction)
    ACTION(CellClicked)
END

DESCRIBE_COMPONENT(LoadMoreCellBase, RowView)
END

DESCRIBE(EnhancedScrollPanel, ScrollPanel)
    MEMBERS(scrollList, cellTemplate, dynamicHeight, loadMoreEnabled, loadMoreDirection, loadMoreCellHeight,
            loadMoreCellTemplate, loadMoreEvent, dataFetchCount)
END

void EnhancedScrollCell::CellClicked() {
    // The call runs on a copy: a handler that reloads the list may give this row a new delegate,
    // which would destroy the function while it runs.
    if (const auto clicked = ClickedDelegate) clicked(*this);
}

void EnhancedScrollPanel::OnStart() {
    ScrollPanel::OnStart();
    scrollList->Source = this;
    if (!loadMoreEnabled) return;
    scrollList->Scrolled.Add([panel = Handle<EnhancedScrollPanel>(this)](float) {
        if (panel) panel->ScrollerScrolled();
    });
}

// ---- Reloading ----

bool EnhancedScrollPanel::SafeReloadData() {
    // Another list has pages of its own.
    if (const ItemList source = dataSource ? dataSource->GetData(*this) : ItemList(); !(source == _pages)) {
        _pages = source;
        _hasMoreToLoad = true;
        _loadingNew = false;
    }
    if (!ScrollPanel::SafeReloadData()) return false;
    if (Object().IsActive()) {
        // A hold still running from an earlier reload would otherwise switch the view on again
        // before the new one's time is over.
        _holding.Stop();
        _holding = HoldStill();
    }
    return true;
}

// Nobody drags the list at the moment in which its rows change.
Engine::Routine EnhancedScrollPanel::HoldStill() {
    const Handle<Engine::ScrollView> view = scrollList->Object().Get<Engine::ScrollView>();
    view->SetEnabled(false);
    co_await Engine::Wait(0.1);
    if (view) view->SetEnabled(true);
}

// The routine ends with the panel's activity, and the list must move when it opens again.
void EnhancedScrollPanel::OnDisable() {
    if (_holding.IsRunning() && scrollList) scrollList->Object().Get<Engine::ScrollView>()->SetEnabled(true);
}

void EnhancedScrollPanel::ReloadData(float scrollPositionFactor) {
    // Carries the factor through the base class to ReloadCells, and goes back to 0 afterwards so
    // that a reload by another way begins at the start.
    _scrollPositionFactor = scrollPositionFactor;
    ScrollPanel::ReloadData();
    _scrollPositionFactor = 0;
}

void EnhancedScrollPanel::ReloadCells(const ItemList& items) {
    _modelData = items;
    _cellSizes.clear();
    MeasureRows();
    scrollList->Reload(_scrollPositionFactor);
}

void EnhancedScrollPanel::AppendRow(ItemList all, int gone) {
    _modelData = std::move(all);
    // The heights of the items that left are dropped, so that the rest line up with the new list
    // and MeasureRows has just its tail to do. With 10 heights, gone = 1 and again 10 items, 9
    // heights stay and item 9 is measured.
    if (dynamicHeight) _cellSizes.erase(_cellSizes.begin(), _cellSizes.begin() + gone);
    MeasureRows();
    RowsMovedDown(-gone);
    if (loadMoreEnabled) scrollList->Reload(scrollList->ScrolledPart());  // the row for loading has moved
    else scrollList->Extend(gone);
}

void EnhancedScrollPanel::ClearAllCells() {
    _modelData = {};
    _cellSizes.clear();
    scrollList->Clear();
}

// The list gives a row the height for which its layout asks.
static float HeightOf(const Engine::Object& row) {
    return row.Get<Engine::LayoutGroup>() ? Engine::RoomOf(row, Engine::Axis::Y).Preferred : row.Rectangle().Height;
}

// Texts break anew.
void EnhancedScrollPanel::OnRectangleChanged() {
    if (dynamicHeight && _modelData.Count() && Object().Rectangle().Width != _measuredWidth) MeasureAnew();
}

void EnhancedScrollPanel::Update() {
    // The flag is cleared before measuring, because MeasureRows sets it again if the list is still
    // hidden.
    if (std::exchange(_wasHidden, false)) MeasureAnew();
}

void EnhancedScrollPanel::MeasureAnew() {
    const float part = scrollList->ScrolledPart();
    _cellSizes.clear();
    MeasureRows();
    scrollList->Reload(part);
}

// One cell shows the items that have no height yet, one after the other. Where it is hidden, nothing is laid out: what
// it tells then holds only until the list is seen.
void EnhancedScrollPanel::MeasureRows() {
    if (!dynamicHeight || static_cast<int>(_cellSizes.size()) == _modelData.Count()) return;
    _measuredWidth = Object().Rectangle().Width;
    auto& cell = dynamic_cast<EnhancedScrollCell&>(scrollList->Take(*cellTemplate.operator->()));
    _wasHidden |= !cell.Object().IsActive();
    for (int i = static_cast<int>(_cellSizes.size()); i < _modelData.Count(); ++i) {
        cell.SetData(_modelData[i]);
        // The layout must run between filling the cell and reading its height, which could
        // otherwise still be that of the item before.
        Engine::LayOut(cell.Object());
        _cellSizes.push_back(HeightOf(cell.Object()));
    }
    scrollList->PutAway(cell);
}

// ---- Rows ----

int EnhancedScrollPanel::GetNumberOfCells() const {
    // 20 items with a loading row make 21 rows; an empty list has none, not even the one for
    // loading.
    return _modelData.Count() ? _modelData.Count() + loadMoreEnabled : 0;
}

bool EnhancedScrollPanel::IsLoadMoreIndex(int index) const {
    return loadMoreEnabled && index == (loadMoreDirection == LoadMoreDirection::Top ? 0 : _modelData.Count());
}

float EnhancedScrollPanel::GetCellViewSize(int index) {
    // This comes before the lookup, since the loading row has no entry in _cellSizes: ItemIndexOf
    // gives -1 for it at the top and the item count at the bottom.
    if (IsLoadMoreIndex(index)) return loadMoreCellHeight;
    return dynamicHeight ? _cellSizes.at(static_cast<size_t>(ItemIndexOf(index)))
                         : cellTemplate->Root().Placement().Size.y;
}

// Null when the template is not made for this kind of row.
template <class View>
View* EnhancedScrollPanel::TakeView(const Engine::TemplateLink& cell, int index, const std::string& name) {
    RowView& taken = scrollList->Take(*cell.operator->());
    taken.Index = index;
    taken.Object().Name = name;
    if (auto* view = dynamic_cast<View*>(&taken)) return view;
    Core::LogError(
        "Tried to use a cell in BaseScrollPanelController which does not inherit from "
        "EnhancedScrollCellController! This will cause runtime errors!");
    scrollList->PutAway(taken);
    return nullptr;
}

RowView* EnhancedScrollPanel::GetCellView(int index) {
    if (IsLoadMoreIndex(index)) {
        auto* const loading = TakeView<LoadMoreCellBase>(loadMoreCellTemplate, index, "Loading Cell");
        if (loading) loading->SetState(IsAtDataLimit() ? LoadMoreState::NoMoreToLoad : LoadMoreState::Loading);
        return loading;
    }
    auto* const row = TakeView<EnhancedScrollCell>(cellTemplate, index, "Cell " + std::to_string(index));
    if (!row) return nullptr;
    row->ClickedDelegate = [panel = Handle<EnhancedScrollPanel>(this)](EnhancedScrollCell& cell) {
        if (panel) panel->CellClicked(cell);
    };
    row->SetData(_modelData[ItemIndexOf(index)]);
    return row;
}

// ---- Further pages ----

bool EnhancedScrollPanel::IsAtDataLimit() const {
    // With dataFetchCount 20, a list of 13 items is at its limit without asking; one of 20 is not
    // until an empty page arrives.
    return !_hasMoreToLoad || (dataFetchCount >= 1 && _modelData.Count() < dataFetchCount);
}

void EnhancedScrollPanel::ScrollerScrolled() {
    if (_loadingNew || IsAtDataLimit() || !_modelData.Count()) return;
    if (loadMoreDirection == LoadMoreDirection::Top ? !scrollList->IsAtStart() : !scrollList->IsAtEnd()) return;
    // Set before the event, because a handler may answer at once: ShowPage then clears the flag,
    // and setting it afterwards would block later requests.
    _loadingNew = true;
    loadMoreEvent();
}

void EnhancedScrollPanel::ShowPage(const ItemList& page) {
    float position = scrollList->ScrollPosition();
    _hasMoreToLoad = page.Count() > 0;
    _loadingNew = true;  // the reload scrolls, but nobody reached an end
    // Without this, SafeReloadData would take the grown list for another one and reset the paging.
    if (dataSource) _pages = dataSource->GetData(*this);
    // Counts what the filter lets through, as rejected items get no rows.
    const int above = loadMoreDirection == LoadMoreDirection::Top ? ProcessFilters(page).Count() : 0;
    RowsMovedDown(above);
    ReloadData(0);
    if (above > 0) position = scrollList->PositionOf(above);
    scrollList->SetScrollPosition(position);
    // After an empty page the flag stays set, so ScrollerScrolled asks for nothing more.
    _loadingNew = !_hasMoreToLoad;
}

}  // namespace TenvoEngine
