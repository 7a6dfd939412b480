#pragma once
#include "Engine/Template.h"

namespace Orvane2 {

class RoomEntity;

// The way that the air takes: a breath that runs from room to room, and a line along it.
class RoomPathOverlayEffect : public Engine::Component {
public:
    Engine::TemplateLink oxygenPathTemplate, oxygenPathLineRendererTemplate;  // with a gradient that slides
    float lineAnimationDuration = 0.5f, roomAnimationDuration = 0.5f;

    void ShowRoomOxygenPathEffect(const std::vector<RoomEntity*>& rooms);  // the one with oxygen first
    COMPONENT

private:
    void DrawPathLine(const std::vector<RoomEntity*>& rooms);
};

}  // namespace Orvane2
