#pragma once
#include "Engine/Physics/Physics.h"
#include "Engine/Stage/Stage.h"
#include "Engine/Tween.h"
#include "Orvane2/Ships/GridMap.h"

namespace SharedModel {
struct RoomDesign;
}

namespace Orvane2 {

// Cells that look alike, drawn in one go.
class ShipGridCells : public Engine::StageGraphic {
public:
    void SetCells(std::vector<Engine::Vector2> middles) { _middles = std::move(middles), Changed(); }
    const std::vector<Engine::Vector2>& Cells() const { return _middles; }
    void SetAlpha(float alpha) { _alpha = alpha, Changed(); }
    float Alpha() const { return _alpha; }

    void Paint(Engine::StagePainter& stage) const override;
    Engine::Box LocalBounds() const override;
    COMPONENT

private:
    std::vector<Engine::Vector2> _middles;
    float _inset = 0, _radius = 0, _line = 0;  // 0 fills the cell
    float _alpha = 1;
};

// The cells of a ship: where they lie and which rooms cover them. At rest the free ones are shuttered; the lines of the
// grid show while the player builds.
class ShipGridEntity : public Engine::Component {
public:
    // ---- Of the template ----
    Engine::Handle<ShipGridCells> gridBlockLayer, gridLayer, gridOverlay;  // shutters, lines, highlights
    Engine::Handle<Engine::BoxCollider> gridCollider;  // what the pointer meets, on the grid's own object
    float effectDuration = 0.25f;

    // Made anew for the ship's design and its rooms. A room that is dragged covers nothing.
    void InitialiseGrid(ShipBaseEntity& ship);
    int Columns() const { return _gridMap.ColumnLength(); }
    int Rows() const { return _gridMap.RowLength(); }
    Orvane2::GridMap& GridMap() { return _gridMap; }
    ShipGridCell* GetGridCell(int column, int row);  // null outside
    // The nearest one where the place lies outside. Throws for a ship without cells.
    ShipGridCell& GetCellWithin(int column, int row);
    // The first one, column by column, whose middle is less than half a diagonal away from a point below the ship.
    ShipGridCell* GetNearestGridAtPoint(Engine::Vector3 point);
    // Whether a room may not stand with its upper left corner in that cell. `moving` is the one that is carried, if it
    // has a view; it may change places with a room of its size that stands exactly there.
    bool IsAreaInvalid(const ShipGridCell& corner, const SharedModel::RoomDesign& design, const RoomEntity* moving,
                       bool& isValidForSwap);

    // While something is carried, the pointer counts far beyond the hull too.
    void EnableMaximizeGridColliderArea(bool enable);

    // ---- What is seen of it ----
    // The shutters close some time after the player has built, and open at once when building begins.
    void EnableGridBlockPlaceHolder(bool enable);
    void EnableGridRendrer(bool enable);  // the lines, which the host may never want
    void EnableHighlightCellEffect(int column, int row, bool enable);
    void DisableAllHighlightCellEffect();
    COMPONENT

private:
    void ShowFreeCells();
    void CloseShutters(bool close);
    bool HasLiftAt(int column, int row);

    Orvane2::GridMap _gridMap;
    bool _areShuttersClosed = false;
    Engine::Tween _shutters, _lines;
};

}  // namespace Orvane2
