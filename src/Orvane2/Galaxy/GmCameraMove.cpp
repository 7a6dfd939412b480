#include "Orvane2/Galaxy/GmCameraMove.h"

#include <algorithm>

#include "Engine/Object.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(GmCameraMove, Engine::Component)
    MEMBERS(gmTouchInputSensitiveConfig, gmKeyInputSensitiveConfig)
END

DESCRIBE_COMPONENT(GmCameraController, Engine::Component)
END

void GmCameraMove::UpdateSensitivity(GalaxyViewState) {}

void GmCameraController::LateUpdate() {
    constexpr float Farthest = 10000;  // where it looks over the horizon
    const Engine::Vector3 ahead = Object().WorldRotation() * Engine::Vector3(0, 0, 1);
    const float down = std::max(-ahead.y, 1e-4f);
    const float distance = std::min(Object().WorldPosition().y / down, Farthest);
    if (std::abs(distance - _distanceToTarget) < 1e-4f) return;
    OnDistanceToTarget(_distanceToTarget = distance);
}

}  // namespace Orvane2
