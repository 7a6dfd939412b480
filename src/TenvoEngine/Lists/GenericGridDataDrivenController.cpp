#include "TenvoEngine/Lists/GenericGridDataDrivenController.h"

#include "Engine/Schedule.h"

namespace TenvoEngine {

using Engine::Handle;

DESCRIBE(GenericGridDataDrivenCellController, GridScrollCellController)
END

DESCRIBE(GridDataDrivenPanel, GridScrollPanel)
    MEMBER(CurSelectedIndex)
    ACTION(ClearSelection)
END

void GenericGridDataDrivenCellController::UpdateCell(const Item&, int index) {
    _dataIndex = index;
    Engine::Vector3 position = Object().Placement().Position;
    position.z = 0;
    Object().SetPosition(position);
}

void GenericGridDataDrivenCellController::OnStart() { ClickOnTap(*this); }

void GridDataDrivenPanel::OnWake() {
    GridScrollPanel::OnWake();
    dataSource = this;
}

void GridDataDrivenPanel::OnStart() {
    GridScrollPanel::OnStart();
    SafeReloadData();
}

// By then the layouts around a panel that just opened have found their sizes.
void GridDataDrivenPanel::OnEnable() {
    const auto reload = [panel = Handle<GridDataDrivenPanel>(this)] {
        if (panel && panel->IsActive()) panel->SafeReloadData();
    };
    Engine::Schedule::CallLater(0.2, reload, {.Owner = &Object()});
}

void GridDataDrivenPanel::ShowItems(ItemList items) {
    _cellDatas = std::move(items);
    SafeReloadData();
}

void GridDataDrivenPanel::ReloadCells(const ItemList& items) {
    GridScrollPanel::ReloadCells(items);
    RefreshCurrentSelectionState();
}

GridScrollCellController& GridDataDrivenPanel::GetCell(int index) {
    GridScrollCellController& cell = GridScrollPanel::GetCell(index);
    ScrollWith(cell.Object(), scrollRect);
    if (auto* selectable = dynamic_cast<SelectableCell*>(&cell)) {
        selectable->SetIsSelected(index == CurSelectedIndex);
        SelectionStateChanged(selectable->IsSelected());
    }
    return cell;
}

GenericGridDataDrivenCellController* GridDataDrivenPanel::SelectedCell() const {
    return dynamic_cast<GenericGridDataDrivenCellController*>(CellInUse(CurSelectedIndex));
}

void GridDataDrivenPanel::RefreshCurrentSelectionState() {
    GenericGridDataDrivenCellController* const cell = SelectedCell();
    if (!cell) return;
    cell->SetIsSelected(true);
    TellSelected(CellData()[CurSelectedIndex]);
}

void GridDataDrivenPanel::CellClicked(BaseScrollCellController& clicked) {
    if (auto* before = SelectedCell()) before->SetIsSelected(false);
    auto& cell = dynamic_cast<GenericGridDataDrivenCellController&>(clicked);
    CurSelectedIndex = cell.DataIndex();
    cell.SetIsSelected(true);
    const ItemList items = CellData();  // a listener may show others
    TellSelected(items[CurSelectedIndex]);
}

void GridDataDrivenPanel::ClearSelection() {
    GenericGridDataDrivenCellController* const cell = SelectedCell();
    if (!cell) {
        CurSelectedIndex = -1;
        return;
    }
    cell->SetIsSelected(false);
    cell->UpdateCell(CellData()[CurSelectedIndex], CurSelectedIndex);
    SelectionStateChanged(cell->IsSelected());
}

}  // namespace TenvoEngine
