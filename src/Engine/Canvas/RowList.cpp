#include "Engine/Canvas/RowList.h"

#include <algorithm>

#include "Engine/World.h"

namespace Engine {

DESCRIBE(RowView, Component)
END

DESCRIBE_COMPONENT(RowList, Component)
    MEMBERS(Spacing, Scrolled)
END

ScrollView& RowList::View() const {
    ScrollView* view = Object().Get<ScrollView>();
    if (!view || !view->Content) throw std::logic_error("A list of rows needs a scroll view with its content.");
    return *view;
}

// Where one looks is not known while all rows have room, nor before the view has its height.
static bool CanScroll(const ScrollView& view) {
    return view.ViewSize().y > 0 && view.ContentSize().y > view.ViewSize().y;
}

void RowList::OnWake() {
    View().Changed.Add([list = Handle<RowList>(this)](Vector2) {
        if (!list) return;
        list->ShowRows();
        if (list) list->Scrolled(list->ScrollPosition());
    });
}

void RowList::Reload(float part) {
    Clear();
    AddRows();
    SetScrollPosition(part * Range());
    _showsEnd = part == 1;
    ShowRows();
}

void RowList::Extend(int gone) {
    const float above = PositionOf(gone), position = ScrollPosition() - above;
    _ends.erase(_ends.begin(), _ends.begin() + gone);
    for (float& end : _ends) end -= above;
    for (const Handle<RowView>& row : std::exchange(_rows, {}))
        if (row && row->Index >= gone) Put(*row, row->Index - gone);
        else if (row) PutAway(*row);
    ++_reloads;
    AddRows();
    SetScrollPosition(position);
    ShowRows();
}

void RowList::AddRows() {
    const int count = Source ? Source->CountRows(*this) : 0;
    for (int i = static_cast<int>(_ends.size()); i < count; ++i)
        _ends.push_back(PositionOf(i) + Source->HeightOfRow(*this, i));
    Engine::Object& content = *View().Content;
    content.SetSize({content.Placement().Size.x, _ends.empty() ? 0 : _ends.back()});
}

void RowList::Clear() {
    for (const Handle<RowView>& row : std::exchange(_rows, {}))
        if (row) PutAway(*row);
    _ends.clear();
    ++_reloads;
}

void RowList::PutAway(RowView& row) {
    row.Object().SetActive(false);
    _idle.push_back(&row);
}

RowView& RowList::Take(const Template& row) {
    const auto fits = [&](const Handle<RowView>& other) { return other && other->_template == &row; };
    // The one that showed this row before, if it is there: a finger may lie on it.
    auto idle = std::ranges::find_if(
        _idle, [&](const Handle<RowView>& other) { return fits(other) && other->Index == _shown; });
    if (idle == _idle.end()) idle = std::ranges::find_if(_idle, fits);
    RowView* view = nullptr;
    if (idle == _idle.end()) {
        view = &row.Instantiate<RowView>(View().Content.TryGet());
        view->_template = &row;
    } else {
        view = idle->TryGet();
        _idle.erase(idle);
        view->Object().SetActive(true);
    }
    Placement place = view->Object().Placement();
    place.HasRectangle = true;
    place.AnchorMin = {0, 1}, place.AnchorMax = {1, 1}, place.Pivot = {0.5f, 1};
    place.Size.x = 0;
    view->Object().SetPlacement(place);
    return *view;
}

RowView* RowList::ViewInSight(int index) const {
    for (const Handle<RowView>& row : _rows)
        if (row && row->Index == index) return row.TryGet();
    return nullptr;
}

// Whoever looks at the end goes on doing so in a window of another size.
void RowList::OnRectangleChanged() {
    if (_showsEnd) SetScrollPosition(Range());
    ShowRows();
}

void RowList::ShowRows() {
    // Filling a view may scroll or reload the list: that shows in the next frame.
    if (_isShowing)
        return World::Post([list = Handle<RowList>(this)] {
            if (list) list->ShowRows();
        });
    if (CanScroll(View())) _showsEnd = IsAtEnd();  // a window that had room for all may become lower
    const float top = ScrollPosition(), bottom = top + View().ViewSize().y;
    const int count = static_cast<int>(_ends.size());
    const int first = static_cast<int>(std::ranges::upper_bound(_ends, top) - _ends.begin());
    int end = first;
    while (end < count && PositionOf(end) < bottom) ++end;

    const auto isInSight = [&](const Handle<RowView>& row) { return row && row->Index >= first && row->Index < end; };
    const auto outside = std::stable_partition(_rows.begin(), _rows.end(), isInSight);
    std::for_each(outside, _rows.end(), [&](const Handle<RowView>& row) {
        if (row) PutAway(*row);
    });
    _rows.erase(outside, _rows.end());

    _isShowing = true;
    for (int i = first; i < end && i < static_cast<int>(_ends.size()); ++i)
        if (!ViewInSight(i)) World::Guard("a row of " + Object().Path(), [&] { ShowRow(i); });
    _isShowing = false;
}

void RowList::ShowRow(int index) {
    const int reloads = _reloads;
    _shown = index;
    RowView* const view = Source ? Source->ViewOfRow(*this, index) : nullptr;
    if (!view) return;
    if (reloads != _reloads) return PutAway(*view);  // the list changed while the row was filled
    Put(*view, index);
}

void RowList::Put(RowView& row, int index) {
    const float from = PositionOf(index), to = _ends[static_cast<size_t>(index)];
    row.Index = index;
    row.Object().SetPosition({0, -from, 0});
    row.Object().SetSize({0, to - from});
    _rows.push_back(&row);
}

float RowList::Range() const { return std::max(View().ContentSize().y - View().ViewSize().y, 0.0f); }
float RowList::ScrolledPart() const { return Range() > 0 ? 1 - View().NormalizedPosition().y : _showsEnd; }
float RowList::ScrollPosition() const { return ScrolledPart() * Range(); }

void RowList::SetScrollPosition(float position) {
    View().StopMovement();
    const float range = Range();
    View().SetNormalizedPosition({0, range > 0 ? 1 - std::clamp(position, 0.0f, range) / range : 1});
}

float RowList::PositionOf(int index) const {
    return index <= 0 ? 0 : _ends.at(static_cast<size_t>(index - 1)) + Spacing;
}

void RowList::JumpTo(int index, const std::function<void()>& done) {
    SetScrollPosition(PositionOf(index));
    if (!CanScroll(View())) _showsEnd = index > 0 && index == std::ssize(_ends) - 1;
    if (done) done();
}

}  // namespace Engine
