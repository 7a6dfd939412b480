#pragma once
#include "TenvoEngine/Lists/EnhancedScrollPanelController.h"
#include "TenvoEngine/Lists/SelectableCell.h"

namespace TenvoEngine {

template <class T>
class GenericDataDrivenCellController : public EnhancedScrollCellController<T>, public SelectableCell {
public:
    const T& CurData() const { return this->CellData(); }
    void UpdateUI() override { UpdateUi(CurData()); }
    void OnStart() override {
        if (this->adjustClickAction) ClickOnTap(*this);
    }

protected:
    virtual void UpdateUi(const T& item) = 0;
};

// A long list that holds its items itself and knows the selected row by its index.
class RowDataDrivenPanel : public EnhancedScrollPanel, public IScrollPanelDataSource {
public:
    float cellSize = 35;  // of every row, unless they are measured
    int CurSelectedIndex = -1;
    void ClearSelection();
    void JumpToLastDataIndex();

    ItemList GetData(ScrollPanel&) override { return _cellDatas; }
    void CellClicked(EnhancedScrollCell& cell) override;
    void OnWake() override { dataSource = this; }
    void OnStart() override;
    void OnEnable() override { SafeReloadData(); }
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    virtual void SelectionStateChanged(bool selected) {}
    virtual void TellSelected(const Item& item) = 0;
    float GetCellViewSize(int index) override;
    Engine::RowView* GetCellView(int index) override;
    void RowsMovedDown(int count) override;
    void ShowItems(ItemList items);
    ItemList _cellDatas = ItemList::Empty();
};

template <class T, class Panel = RowDataDrivenPanel>
class GenericDataDrivenController : public EnhancedScrollPanelController<T, Panel> {
public:
    Core::Event<const T&> OnCellSelectedEvent;
    std::span<const T> CellDatas() const { return this->_cellDatas.template As<T>(); }
    virtual void UpdateData(std::vector<T> items) { this->ShowItems(std::move(items)); }
    void LoadMoreDataReceived(const std::vector<T>& page) {
        EnhancedScrollPanelController<T, Panel>::LoadMoreDataReceived(this->_cellDatas, page);
    }

protected:
    void TellSelected(const Item& item) override { OnCellSelectedEvent(item.As<T>()); }
};

}  // namespace TenvoEngine
