#include "Orvane2/Ships/ShipDoors.h"

#include <algorithm>

#include "Engine/Render/Drawing.h"
#include "Engine/World.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Ships/Rooms/Doors.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using Engine::Vector2;
using SharedModel::DoorState;
using SharedModel::RoomType;

DESCRIBE_COMPONENT(ShipDoors, Engine::StageGraphic)
    MEMBER(Picture)
END

static constexpr float Width = 1.2f, Height = 12.6f, LampHeight = 18.7f;  // the last two from the sill

static bool IsLift(const RoomEntity& room) { return room.Room->RoomType() == RoomType::Lift; }

// To whom one can walk there. Lifts stop at every floor.
static RoomEntity* Neighbour(const ShipBaseEntity& ship, const RoomEntity& room, bool isRight) {
    const SharedModel::RoomLayout& place = *room.RoomLayout();
    const SharedModel::RoomDesign& design = *room.RoomDesign();
    const int floor = place.Row + design.Rows;
    const ShipGridCell* const cell =
        ship.gridEntity->GetGridCell(isRight ? place.Column + design.Columns : place.Column - 1, floor - 1);
    RoomEntity* const next = cell ? cell->RoomEntity.TryGet() : nullptr;
    return next && (IsLift(*next) || next->RoomLayout()->Row + next->RoomDesign()->Rows == floor) ? next : nullptr;
}

void ShipDoors::Arrange(ShipBaseEntity& ship) {
    constexpr float FloorHeight = 1.8f;
    _ship = &ship;
    _leaves.clear();
    _bounds = {};
    for (RoomEntity* const room : ship.RoomEntities()) {
        if (!room->RoomDesign() || room->SurroundingGrids().empty() || room->IgnoreCollisionChecking || IsLift(*room))
            continue;
        for (const bool isRight : {false, true}) {
            RoomEntity* const next = Neighbour(ship, *room, isRight);
            if (next && !isRight && !IsLift(*next)) continue;  // the one on the left has it already
            const float side = isRight ? 1.0f : -1.0f, inside = next ? 0 : Width / 2;
            const Engine::Vector3 middle = room->LocalPosition();
            const Vector2 sill(middle.x + side * (room->Width() / 2 - inside),
                               middle.y - room->Height() / 2 + FloorHeight);
            RoomEntity *const left = isRight ? room : next, *const right = isRight ? next : room;
            _leaves.push_back({.Left = left, .Right = right, .Sill = sill, .Shut = next ? 0.0f : 1.0f});
            _bounds.Include({sill - Vector2(Width, 0), 0});
            _bounds.Include({sill + Vector2(Width, LampHeight + 1), 0});
        }
    }
    Changed();
}

const ShipDoors::Leaf* ShipDoors::Beside(const RoomEntity& room, bool isRight) const {
    const auto found = std::ranges::find(_leaves, &room, [isRight](const Leaf& leaf) -> const RoomEntity* {
        return (isRight ? leaf.Left : leaf.Right).TryGet();
    });
    return found == _leaves.end() ? nullptr : &*found;
}

void ShipDoors::Update() {
    constexpr float MoveTime = 0.2f;
    const float step = static_cast<float>(Engine::World::Current().FrameTime()) / MoveTime;
    for (Leaf& leaf : _leaves)
        if (leaf.Left && leaf.Right) Follow(leaf, step);
}

void ShipDoors::Follow(Leaf& leaf, float step) {
    std::shared_ptr<const SharedModel::Door> door = leaf.Door.lock();
    if (!door) {  // the ship has made its doors anew
        const auto& doors = _ship->ShipModel()->Doors;
        leaf.Door = door = doors.Get(SharedModel::Door::DoorIdByRoomIds(leaf.Left->RoomId, leaf.Right->RoomId));
        if (!door) return;
    }
    const DoorState state = door->CurrentPhysicalDoorState;
    const float to = state == DoorState::Closed || state == DoorState::Biometric ? 1 : 0;
    const bool isWrecked = door->IsDestroyed();
    if (leaf.Shut == to && leaf.Setting == door->CurrentSettingDoorState && leaf.IsWrecked == isWrecked) return;
    leaf.IsWrecked = isWrecked;
    leaf.Shut += std::clamp(to - leaf.Shut, -step, step);
    leaf.Setting = door->CurrentSettingDoorState;
    Changed();
}

void ShipDoors::Paint(Engine::StagePainter& stage) const {
    const Engine::Matrix4& transform = Object().WorldMatrix();
    if (!stage.Sees(_bounds, transform)) return;
    if (!_drawing) _drawing = Engine::Drawing::Find(Picture, Engine::Drawing::Parts::Whole);
    const std::vector<Engine::Sheet>& sheets = _drawing->At(stage.PixelsPerUnit(transform));
    Engine::Painter& painter = stage.Add(*this);
    constexpr float Burnt = 0.35f;
    const Engine::Color whole = CornerColor();
    for (const Leaf& leaf : _leaves) {
        const float light = leaf.IsWrecked ? Burnt : 1;
        const Engine::Color color{whole.R * light, whole.G * light, whole.B * light, whole.A};
        if (leaf.Shut > 0 && !sheets.empty()) {
            // It hangs from the lintel, and what is up there does not show.
            Engine::Sprite shown = *sheets.front().Sprite;
            shown.Uv.Y += shown.Uv.Height * (1 - leaf.Shut);
            shown.Uv.Height *= leaf.Shut;
            const float length = Height * leaf.Shut;
            painter.Draw(shown, {leaf.Sill.x - Width / 2, leaf.Sill.y + Height - length, Width, length}, color);
        }
        if (leaf.IsWrecked || leaf.Setting == DoorState::Unknown || leaf.Setting == DoorState::Auto)
            continue;  // as it is drawn
        if (const DoorStateSet* const set = ConfigAsset<DoorStateAssets>().TryGetDoorStateSet(leaf.Setting))
            painter.Fill({leaf.Sill.x - Width, leaf.Sill.y + LampHeight, 2 * Width, 1}, set->color.WithAlpha(color.A));
    }
}

}  // namespace Orvane2
