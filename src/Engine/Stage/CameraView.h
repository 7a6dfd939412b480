#pragma once
#include "Engine/Render/Svg.h"
#include "Engine/Stage/Camera.h"

namespace Engine {

// Shows on the image of its object what a camera sees, as sharp as the screen. The camera draws nowhere else, and rests
// while this is not active.
class CameraView : public Component {
public:
    Handle<Engine::Camera> Camera;

    // From the camera through a point of the screen that lies on the image.
    Ray ScreenPointToRay(Vector2 point) const;

    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;
    COMPONENT
};

// What a camera would show now in a picture of its own, without the canvases. It is handed over after the next drawing,
// or never where there is no window.
void Photograph(const Camera& camera, int width, int height, std::function<void(Pixels)> done);

}  // namespace Engine
