#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Tween.h"

namespace Orvane2 {

// Lets words flicker, as a bad line would show them.
class GlitchEffectController : public Engine::Component {
public:
    Engine::Handle<Engine::Graphic> text;

    Engine::Tween PlayGlitchAni(double duration, double delay = 0);  // and they stay so
    Engine::Routine PlayGlitchRoundAni(double enableDuration, double disableDuration, double enableDelay = 0,
                                       double disableDelay = 0);

    void OnWake() override { text->SetMaterial(_glitchMat); }
    void OnDisable() override;
    COMPONENT

private:
    Engine::Tween Move(float to, double duration, double delay);
    const std::shared_ptr<Engine::Material> _glitchMat =
        std::make_shared<Engine::Material>(Engine::Material{"Effects"});
};

}  // namespace Orvane2
