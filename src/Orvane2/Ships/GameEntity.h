#pragma once
#include "Engine/Object.h"

namespace Orvane2 {

// The base of everything of the game that stands in a scene: ships, rooms, crew, modules, shots. Input and scenes know
// them by it. Sizes are in units of the ship, 25 to a cell.
class GameEntity : public Engine::Component {
public:
    virtual bool Selected() const { return _selected; }
    virtual void SetSelected(bool selected) { _selected = selected; }
    // Where it belongs. Each kind tells how its object follows.
    virtual Engine::Vector3 Position() const { return _position; }
    virtual void SetPosition(Engine::Vector3 position) { _position = position; }
    virtual Engine::Vector3 LocalPosition() const { return Position(); }
    virtual Engine::Vector3 WorldPosition() const { return Position(); }
    virtual float Width() const { return Object().Rectangle().Width; }
    virtual float Height() const { return Object().Rectangle().Height; }
    virtual void SetInteractable(bool) {}

    static const Core::RecordType& Type();

protected:
    bool _selected = false;
    Engine::Vector3 _position{0};
};

}  // namespace Orvane2
