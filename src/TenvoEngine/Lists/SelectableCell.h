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

    // Makes a tap on the cell its click, unless it is a control that is locked; a drag scrolls the list.
    template <class Cell>
    static void ClickOnTap(Cell& cell) {
        Engine::Signal<>& tapped = cell.Object().template GetOrAdd<ScrollableObject>().ClickAction;
        tapped.RemoveAll();
        tapped.Add([cell = Engine::Handle<Cell>(&cell)] {
            const auto* control = cell ? cell->Object().template Get<Engine::Control>() : nullptr;
            if (cell && (!control || control->IsInteractable())) cell->CellClicked();
        });
    }

private:
    bool _selected = false;
};

// The cell's drags go to this view.
inline void ScrollWith(Engine::Object& cell, Engine::Handle<Engine::ScrollView> view) {
    if (view) cell.GetOrAdd<ScrollableObject>().ScrollRect = view;
}

}  // namespace TenvoEngine
