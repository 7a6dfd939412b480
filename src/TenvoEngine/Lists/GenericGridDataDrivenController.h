#pragma once
#include "TenvoEngine/Lists/GridScrollPanelController.h"
#include "TenvoEngine/Lists/SelectableCell.h"

namespace TenvoEngine {

class GenericGridDataDrivenCellController : public GridScrollCellController, public SelectableCell {
public:
    int DataIndex() const { return _dataIndex; }
    void UpdateCell(const Item& item, int index) override;
    void OnStart() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

private:
    int _dataIndex = 0;
};

// A grid that holds its items itself and knows the selected one by its index.
class GridDataDrivenPanel : public GridScrollPanel, public IScrollPanelDataSource {
public:
    int CurSelectedIndex = -1;
    void SetCurSelectedIndex(int index) { CurSelectedIndex = index; }
    // A selected cell in use only loses its look; the next reload marks it again.
    void ClearSelection();
    void RefreshCurrentSelectionState();  // marks the selected cell and tells of it

    ItemList GetData(ScrollPanel&) override { return _cellDatas; }
    void CellClicked(BaseScrollCellController& cell) override;
    void OnWake() override;
    void OnStart() override;
    void OnEnable() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    virtual void SelectionStateChanged(bool selected) {}
    virtual void TellSelected(const Item& item) = 0;
    GridScrollCellController& GetCell(int index) override;
    void ReloadCells(const ItemList& items) override;
    void ShowItems(ItemList items);
    ItemList _cellDatas = ItemList::Empty();

private:
    GenericGridDataDrivenCellController* SelectedCell() const;  // or null
};

template <class T, class Panel = GridDataDrivenPanel>
class GenericGridDataDrivenController : public GridScrollPanelController<T, Panel> {
public:
    Core::Event<const T&> OnCellSelectedEvent;
    std::span<const T> CellDatas() const { return this->_cellDatas.template As<T>(); }
    virtual void UpdateData(std::vector<T> items) { this->ShowItems(std::move(items)); }

protected:
    void TellSelected(const Item& item) override { OnCellSelectedEvent(item.As<T>()); }
};

}  // namespace TenvoEngine
