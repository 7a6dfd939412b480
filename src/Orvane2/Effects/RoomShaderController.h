#pragma once
#include "Engine/Tween.h"
#include "Orvane2/Effects/MaterialHandler.h"

namespace Orvane2 {

// Lets a room light up in a colour, over what it looks like.
class RoomShaderController : public Engine::Component {
public:
    float comes = 0.15f, goes = 0.8f;  // seconds

    // The model is the picture of the room, which may be another one each time.
    void HighlightRoomWithColor(const Engine::Object& model, Engine::Color color, bool isLooped = false);
    void StopHighlightRoom();
    void OnDisable() override { StopHighlightRoom(); }
    COMPONENT

private:
    MaterialHandler _handler;
    Engine::Tween _tween;
};

}  // namespace Orvane2
