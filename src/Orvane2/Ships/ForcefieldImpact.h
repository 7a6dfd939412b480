#pragma once
#include "Engine/Stage/Sprites.h"
#include "Engine/Tween.h"

namespace Orvane2 {

// The light of a shield: how far it is filled, and the rings where something hit it.
class ForcefieldImpact : public Engine::Component {
public:
    float impactRippleAmplitude = 0.005f, impactRippleMaxRadius = 0.35f;
    float impactRippleTime = 0.8f;
    Engine::Handle<Engine::SpriteRenderer> field;  // with the shader Shield

    void ApplyImpact(Engine::Vector3 point, Engine::Vector3 direction);
    void EnableRipple(bool enable);
    void SetFill(float fill);  // from 0 to 1
    float CurTransparent() const { return _curTransparent; }
    COMPONENT

private:
    float _curTransparent = 0;
    Engine::Tween _ripple;
};

}  // namespace Orvane2
