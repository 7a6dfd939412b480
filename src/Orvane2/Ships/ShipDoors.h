#pragma once
#include "Engine/Stage/Stage.h"
#include "SharedModel/Models/Room/Door.h"

namespace Engine {
class Drawing;
}

namespace Orvane2 {

class RoomEntity;
class ShipBaseEntity;

// The doors between the rooms of a ship. Openings are drawn with the rooms; the leaves that slide down in them are
// here. At home they are up, except where an opening leads nowhere. In a battle they move as it has them, and their
// lamps tell what they were set to.
class ShipDoors : public Engine::StageGraphic {
public:
    // Of the opening between two rooms. One that leads nowhere has a room on one side only.
    struct Leaf {
        Engine::Handle<RoomEntity> Left, Right;
        Engine::Vector2 Sill{0};  // below the ship
        std::weak_ptr<const SharedModel::Door> Door{};
        SharedModel::DoorState Setting{};
        float Shut = 0;  // from 0 to 1
        bool IsWrecked = false;
    };

    std::string Picture;  // of a leaf

    void Arrange(ShipBaseEntity& ship);                              // after rooms were placed, moved or taken
    const Leaf* Beside(const RoomEntity& room, bool isRight) const;  // null for a lift

    void Update() override;
    void Paint(Engine::StagePainter& stage) const override;
    Engine::Box LocalBounds() const override { return _bounds; }
    COMPONENT

private:
    void Follow(Leaf& leaf, float step);

    Engine::Handle<ShipBaseEntity> _ship;
    std::vector<Leaf> _leaves;
    Engine::Box _bounds;
    mutable std::shared_ptr<Engine::Drawing> _drawing;
};

}  // namespace Orvane2
