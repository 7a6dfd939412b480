#include "Orvane2/Ships/Rooms/RoomPathOverlayEffect.h"

#include "Engine/Canvas/Effects.h"
#include "Engine/Effects/Lines.h"
#include "Engine/Tween.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"

namespace Orvane2 {

using Engine::Gradient, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(RoomPathOverlayEffect, Engine::Component)
    MEMBERS(oxygenPathTemplate, oxygenPathLineRendererTemplate, lineAnimationDuration, roomAnimationDuration)
END

// Of a gradient that runs from one room to another: right, up, left or down.
static float AngleBetween(const RoomEntity& from, const RoomEntity& to) {
    const Vector3 way = to.LocalPosition() - from.LocalPosition();
    if (std::abs(way.x) > std::abs(way.y)) return way.x > 0 ? 0 : 180;
    return way.y > 0 ? 90 : 270;
}

// The colours slide over it once, then it is gone.
static Engine::Tween Sweep(Gradient& gradient, float angle, double duration) {
    gradient.SetAngle(angle);
    gradient.SetOffset(-1);
    return Engine::Tween::Value(
               -1, 1, duration, [&gradient](float offset) { gradient.SetOffset(offset); }, &gradient.Object())
        .Ease(Engine::Easing::Linear)
        .OnComplete([&gradient] { gradient.Object().Destroy(); });
}

void RoomPathOverlayEffect::ShowRoomOxygenPathEffect(const std::vector<RoomEntity*>& rooms) {
    constexpr double NextBegins = 0.75;  // when it has come over the middle
    if (rooms.size() < 2) return;
    float angle = 0;
    for (size_t i = 0; i < rooms.size(); ++i) {
        if (i + 1 < rooms.size()) angle = AngleBetween(*rooms[i], *rooms[i + 1]);
        Gradient& room = oxygenPathTemplate->Instantiate<Gradient>(&Object());
        room.Object().SetPosition(rooms[i]->LocalPosition());
        room.Object().SetSize({rooms[i]->Width(), rooms[i]->Height()});
        Sweep(room, angle, roomAnimationDuration).Delay(static_cast<double>(i) * NextBegins * roomAnimationDuration);
    }
    DrawPathLine(rooms);
}

void RoomPathOverlayEffect::DrawPathLine(const std::vector<RoomEntity*>& rooms) {
    Engine::Box place;
    for (const RoomEntity* const room : rooms) place.Include(room->LocalPosition());
    std::vector<Vector2> points;
    for (const RoomEntity* const room : rooms) points.emplace_back(room->LocalPosition() - place.Center());
    auto& line = oxygenPathLineRendererTemplate->Instantiate<Engine::LineGraphic>(&Object());
    line.Object().SetPosition(place.Center());
    line.Object().SetSize(Vector2(place.Size()));
    line.SetPoints(std::move(points));
    Sweep(*line.Object().Get<Gradient>(), AngleBetween(*rooms.front(), *rooms.back()), lineAnimationDuration);
}

}  // namespace Orvane2
