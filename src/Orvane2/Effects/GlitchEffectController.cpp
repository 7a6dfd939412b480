/*
 * Fades a glitch in and out by tweening one value of a material that each controller makes for
 * itself, so one text can flicker without the others.
 */
#include "Orvane2/Effects/GlitchEffectController.h"

#include "TenvoEngine/Effects/ShaderController.h"

namespace Orvane2 {

using TenvoEngine::ShaderController;

DESCRIBE_COMPONENT(GlitchEffectController, Engine::Component)
    MEMBERS(text)
END

Engine::Tween GlitchEffectController::Move(float to, double duration, double delay) {
    return Engine::Tween::MaterialValue(_glitchMat, ShaderController::GlitchFade, to, duration, &Object())
        .Delay(delay)
        .Ease(Engine::Easing::In);
}

Engine::Tween GlitchEffectController::PlayGlitchAni(double duration, double delay) { return Move(1, duration, delay); }

Engine::Routine GlitchEffectController::PlayGlitchRoundAni(double enableDuration, double disableDuration,
                                                           double enableDelay, double disableDelay) {
    co_await Move(1, enableDuration, enableDelay);
    // Begins only when the first tween is done, so disableDelay counts from the moment of the full
    // glitch.
    co_await Move(0, disableDuration, disableDelay);
}

// Without this, a glitch left at 1 would still be there when the object is enabled again.
void GlitchEffectController::OnDisable() { _glitchMat->Values.Erase(ShaderController::GlitchFade); }

}  // namespace Orvane2
