#include "Orvane2/Effects/RoomSwapEffectController.h"

#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/gtc/quaternion.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Template.h"
#include "Orvane2/Characters/CharacterEntityBase.h"
#include "Orvane2/Effects/DestroyAfter.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

namespace Orvane2 {

using Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(ChalkFrame, Engine::Graphic)
END

DESCRIBE_COMPONENT(Leaning, Engine::Component)
END

void ChalkFrame::Paint(Engine::Painter& painter) const {
    constexpr float Dash = 3, Width = 0.8f, Corner = 2;
    const Engine::Rectangle& place = Object().Rectangle();
    const auto side = [&](Vector2 from, Vector2 to) {
        const auto dashes = std::round(glm::distance(from, to) / (2 * Dash));
        for (float i = 0.25f; i < dashes; ++i) {
            const Vector2 start = glm::mix(from, to, i / dashes), end = glm::mix(from, to, (i + 0.5f) / dashes);
            const Vector2 size = end - start + Width;
            painter.Fill({start.x - Width / 2, start.y - Width / 2, size.x, size.y}, Tinted(Color()), Width / 2);
        }
    };
    const Vector2 min = place.Min(), max = place.Max();
    for (const float y : {min.y, max.y}) side({min.x + Corner, y}, {max.x - Corner, y});
    for (const float x : {min.x, max.x}) side({x, min.y + Corner}, {x, max.y - Corner});
}

// ---- Leaning ----

void Leaning::Lean(const std::vector<Engine::Object*>& things, Vector3 middle, float degrees, Vector2 way) {
    constexpr double Time = 0.12;
    for (Engine::Object* const thing : things) {
        if (auto* const earlier = thing->Parent()->Get<Leaning>()) earlier->End();
        _things.emplace_back(thing, thing->Parent());
        thing->SetParent(&Object());
    }
    _middle = middle, _way = {way, 0}, _angle = glm::radians(degrees);
    _move = Engine::Tween::Value(0, 1, Time, [this](float part) { Place(part); }, &Object());
}

void Leaning::Place(float part) {
    _part = part;
    const Engine::Quaternion turn = glm::angleAxis(_angle * part, Vector3(0, 0, 1));
    Object().SetRotation(turn);
    Object().SetPosition(_middle + _way * part - turn * _middle);
}

void Leaning::StandUp(double seconds) {
    _move.Stop();
    _move = Engine::Tween::Value(_part, 0, seconds, [this](float part) { Place(part); }, &Object());
    _move.OnComplete([this] { End(); });
}

void Leaning::End() {
    for (const auto& [thing, parent] : _things)
        if (thing && thing->Parent() == &Object()) thing->SetParent(parent.TryGet());
    Object().Destroy();
}

// ---- The sign ----

static std::vector<Engine::Object*> WithCrew(RoomEntity& room) {
    std::vector<Engine::Object*> things{&room.Object()};
    for (const auto& person : room.friendlyCharactersInRoom)
        if (person) things.push_back(&person->Object());
    return things;
}

void RoomSwapEffectController::CreateSwapRoomEffect(RoomEntity& carried, Engine::Object& frame, RoomEntity& other) {
    constexpr float Degrees = 5;
    if (_curSwapRoomEffect) return;
    const ShipBaseEntity& ship = *other.shipEntity;
    Engine::Object& layer = *ship.roomLayer;
    const Vector3 place = other.LocalPosition();
    const Vector2 size(other.Width(), other.Height());
    const bool hasPlace = carried.RoomLayout();
    const Vector3 origin = hasPlace ? carried.LocalPosition() : place;
    // It came from that side, and the other one will go there.
    const float side = origin.x < place.x ? -1 : 1;

    const Engine::TemplateLink chalk("Ships/Rooms/Chalk");
    for (const Vector3& marked : hasPlace ? std::vector{place, origin} : std::vector{place}) {
        Engine::Object& mark = chalk->Instantiate(&layer);
        mark.SetPosition(marked);
        mark.SetSize(size);
        _places.push_back(&mark);
    }

    // The sign hangs at the corner of the carried one, where nobody stands.
    const Vector2 up = size * Vector2(side * 0.75f, 0.6f), aside = size * Vector2(0, 0.1f),
                  corner = size * Vector2(side * 0.3f, 0.17f);
    const auto lean = [&](std::vector<Engine::Object*> things, float degrees, Vector2 way) {
        auto& leaning = Engine::Object::Create("Leaning", &layer).Add<Leaning>();
        leaning.Lean(things, place, degrees, way);
        _leaning.push_back(&leaning);
    };
    std::vector<Engine::Object*> inHand = WithCrew(carried);
    inHand.push_back(&frame);
    lean(inHand, side * Degrees, up);
    lean(WithCrew(other), -side * Degrees, aside);

    _curSwapRoomEffect = &Engine::TemplateLink("Ships/Rooms/Swap")->Instantiate(&layer);
    _curSwapRoomEffect->SetPosition(place + Vector3(corner, 0));
    Engine::SetSortingLayer(*_curSwapRoomEffect, 1);
    _curSwapRoomEffect->SetScale(Vector3(0.01f));
    Engine::Tween::Scale(*_curSwapRoomEffect, Vector3(1), 0.12);
}

void RoomSwapEffectController::StandUp(double seconds) {
    for (const auto& leaning : std::exchange(_leaning, {}))
        if (leaning) leaning->StandUp(seconds);
    for (const auto& place : std::exchange(_places, {}))
        if (place) place->Destroy();
}

void RoomSwapEffectController::CleanCurrentSwapRoomEffect() {
    StandUp(0.12);
    if (_curSwapRoomEffect) _curSwapRoomEffect->Destroy();
    _curSwapRoomEffect = nullptr;
}

void RoomSwapEffectController::Swap() {
    constexpr double Time = 0.22;
    StandUp(Time);
    if (!_curSwapRoomEffect) return;
    Engine::Tween::Turn(*_curSwapRoomEffect, -180, Time);
    _curSwapRoomEffect->Add<DestroyAfter>().duration = Time;
    _curSwapRoomEffect = nullptr;
}

}  // namespace Orvane2
