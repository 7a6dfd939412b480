#pragma once
#include <map>

#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Template.h"
#include "TenvoEngine/Lists/BaseScrollPanelController.h"

namespace TenvoEngine {

class GridScrollCellController : public BaseScrollCellController {
public:
    std::string ItemIdentifier = "DefaultGridCell";  // cells of one kind are used for one another
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// Cells that are made once and then used again, by kind. Those in use stand below the parent, idle ones below an object
// of their own that takes no room in a layout.
class SceneObjectPool {
public:
    explicit SceneObjectPool(Engine::Object& parent);
    int Count() const { return static_cast<int>(_itemsList.size()); }  // of idle ones
    GridScrollCellController& GetNext(const Engine::Template& cell);
    void Return(GridScrollCellController& item);
    void Dispose();  // of the idle ones

private:
    Engine::Handle<Engine::Object> _parentObject, _poolRoot;
    std::vector<Engine::Handle<GridScrollCellController>> _itemsList;  // the oldest first
};

// A grid of any length that scrolls in one direction. Only the lines near the view have cells; the padding of the grid
// stands for the others. A line is a row, or a column when the grid scrolls sideways.
class GridScrollPanel : public ScrollPanel {
public:
    Engine::TemplateLink defaultCellTemplate;
    Engine::Handle<Engine::ScrollView> scrollRect;
    Engine::Handle<Engine::GridLayout> gridLayoutGroup;  // on the content of the scroll view

    virtual void CellClicked(BaseScrollCellController& cell) {}
    bool IsVertical() const;
    int NumberOfCellsInARow() const { return gridLayoutGroup->CellsInLine(); }
    const ItemList& CellData() const { return _cellData; }  // as shown, so without what the filter rejected
    GridScrollCellController* CellInUse(int index) const;   // or null

    void UpdateGrid();         // gives cells to the lines that came near
    void UpdateContentSize();  // to that of all lines
    // Puts its line at the start of the view, as far as the list goes; without one it begins anew.
    void JumpToDataIndex(int index);
    // Takes the grid's own padding at the two ends. What this panel set there itself changes nothing.
    void GridPaddingUpdated(const Engine::Padding& padding);
    void OnScrollViewportChanged();
    void ClearPool(bool clearPool);

    void OnWake() override;
    void OnRectangleChanged() override { OnScrollViewportChanged(); }
    void OnDestroy() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    void ReloadCells(const ItemList& items) override;
    // The cell that shows the item from now on: the one that did before, or one from the pool.
    virtual GridScrollCellController& GetCell(int index);
    virtual const Engine::Template& GetCellTemplate(int index) { return *defaultCellTemplate.operator->(); }
    virtual int GetRowBufferCount() const { return 5; }  // lines with cells beyond those in sight

private:
    struct Lines {
        int Total = 0, First = 0, Count = 0;  // the first one with cells, and how many have some
    };
    Lines LinesNearView() const;
    void PadCulledLines(const Lines& lines);
    std::pair<float&, float&> EndsOf(Engine::Padding& padding) const;
    int CountLines() const;
    float LineStep() const;  // from one line to the next

    std::unique_ptr<SceneObjectPool> CellPool;
    std::map<int, Engine::Handle<GridScrollCellController>> _activeCells;  // by the index of the item
    struct Ends {
        float Before = 0, After = 0;
    };
    Ends _ownPadding, _shownPadding;  // along the scroll; the second one holds the lines without cells, too
    ItemList _cellData;
};

template <class T, class Panel = GridScrollPanel>
using GridScrollPanelController = BaseScrollPanelController<T, Panel>;

}  // namespace TenvoEngine
