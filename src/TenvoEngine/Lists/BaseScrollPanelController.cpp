#include "TenvoEngine/Lists/BaseScrollPanelController.h"

namespace TenvoEngine {

using Engine::Handle;

DESCRIBE_COMPONENT(FilterControllerBase, Engine::Component)
END

DESCRIBE(BaseScrollCellController, Engine::Component)
    MEMBER(interactable)
    ACTION(CellClicked)
END

DESCRIBE(ScrollPanel, Engine::Component)
    MEMBERS(emptyUi, filterController)
    ACTION(SafeReloadData)
END

// The reload binds the callback anew while it runs, hence the copy.
void FilterControllerBase::TellFiltersChanged() const {
    if (const auto changed = FiltersChangedDelegate) changed();
}

void BaseScrollCellController::CellClicked() {
    const SimpleClickedDelegate clicked = ClickedDelegate;
    if (interactable && clicked) clicked(*this);
}

bool ScrollPanel::SafeReloadData() {
    if (!_init || !dataSource || !dataSource->GetData(*this)) return false;
    ReloadData();
    if (emptyUi && dataSource) {
        const ItemList items = dataSource->GetData(*this);
        emptyUi->SetActive(items && items.Count() == 0);
    }
    return true;
}

void ScrollPanel::ReloadData() {
    const ItemList items = dataSource ? dataSource->GetData(*this) : ItemList();
    ReloadCells(ProcessFilters(items ? items : ItemList::Empty()));
}

ItemList ScrollPanel::ProcessFilters(const ItemList& items) {
    if (!filterController) return items;
    filterController->FiltersChangedDelegate = [panel = Handle<ScrollPanel>(this)] {
        if (panel) panel->ReloadData();
    };
    return filterController->RunFilter(items);
}

}  // namespace TenvoEngine
