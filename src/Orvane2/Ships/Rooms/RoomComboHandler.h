#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/RoomComboDesign.h"

namespace Orvane2 {

// Over a room: what it would gain from a neighbour, and on which side that one stands.
class RoomComboEffectController : public Engine::Component {
public:
    Engine::Handle<Engine::Label> comboBonusText;
    Engine::Handle<Engine::Image> iconImage;
    Engine::Handle<Engine::Object> arrow;
    Engine::Handle<Engine::CanvasGroup> canvasGroup;

    using Bonuses = Core::OrderedMap<SharedModel::BonusType, double>;
    // The neighbour lies that way, in cells; nowhere for the room that is carried itself.
    void StartEffect(const Bonuses& bonuses, Engine::Vector2 way);
    void Shine();  // once more, and away
    COMPONENT
};

// While a room is carried, every room shines that would gain by its place. Where it is put down they shine once more.
class RoomComboHandler {
public:
    RoomComboHandler() = default;
    RoomComboHandler(const RoomComboHandler&) = delete;
    ~RoomComboHandler();
    void ShowAt(ShipBaseEntity& ship, RoomEntity& room, const ShipGridCell* cell);  // none where it cannot stand

private:
    std::vector<Engine::Handle<RoomComboEffectController>> _effects;
};

}  // namespace Orvane2
