#include "Orvane2/Ships/ShipGrid.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <glm/geometric.hpp>

#include "Core/Log.h"
#include "Engine/Schedule.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Assets/ViewConfigs.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {

using Engine::Vector2;
using SharedModel::RoomType;

DESCRIBE_COMPONENT(ShipGridCells, Engine::StageGraphic)
    MEMBER(_inset, Core::Key("Inset"))
    MEMBER(_radius, Core::Key("Radius"))
    MEMBER(_line, Core::Key("Line"))
    MEMBER(_alpha, Core::Key("Alpha"))
END

DESCRIBE_COMPONENT(ShipGridEntity, Engine::Component)
    MEMBERS(gridBlockLayer, gridLayer, gridOverlay, gridCollider, effectDuration)
END

// ---- ShipGridCells ----

static Engine::Rectangle CellAround(Vector2 middle, float inset) {
    const float size = ShipGridCell::GridWidth - 2 * inset;
    return {middle.x - size / 2, middle.y - size / 2, size, size};
}

void ShipGridCells::Paint(Engine::StagePainter& stage) const {
    if (_alpha <= 0 || !stage.Sees(LocalBounds(), Object().WorldMatrix())) return;
    Engine::Painter& painter = stage.Add(*this);
    const Engine::Color color = CornerColor().WithAlpha(CornerColor().A * _alpha);
    for (const Vector2 middle : _middles) {
        const Engine::Rectangle place = CellAround(middle, _inset);
        if (_line > 0) painter.Outline(place, color, _line, _radius);
        else painter.Fill(place, color, _radius);
    }
}

Engine::Box ShipGridCells::LocalBounds() const {
    Engine::Box bounds;
    for (const Vector2 middle : _middles) {
        const Engine::Rectangle place = CellAround(middle, 0);
        bounds.Include({place.Min(), 0}), bounds.Include({place.Max(), 0});
    }
    return bounds;
}

// ---- The cells ----

void ShipGridEntity::InitialiseGrid(ShipBaseEntity& ship) {
    const SharedModel::ShipDesign& design = SharedModel::OrBlank(ship.ShipModel()->ShipDesign());
    if (!GridMap::IsWhole(design))
        Core::LogError(fmt::format("The cells of the hull {} are not all told: those stay empty.", design.Id));
    _gridMap = Orvane2::GridMap(design);
    _gridMap.IsFlipped = Object().WorldMatrix()[0].x < 0;
    for (RoomEntity* room : ship.RoomEntities())
        if (!room->IgnoreCollisionChecking)
            for (ShipGridCell* cell : room->SurroundingGrids()) cell->RoomEntity = room;
    EnableMaximizeGridColliderArea(false);
    const std::vector<Engine::Color>& colors = ConfigAsset<ColorConfig>().shipGridColorCollection;
    if (gridLayer) gridLayer->SetColor(colors.at(FeatureManager::Flags.GridColor == EGridColor::Blue ? 0 : 1));
    ShowFreeCells();
}

void ShipGridEntity::EnableMaximizeGridColliderArea(bool enable) {
    if (!gridCollider) return;
    const float times = ShipGridCell::GridWidth * (enable ? 100 : 1), half = ShipGridCell::GridHalfWidth;
    gridCollider->Center = {half, -half, 0};
    gridCollider->Size = {static_cast<float>(Columns()) * times, static_cast<float>(Rows()) * times, 1};
}

ShipGridCell* ShipGridEntity::GetGridCell(int column, int row) {
    return _gridMap.Contains(column, row) ? &_gridMap.GetFromGrid(column, row) : nullptr;
}

ShipGridCell& ShipGridEntity::GetCellWithin(int column, int row) {
    if (_gridMap.Cells().empty()) throw std::out_of_range("The ship has no cells.");
    return _gridMap.GetFromGrid(std::clamp(column, 0, _gridMap.ColumnUpperBound()),
                                std::clamp(row, 0, _gridMap.RowUpperBound()));
}

ShipGridCell* ShipGridEntity::GetNearestGridAtPoint(Engine::Vector3 point) {
    constexpr float HalfDiagonal = 17.67767f;
    for (int column = 0; column < Columns(); ++column)
        for (int row = 0; row < Rows(); ++row) {
            ShipGridCell& cell = *GetGridCell(column, row);
            if (cell.IsActive() && glm::distance(point, Engine::Vector3(cell.LocalPosition, 0)) <= HalfDiagonal)
                return &cell;
        }
    return nullptr;
}

// ---- Where a room fits ----

static const SharedModel::RoomDesign* DesignAt(const ShipGridCell* cell) {
    const RoomEntity* const room = cell ? cell->RoomEntity.TryGet() : nullptr;
    return room ? room->RoomDesign() : nullptr;
}

bool ShipGridEntity::HasLiftAt(int column, int row) {
    return SharedModel::OrBlank(DesignAt(GetGridCell(column, row))).RoomType == RoomType::Lift;
}

static bool CanSwap(const ShipGridCell& corner, const SharedModel::RoomDesign& design, const RoomEntity& occupant,
                    const RoomEntity* moving) {
    const SharedModel::RoomDesign* const other = occupant.RoomDesign();
    const SharedModel::RoomLayout* const place = occupant.RoomLayout();
    return moving && other && place && other->Columns == design.Columns && other->Rows == design.Rows &&
           place->Column == corner.Column && place->Row == corner.Row && !place->HasBuilders();
}

bool ShipGridEntity::IsAreaInvalid(const ShipGridCell& corner, const SharedModel::RoomDesign& design,
                                   const RoomEntity* moving, bool& isValidForSwap) {
    // Two shafts never stand side by side.
    const auto hasLiftBeside = [this](int column, int row, const RoomEntity* leaving = nullptr) {
        return std::ranges::any_of(std::array{column - 1, column + 1}, [&](int beside) {
            return HasLiftAt(beside, row) && GetGridCell(beside, row)->RoomEntity.TryGet() != leaving;
        });
    };
    isValidForSwap = false;
    if (corner.Row + design.Rows > Rows() || corner.Column + design.Columns > Columns()) return true;
    for (int column = corner.Column; column < corner.Column + design.Columns; ++column)
        for (int row = corner.Row; row < corner.Row + design.Rows; ++row) {
            const ShipGridCell& cell = *GetGridCell(column, row);
            if (const RoomEntity* const occupant = cell.RoomEntity.TryGet()) {
                if (!CanSwap(corner, design, *occupant, moving)) return true;
                // It would go there in exchange.
                const SharedModel::RoomDesign& other = *occupant->RoomDesign();
                if (const SharedModel::RoomLayout* const from = moving->RoomLayout()) {
                    const ShipGridCell* const there =
                        GetGridCell(from->Column + column - corner.Column, from->Row + row - corner.Row);
                    if (!there || !(there->Kinds & other.SupportedGridTypes)) return true;
                    if (other.RoomType == RoomType::Lift && hasLiftBeside(from->Column, from->Row, occupant))
                        return true;
                }
                isValidForSwap = true;
            }
            if (!(cell.Kinds & design.SupportedGridTypes)) return true;
        }
    return design.RoomType == RoomType::Lift && hasLiftBeside(corner.Column, corner.Row);
}

// ---- What is seen of it ----

void ShipGridEntity::ShowFreeCells() {
    std::vector<Vector2> free;
    for (const ShipGridCell& cell : _gridMap.Cells())
        if (cell.IsActive() && !cell.RoomEntity) free.push_back(cell.LocalPosition);
    for (const auto& layer : {gridBlockLayer, gridLayer})
        if (layer) layer->SetCells(free);
}

static Engine::Tween Fade(const Engine::Handle<ShipGridCells>& cells, float alpha, float duration) {
    if (!cells) return {};
    ShipGridCells* const shown = &*cells;
    return Engine::Tween::Value(
        shown->Alpha(), alpha, duration, [shown](float now) { shown->SetAlpha(now); }, &shown->Object());
}

void ShipGridEntity::CloseShutters(bool close) {
    _areShuttersClosed = close;
    _shutters.Stop(), _lines.Stop();
    const FeatureFlags& flags = FeatureManager::Flags;
    if (flags.ShowPlaceholderBlocks) _shutters = Fade(gridBlockLayer, close ? 1 : 0, effectDuration);
    _lines = Fade(gridLayer, close && flags.ShowGrid != EShowGrid::Always ? 0 : 1, effectDuration);
}

void ShipGridEntity::EnableGridBlockPlaceHolder(bool enable) {
    constexpr double Delay = 3;
    const std::string tag = fmt::format("{}-effect", Object().InstanceId());
    Engine::Schedule::End(tag);
    if (enable) Engine::Schedule::CallLater(Delay, [this] { CloseShutters(true); }, {.Tag = tag, .Owner = &Object()});
    else if (_areShuttersClosed) CloseShutters(false);
}

void ShipGridEntity::EnableGridRendrer(bool enable) {
    if (gridLayer) gridLayer->Object().SetActive(enable && FeatureManager::Flags.ShowGrid != EShowGrid::Never);
}

void ShipGridEntity::EnableHighlightCellEffect(int column, int row, bool enable) {
    const ShipGridCell* const cell = GetGridCell(column, row);
    if (!gridOverlay || !cell || !cell->IsActive()) return;
    std::vector<Vector2> shown = gridOverlay->Cells();
    std::erase(shown, cell->LocalPosition);
    if (enable) shown.push_back(cell->LocalPosition);
    gridOverlay->SetCells(std::move(shown));
}

void ShipGridEntity::DisableAllHighlightCellEffect() {
    if (gridOverlay) gridOverlay->SetCells({});
}

}  // namespace Orvane2
