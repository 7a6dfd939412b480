#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Tween.h"

namespace Orvane2 {

// Shows how little air a room has: a tint that grows as it runs out, and a number.
class OxygenOverlayController : public Engine::Component {
public:
    Engine::Handle<Engine::Label> oxygenPercentage;
    Engine::Handle<Engine::Image> oxygenOverlayEffect;

    void EnablePercentageText(bool enable) { oxygenPercentage->Object().SetActive(enable); }
    void UpdateRoomOxygenPercentage(int percentage);
    void AnimatePingPongTransparent();  // the tint comes and goes once
    COMPONENT

private:
    Engine::Tween FadeTo(float alpha);
    Engine::Tween _curTween;
};

}  // namespace Orvane2
