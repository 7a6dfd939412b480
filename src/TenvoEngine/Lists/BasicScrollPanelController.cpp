/*
 * Fills a container with one cell object for each list position and uses these again on later
 * reloads. A reload hides the surplus, then for each item gets the cell from CellAt, prepares it,
 * connects its click and hands it the item. The counter _reloads links ForEach with ClearAllCells:
 * either one raises it, and a loop that finds another value than its own stops.
 */
#include "TenvoEngine/Lists/BasicScrollPanelController.h"

#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using Engine::Handle;

DESCRIBE(BasicScrollCellController, BaseScrollCellController)
END

DESCRIBE(BasicScrollPanel, ScrollPanel)
    MEMBERS(cellTemplate, contentContainer)
    ACTION(ClearAllCells)
END

static BaseScrollCellController& ControllerOf(const Engine::Object& cell) {
    auto* controller = cell.Get<BaseScrollCellController>();
    if (!controller) throw std::logic_error("The template of a cell lacks its controller.");
    return *controller;
}

// One that was destroyed behind the panel's back is replaced.
Engine::Object& BasicScrollPanel::CellAt(size_t position) {
    // Resizing adds empty handles and just the asked position gets an object, so loops over
    // allCells test a handle before they use it.
    if (position >= allCells.size()) allCells.resize(position + 1);
    if (!allCells[position]) allCells[position] = &cellTemplate->Instantiate(contentContainer.TryGet());
    return *allCells[position];
}

void BasicScrollPanel::ListenTo(BaseScrollCellController& cell) {
    // Assigning replaces the delegate from the last reload, so a cell used again reports a click
    // once. The handle makes a click do nothing when the panel is gone.
    cell.ClickedDelegate = [panel = Handle<BasicScrollPanel>(this)](BaseScrollCellController& clicked) {
        if (panel) panel->CellClicked(clicked);
    };
}

void BasicScrollPanel::ReloadCells(const ItemList& items) {
    // With 5 cells and 3 items, cells 3 and 4 are hidden but stay in allCells for a longer list.
    HideExtraCells(items.Count());
    ForEach(items, [&](int i) {
        Engine::Object& cell = CellAt(static_cast<size_t>(i));
        cell.SetActive(true);
        PrepareCell(cell, items[i]);
        BaseScrollCellController& controller = ControllerOf(cell);
        ListenTo(controller);
        controller.interactable = true;
        controller.UpdateCell(items[i], i);
    });
}

void BasicScrollPanel::ForEach(const ItemList& items, const std::function<void(int)>& show) {
    const int reload = ++_reloads;
    for (int i = 0; i < items.Count() && reload == _reloads && !IsDestroyed(); ++i) show(i);
}

Engine::Object& BasicScrollPanel::ShowItem(const Item& item, bool shouldRecycle) {
    // Without a hidden cell this stays one past the end, which makes CellAt append.
    size_t position = allCells.size();
    if (shouldRecycle)
        for (size_t i = 0; i < allCells.size(); ++i)
            if (allCells[i] && !allCells[i]->IsActiveSelf()) position = i;
    Engine::Object& cell = CellAt(position);
    BaseScrollCellController& controller = ControllerOf(cell);
    controller.UpdateCell(item, static_cast<int>(allCells.size()) - 1);
    cell.SetActive(true);
    ListenTo(controller);
    return cell;
}

void BasicScrollPanel::ClearAllCells() {
    DestroyChildSceneObjects(*contentContainer);
    allCells.clear();
    ++_reloads;
}

void BasicScrollPanel::HideExtraCells(int visibleCount) {
    for (size_t i = static_cast<size_t>(visibleCount); i < allCells.size(); ++i)
        if (allCells[i]) allCells[i]->SetActive(false);
}

}  // namespace TenvoEngine
