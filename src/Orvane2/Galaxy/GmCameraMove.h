#pragma once
#include "Core/Event.h"
#include "Engine/Component.h"
#include "Orvane2/Galaxy/GmConfig.h"

namespace Orvane2 {

// The hands of the player on the map: they move its camera.
class GmCameraMove : public Engine::Component {
public:
    // ---- Of the scene ----
    GmInputSensitiveConfig gmTouchInputSensitiveConfig, gmKeyInputSensitiveConfig;
    bool listen = false;  // while the map is what one looks at

    void UpdateSensitivity(GalaxyViewState view);
    COMPONENT
};

// Tells how far away the camera is from the ground that it looks at, whenever that changes.
class GmCameraController : public Engine::Component {
public:
    Core::Event<float> OnDistanceToTarget;
    float DistanceToTarget() const { return _distanceToTarget; }
    void LateUpdate() override;
    COMPONENT

private:
    float _distanceToTarget = 0;
};

}  // namespace Orvane2
