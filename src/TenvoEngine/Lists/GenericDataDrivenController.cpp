#include "TenvoEngine/Lists/GenericDataDrivenController.h"

namespace TenvoEngine {

using Engine::RowView;

DESCRIBE(RowDataDrivenPanel, EnhancedScrollPanel)
    MEMBERS(cellSize, CurSelectedIndex)
    ACTION(ClearSelection)
    ACTION(JumpToLastDataIndex)
END

void RowDataDrivenPanel::OnStart() {
    EnhancedScrollPanel::OnStart();
    SafeReloadData();
}

void RowDataDrivenPanel::ShowItems(ItemList items) {
    _cellDatas = std::move(items);
    SafeReloadData();
}

float RowDataDrivenPanel::GetCellViewSize(int index) {
    return dynamicHeight ? EnhancedScrollPanel::GetCellViewSize(index) : cellSize;
}

RowView* RowDataDrivenPanel::GetCellView(int index) {
    RowView* const view = EnhancedScrollPanel::GetCellView(index);
    if (auto* selectable = dynamic_cast<SelectableCell*>(view)) {
        selectable->SetIsSelected(index == CurSelectedIndex);
        ScrollWith(view->Object(), scrollList->Object().Get<Engine::ScrollView>());
        SelectionStateChanged(selectable->IsSelected());
    }
    return view;
}

// The selection stays with its item.
void RowDataDrivenPanel::RowsMovedDown(int count) {
    if (CurSelectedIndex >= 0) CurSelectedIndex = std::max(CurSelectedIndex + count, -1);
}

void RowDataDrivenPanel::CellClicked(EnhancedScrollCell& cell) {
    const auto mark = [&](bool selected) {
        if (auto* selectable = dynamic_cast<SelectableCell*>(scrollList->ViewInSight(CurSelectedIndex)))
            selectable->SetIsSelected(selected);
    };
    mark(false);
    CurSelectedIndex = cell.Index;
    mark(true);
    const ItemList items = ModelData();  // a listener may show others
    TellSelected(items[ItemIndexOf(CurSelectedIndex)]);
}

void RowDataDrivenPanel::ClearSelection() {
    RowView* const view = scrollList->ViewInSight(CurSelectedIndex);
    if (auto* selectable = dynamic_cast<SelectableCell*>(view)) {
        selectable->SetIsSelected(false);
        dynamic_cast<EnhancedScrollCell&>(*view).SetData(ModelData()[ItemIndexOf(CurSelectedIndex)]);
        SelectionStateChanged(selectable->IsSelected());
    }
    CurSelectedIndex = -1;
}

void RowDataDrivenPanel::JumpToLastDataIndex() {
    if (Initialized() && GetNumberOfCells() > 0) SnapToDataIndex(GetNumberOfCells() - 1);
}

}  // namespace TenvoEngine
