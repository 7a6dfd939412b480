#pragma once
#include "Orvane2/Effects/MaterialHandler.h"
#include "Orvane2/Effects/ShaderAnimationController.h"

namespace Orvane2 {

// Lets a room light up in a colour, over what it looks like.
class RoomShaderController : public Engine::Component {
public:
    Engine::Handle<ShaderAnimationController> highlightController;  // moves the light

    // The model is what is seen of the room, which may be another one each time.
    void HighlightRoomWithColor(Engine::Object& model, Engine::Color color, bool isLooped = false);
    void OnStart() override;
    void OnDisable() override { Restore(); }
    COMPONENT

    // ---- Named, but read by nobody ----
    void StopHighlightRoom();

private:
    void Restore();
    std::vector<MaterialHandler> _materialHandlers;  // of each part of the room
};

}  // namespace Orvane2
