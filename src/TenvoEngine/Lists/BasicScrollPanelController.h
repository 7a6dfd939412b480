#pragma once
#include "Engine/Template.h"
#include "TenvoEngine/Lists/BaseScrollPanelController.h"

namespace TenvoEngine {

class BasicScrollCellController : public BaseScrollCellController {
public:
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// Keeps one cell for each position of the longest list it ever showed. Long lists are for grids and rows, whose cells
// are used again.
class BasicScrollPanel : public ScrollPanel {
public:
    Engine::TemplateLink cellTemplate;
    Engine::Handle<Engine::Object> contentContainer;       // the parent of all cells, with a layout
    std::vector<Engine::Handle<Engine::Object>> allCells;  // by the position of their items

    virtual void CellClicked(BaseScrollCellController& cell) {}
    void ClearAllCells();  // and all else in the container, except what has the tag "DoNotDestroy"
    void HideAllCells() { HideExtraCells(0); }
    void HideExtraCells(int visibleCount);

    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    void ReloadCells(const ItemList& items) override;
    // Before a cell gets its item.
    virtual void PrepareCell(Engine::Object& cell, const Item& item) {}
    // Ends early when a cell reloads, clears or destroys the panel while it takes its item.
    void ForEach(const ItemList& items, const std::function<void(int)>& show);
    // Beyond what the source knows: in the last hidden cell, or in a new one.
    Engine::Object& ShowItem(const Item& item, bool shouldRecycle);

private:
    Engine::Object& CellAt(size_t position);
    void ListenTo(BaseScrollCellController& cell);
    int _reloads = 0;
};

template <class T, class Panel = BasicScrollPanel>
class BasicScrollPanelController : public BaseScrollPanelController<T, Panel> {
public:
    // Null when the filter rejects the item.
    virtual Engine::Object* AddCell(const T& item, bool checkFilters, bool shouldRecycle) {
        if (checkFilters && !this->CheckFilter(item)) return nullptr;
        const ItemList items = std::vector{item};
        return &this->ShowItem(items[0], shouldRecycle);
    }

protected:
    virtual void OnCellUpdated(Engine::Object& cell, const T& item) {}  // before the cell gets its item

private:
    void PrepareCell(Engine::Object& cell, const Item& item) final {
        Panel::PrepareCell(cell, item);
        OnCellUpdated(cell, item.As<T>());
    }
};

}  // namespace TenvoEngine
