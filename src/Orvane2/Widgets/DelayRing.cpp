#include "Orvane2/Widgets/DelayRing.h"

#include "TenvoEngine/Effects/ShaderController.h"

#include <algorithm>

namespace Orvane2 {

using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(DelayRing, Engine::Component)
    MEMBERS(ring)
END

void DelayRing::Begin(float usualTime) {
    AnimationTime = usualTime;
    DelayActionUpdate(0);
    StartDelayAnimation();
}

void DelayRing::Confirm(float remainingTime) { AnimationTime = _elapsed + std::max(remainingTime, 0.0f); }

void DelayRing::DelayActionUpdate(float elapsed) {
    _elapsed = elapsed;
    const float part = *AnimationTime > 0 ? std::min(elapsed / *AnimationTime, 1.0f) : 1;
    ring->SetValue(ShaderController::SpriteRadialFillArcPoint2, Engine::Vector4(360 * part));
}

}  // namespace Orvane2
