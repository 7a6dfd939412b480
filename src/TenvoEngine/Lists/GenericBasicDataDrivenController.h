#pragma once
#include "TenvoEngine/Lists/BasicScrollPanelController.h"
#include "TenvoEngine/Lists/SelectableCell.h"

namespace TenvoEngine {

class BasicDataDrivenCell : public BasicScrollCellController, public SelectableCell {
public:
    void OnStart() override { ClickOnTap(*this); }
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// UpdateUi draws what it is given: here the cell's item. UpdateUI, all over the game, looks at the records and shows
// how they are now.
template <class T>
class GenericBasicDataDrivenCellController : public BasicDataDrivenCell {
public:
    const T& Data() const { return CurData; }
    // An item of another type changes nothing.
    void UpdateCell(const Item& item, int index) override {
        if (!item.Is<T>()) return;
        CurData = item.As<T>();
        UpdateUi(CurData, index);
    }

protected:
    virtual void UpdateUi(const T& item, int index) = 0;
    T CurData{};
};

// A list that holds its items itself and knows the selected one by its position.
class BasicDataDrivenPanel : public BasicScrollPanel, public IScrollPanelDataSource {
public:
    Engine::Handle<Engine::ScrollView> targetScrollRect;  // or else that of its own object
    int CurSelectedIndex = -1;                            // what is written here shows with the next reload

    Engine::ScrollView* ScrollRect() const;
    void JumpToDataIndex(int index);  // puts the cell at the start of the view
    Engine::Object* GetCellAtDataIndex(int index) const;

    ItemList GetData(ScrollPanel&) override { return _cellDatas; }
    void CellClicked(BaseScrollCellController& cell) override;
    void OnWake() override { dataSource = this; }
    void OnStart() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    void PrepareCell(Engine::Object& cell, const Item& item) override;
    void ShowItems(ItemList items);
    ItemList _cellDatas = ItemList::Empty();

private:
    int PositionOf(const Engine::Object& cell) const;
    void Select(int position, bool selected);
};

template <class T, class Panel = BasicDataDrivenPanel>
class GenericBasicDataDrivenController : public BasicScrollPanelController<T, Panel> {
public:
    std::span<const T> CellDatas() const { return this->_cellDatas.template As<T>(); }
    virtual void UpdateData(std::vector<T> items) { this->ShowItems(std::move(items)); }
    void AddData(const T& item) { this->ShowItems(Join<T>(this->_cellDatas, std::span(&item, 1))); }
};

}  // namespace TenvoEngine
