#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Tween.h"

namespace Orvane2 {

class RoomEntity;

// The outline of a place where something would stand.
class ChalkFrame : public Engine::Graphic {
public:
    void Paint(Engine::Painter& painter) const override;
    COMPONENT
};

// Things that lean together. Their places below it are still those on the ship, so that everybody goes on as before.
class Leaning : public Engine::Component {
public:
    // They turn about their middle, and move.
    void Lean(const std::vector<Engine::Object*>& things, Engine::Vector3 middle, float degrees, Engine::Vector2 way);
    void StandUp(double seconds);  // and ends
    COMPONENT

private:
    void Place(float part);
    void End();
    // With their parents.
    std::vector<std::pair<Engine::Handle<Engine::Object>, Engine::Handle<Engine::Object>>> _things;
    Engine::Vector3 _middle{0}, _way{0};
    float _angle = 0, _part = 0;
    Engine::Tween _move;
};

// While a room is carried over one of its size, both lean towards each other, their places are marked with chalk, and a
// sign between them says that they would change places.
class RoomSwapEffectController {
public:
    RoomSwapEffectController() = default;
    RoomSwapEffectController(const RoomSwapEffectController&) = delete;
    ~RoomSwapEffectController() { CleanCurrentSwapRoomEffect(); }

    // The frame around the carried room leans along.
    void CreateSwapRoomEffect(RoomEntity& carried, Engine::Object& frame, RoomEntity& other);
    void CleanCurrentSwapRoomEffect();
    void Swap();  // they do so: the sign turns, and is gone

private:
    void StandUp(double seconds);
    Engine::Handle<Engine::Object> _curSwapRoomEffect;
    std::vector<Engine::Handle<Engine::Object>> _places;
    std::vector<Engine::Handle<Leaning>> _leaning;
};

}  // namespace Orvane2
