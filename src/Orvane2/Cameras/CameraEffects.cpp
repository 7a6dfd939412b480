#include "Orvane2/Cameras/CameraEffects.h"

#include <algorithm>

#include "Engine/Canvas/Canvas.h"
#include "Orvane2/Assets/ConfigAsset.h"

namespace Orvane2 {

using Engine::Vector3;

DESCRIBE(CameraShakeController)
    MEMBERS(cameraShakeRange, cameraShakeFreq, minCamZoomMod, maxCamZoomMod)
END

DESCRIBE_COMPONENT(VCamAspectFOVUpdate, Engine::Component)
    MEMBERS(referenceAspectRatio, referenceFieldOfView, targetVCam)
END

// How much of a shake is seen: 1 from close by.
static float FeltPart(const Engine::FramingBody& body, const CameraShakeController& shake) {
    const float way = body.MaxDistance - body.MinDistance;
    const float nearness = way > 0 ? 1 - (body.Distance - body.MinDistance) / way : 1;
    if (nearness >= shake.maxCamZoomMod) return 1;
    return std::clamp(std::max(nearness, shake.minCamZoomMod), 0.0f, 1.0f);
}

Engine::Routine CameraShake(Engine::Handle<Engine::FramingBody> body, float damage) {
    const auto& shake = ConfigAsset<CameraShakeController>();
    const float strength = std::max(damage, 0.01f) * shake.cameraShakeRange;
    Vector3 moved(0);  // by this shake alone: another one may run beside it
    float sign = -1;
    for (int left = shake.cameraShakeFreq; left > 0 && body; --left, sign = -sign) {
        const float way = sign * FeltPart(*body, shake) * strength * static_cast<float>(left);
        const Vector3 next(way, way, 0);
        body->Shake += next - std::exchange(moved, next);
        co_await Engine::EndOfFrame();
    }
    if (body) body->Shake -= moved;
}

void VCamAspectFOVUpdate::Update() {
    const Engine::Vector2 screen = Engine::Canvas::Screen();
    const float missing = std::max(referenceAspectRatio - screen.x / screen.y, 0.0f);
    if (targetVCam) targetVCam->Lens.FieldOfView = referenceFieldOfView * (1 + missing);
}

}  // namespace Orvane2
