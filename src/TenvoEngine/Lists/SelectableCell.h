#pragma once
#include "TenvoEngine/Lists/ScrollableObject.h"

namespace TenvoEngine {

// What the cells of all lists with a selection share.
class SelectableCell {
public:
    virtual ~SelectableCell() = default;
    bool IsSelected() const { return _selected; }
    void SetIsSelected(bool selected) {
        _selected = selected;
        EnableSelectionUi(selected);
    }

protected:
    virtual void EnableSelectionUi(bool selected) {}

    // Makes a tap on the cell its click; a drag scrolls the list.
    template <class Cell>
    static void ClickOnTap(Cell& cell) {
        auto* const scrollable = cell.Object().template Get<ScrollableObject>();
        if (!scrollable) return;
        scrollable->ClickAction.RemoveAll();
        scrollable->ClickAction.Add([cell = Engine::Handle<Cell>(&cell)] {
            if (cell) cell->CellClicked();
        });
    }

private:
    bool _selected = false;
};

// The cell's drags go to this view.
inline void ScrollWith(const Engine::Object& cell, Engine::Handle<Engine::ScrollView> view) {
    if (auto* scrollable = cell.Get<ScrollableObject>(); scrollable && view) scrollable->ScrollRect = view;
}

}  // namespace TenvoEngine
