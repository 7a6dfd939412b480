#pragma once
#include "Engine/Canvas/Layout.h"

// What fits the cells and columns of a grid to the room that a screen has.
namespace TenvoEngine {

// Sets up a grid after the size of a rectangle: at its start and whenever its own rectangle changes.
class GridResizer : public Engine::Component {
public:
    Engine::Handle<Engine::GridLayout> gridLayoutGroup;
    Engine::Handle<Engine::Object> referenceRectTransform;

    void Refresh();
    void OnStart() override { Refresh(); }
    void OnRectangleChanged() override { Refresh(); }
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    virtual void Resize(Engine::GridLayout& grid, Engine::Vector2 room) = 0;
};

// Cells as wide or high as the room, less a margin on each side.
class GridCellResizer : public GridResizer {
public:
    bool resizeGridCellWidth = false, resizeGridCellHeight = false;
    bool shouldClampWidth = false, shouldClampHeight = false;
    Engine::Vector2 sizeClamp{0};  // the largest cell
    Engine::Vector2 padding{0};
    void OnStart() override;
    COMPONENT

protected:
    void Resize(Engine::GridLayout& grid, Engine::Vector2 room) override;
};

// Cells that share the width of the room and have its height.
class GridColResize : public GridResizer {
public:
    COMPONENT

protected:
    void Resize(Engine::GridLayout& grid, Engine::Vector2 room) override;
};

// Centres as many columns as the room holds.
class GridLayoutAligner : public GridResizer {
public:
    int maxColumnCount = 1;
    Engine::Signal<Engine::Padding> paddingUpdated;
    COMPONENT

protected:
    void Resize(Engine::GridLayout& grid, Engine::Vector2 room) override;
};

// Always the same number of cells, which keep their shape as far as the room allows.
class GridFixedNumberCellResizer : public GridResizer {
public:
    bool manualUpdate = false;          // only when somebody asks
    Engine::Vector2 originalSize{100};  // of a cell, as it was designed
    float cellPaddingX = 0, cellPaddingY = 0;
    int fixedCellInRow = 1, fixedCellInColumn = 1;
    bool keepNativeHeight = false, ignorePaddingX = false, ignorePaddingY = false;

    void UpdateCellSize() { Refresh(); }
    void UpdateUI() { UpdateCellSize(); }
    void OnStart() override;
    void OnEnable() override;
    void OnRectangleChanged() override;
    COMPONENT

protected:
    void Resize(Engine::GridLayout& grid, Engine::Vector2 room) override;
};

// As many columns as cells of the least size fit, or fewer. Together they fill the width, and keep their shape.
class GridCellStretcher : public GridResizer {
public:
    Engine::Vector2 leastCell{100};
    int leastColumns = 1, mostColumns = 0;  // the latter: 0 is any number
    bool keepsHeight = false;               // cells of text only grow wider
    COMPONENT

protected:
    void Resize(Engine::GridLayout& grid, Engine::Vector2 room) override;
};

// Gives the grid of its own object as many columns, or rows, as fit.
class GridLayoutDynamicConstraints : public Engine::Component {
public:
    int minConstraint = 1;
    void OnEnable() override { OnRectangleChanged(); }
    void OnRectangleChanged() override;
    COMPONENT
};

// Gives the container the height of a cell.
class GridColHeightExpand : public Engine::Component {
public:
    Engine::Handle<Engine::Object> RefContainer, RefCell;
    void OnStart() override { OnRectangleChanged(); }
    void OnRectangleChanged() override;
    COMPONENT
};

}  // namespace TenvoEngine
