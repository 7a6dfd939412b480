#include "Orvane2/Ships/Rooms/OxygenOverlayController.h"

#include <fmt/format.h>

#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(OxygenOverlayController, Engine::Component)
    MEMBERS(oxygenPercentage, oxygenOverlayEffect)
END

void OxygenOverlayController::UpdateRoomOxygenPercentage(int percentage) {
    oxygenPercentage->SetText(fmt::format("{}%", percentage));
    constexpr float Thickest = 0.5f;  // who chokes there can still be seen
    const float lack = 1 - static_cast<float>(percentage) / 100;
    oxygenOverlayEffect->Object().SetActive(lack > 0);
    oxygenOverlayEffect->SetColor(oxygenOverlayEffect->Color().WithAlpha(lack * Thickest));
}

Engine::Tween OxygenOverlayController::FadeTo(float alpha) {
    const Engine::Color to = oxygenOverlayEffect->Color().WithAlpha(alpha);
    return TenvoEngine::FadeColor(*oxygenOverlayEffect, to, 1).Ease(Engine::Easing::InOut);
}

void OxygenOverlayController::AnimatePingPongTransparent() {
    oxygenOverlayEffect->Object().SetActive(true);
    _curTween.Stop();
    _curTween = FadeTo(0.85f).OnComplete(
        [this] { _curTween = FadeTo(0).OnComplete([this] { oxygenOverlayEffect->Object().SetActive(false); }); });
}

}  // namespace Orvane2
