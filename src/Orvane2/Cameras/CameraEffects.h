#pragma once
#include "Engine/Stage/VirtualCamera.h"

namespace Orvane2 {

// How hits shake a camera.
struct CameraShakeController {
    float cameraShakeRange = 0;                  // units of the ship for a hit of strength 1
    int cameraShakeFreq = 0;                     // steps, one in each frame
    float minCamZoomMod = 0, maxCamZoomMod = 1;  // the part of it that is felt from far away, and where all of it is
    RECORD
};
// Back and forth, less and less. The nearer the camera, the stronger.
Engine::Routine CameraShake(Engine::Handle<Engine::FramingBody> body, float damage);

// Sees more in height where a screen is narrower than the one for which the view was made.
class VCamAspectFOVUpdate : public Engine::Component {
public:
    float referenceAspectRatio = 16.0f / 9, referenceFieldOfView = 60;
    Engine::Handle<Engine::VirtualCamera> targetVCam;

    void Update() override;
    COMPONENT
};

}  // namespace Orvane2
