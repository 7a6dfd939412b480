#pragma once
#include "Engine/Object.h"

namespace Orvane2 {

class GameEntity;

// Where it is seen now, on the rectangle of a part of the display. Nothing while there is no camera.
std::optional<Engine::Rectangle> PlaceOnDisplay(const GameEntity& entity, const Engine::Object& display);

// Keeps a rectangle of the display around what is picked, for the menus that hang on it. A tap beside everything lets
// go of it.
class PickedFrame : public Engine::Component {
public:
    Engine::Handle<Engine::Object> frame;
    std::vector<Engine::Handle<Engine::Object>> hanging;  // parts of the display that reach into the free screen

    void LateUpdate() override;
    COMPONENT

private:
    void LetGoOnEmptySpace();
    void KeepSidesInSight();
    Engine::Vector2 _pressed{-1};
};

}  // namespace Orvane2
