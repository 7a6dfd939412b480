#pragma once
#include "Engine/Canvas/RowList.h"
#include "Engine/Routine.h"
#include "TenvoEngine/Lists/BaseScrollPanelController.h"

namespace TenvoEngine {

// A row of a long list, on the root of its template.
class EnhancedScrollCell : public Engine::RowView {
public:
    std::function<void(EnhancedScrollCell&)> ClickedDelegate;  // set by the panel
    bool adjustClickAction = true;  // a tap is the click of a cell with a selection, unless its template says otherwise
    virtual void CellClicked();
    virtual void SetData(const Item& item) = 0;
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

template <class T>
class EnhancedScrollCellController : public EnhancedScrollCell {
public:
    const T& CellData() const { return _cellData; }
    void SetData(const Item& item) override {
        _cellData = item.As<T>();
        UpdateUI();
    }
    virtual void UpdateUI() {}

private:
    T _cellData{};
};

ENUM(LoadMoreState, None = 0, Loading = 1, NoMoreToLoad = 2)

// The row that stands for what is not loaded yet.
class LoadMoreCellBase : public Engine::RowView {
public:
    virtual void SetState(LoadMoreState state) {}
    COMPONENT
};

ENUM(LoadMoreDirection, Bottom = 0, Top = 1)

// A vertical list of any length, also with rows of different heights. Only the rows in sight have cells. A further row
// can ask for the next page when the player reaches it.
class EnhancedScrollPanel : public ScrollPanel, public Engine::IRowSource {
public:
    Engine::Handle<Engine::RowList> scrollList;
    Engine::TemplateLink cellTemplate;
    bool dynamicHeight = false;  // each row is as high as its content; or else all are as high as the template
    bool loadMoreEnabled = false;
    TenvoEngine::LoadMoreDirection loadMoreDirection = LoadMoreDirection::Bottom;
    float loadMoreCellHeight = 50;
    Engine::TemplateLink loadMoreCellTemplate;
    Engine::Signal<> loadMoreEvent;  // answer it with LoadMoreDataReceived
    int dataFetchCount = -1;         // a list shorter than this has no further pages; below 1 tells nothing

    bool SafeReloadData() override;
    void ReloadData() override { ReloadData(0); }
    void ReloadData(float scrollPositionFactor);  // keeps that part of the way: 0 is the start, 1 the end
    void ClearAllCells();
    void SnapToDataIndex(int index, const std::function<void()>& done = {}) { scrollList->JumpTo(index, done); }
    bool IsLoadMoreIndex(int index) const;
    bool IsAtDataLimit() const;
    virtual void CellClicked(EnhancedScrollCell& cell) {}

    void OnStart() override;
    void OnDisable() override;
    void OnRectangleChanged() override;
    void Update() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    // Indices count rows, the one for loading included.
    virtual int GetNumberOfCells() const;
    virtual float GetCellViewSize(int index);
    virtual Engine::RowView* GetCellView(int index);  // or null

    const ItemList& ModelData() const { return _modelData; }  // as shown, so without what the filter rejected
    int ItemIndexOf(int index) const {
        return index - (loadMoreEnabled && loadMoreDirection == LoadMoreDirection::Top);
    }
    void ReloadCells(const ItemList& items) override;
    void AppendRow(ItemList all, int gone = 0);  // so many have left the start
    void ShowPage(const ItemList& page);
    virtual void RowsMovedDown(int count) {}  // since others come above them, or up where it is negative

private:
    int CountRows(Engine::RowList&) final { return GetNumberOfCells(); }
    float HeightOfRow(Engine::RowList&, int index) final { return GetCellViewSize(index); }
    Engine::RowView* ViewOfRow(Engine::RowList&, int index) final { return GetCellView(index); }
    template <class View>
    View* TakeView(const Engine::TemplateLink& cell, int index, const std::string& name);
    void MeasureRows();
    void MeasureAnew();
    void ScrollerScrolled();
    Engine::Routine HoldStill();

    ItemList _modelData;
    std::vector<float> _cellSizes;  // of the items; measured ones only
    float _measuredWidth = 0;       // for which they hold
    bool _wasHidden = false;        // when some of them were measured
    ItemList _pages;                // the source's list to which pages are added
    bool _loadingNew = false, _hasMoreToLoad = true;
    float _scrollPositionFactor = 0;
    Engine::Routine _holding;
};

template <class T, class Panel = EnhancedScrollPanel>
class EnhancedScrollPanelController : public BaseScrollPanelController<T, Panel> {
public:
    // Shows one more row without asking the source.
    void AddCell(const T& item, bool checkFilters) {
        if (checkFilters && !this->CheckFilter(item)) return;
        this->AppendRow(Join<T>(this->ModelData(), std::span(&item, 1)));
    }
    // Adds a page to the screen's list, which is the one that the source gives, and shows it. An empty page is the
    // last.
    void LoadMoreDataReceived(ItemList& screenList, const std::vector<T>& page) {
        const bool isTop = this->loadMoreDirection == LoadMoreDirection::Top;
        if (!page.empty())
            screenList = isTop ? Join<T>(page, screenList.As<T>()) : Join<T>(screenList, std::span(page));
        this->ShowPage(page);
    }
};

}  // namespace TenvoEngine
