#include "Orvane2/Ships/Rooms/RoomBattleAimTargetEffect.h"

#include "Orvane2/Effects/ShaderAnimationController.h"

namespace Orvane2 {

using Engine::Tween;

DESCRIBE_COMPONENT(RoomBattleAimTargetEffect, Engine::Component)
    MEMBERS(normalColor, dimColor, frameSelection, aimIcon)
END

void RoomBattleAimTargetEffect::OnWake() {
    const auto frame = std::make_shared<Engine::Material>(Engine::Material{"AimFrame"});
    frameSelection->SetMaterial(frame);
    frameSelection->Object().Get<ShaderAnimationController>()->SetTargetMaterial(frame);
    SetColor(normalColor);
}

void RoomBattleAimTargetEffect::OnEnable() {
    Engine::Object& sign = aimIcon->Object();
    Tween::StopAll(sign);
    sign.SetRotation(Engine::Quaternion(1, 0, 0, 0));
    sign.SetScale(Engine::Vector3(1));
    Tween::Turn(sign, 90, 2).Delay(1).Loop();  // it looks the same after a quarter
    Pulse();
}

Engine::Routine RoomBattleAimTargetEffect::Pulse() {
    for (;;) {
        co_await Engine::Wait(1);
        co_await Tween::Pulse(aimIcon->Object(), 1.2f, 1);
    }
}

void RoomBattleAimTargetEffect::SetColor(Engine::Color color) {
    frameSelection->SetColor(color);
    aimIcon->SetColor(color);
}

void RoomBattleAimTargetEffect::EnableDimTheme(bool enable) {
    constexpr double Time = 0.1;
    _colorTween.Stop();
    const auto show = [this](Engine::Color color) { SetColor(color); };
    _colorTween = enable ? Tween::Value(normalColor, dimColor, Time, show, &Object())
                         : Tween::Value(dimColor, normalColor, Time, show, &Object());
    _colorTween.Ease(Engine::Easing::Linear);
}

}  // namespace Orvane2
