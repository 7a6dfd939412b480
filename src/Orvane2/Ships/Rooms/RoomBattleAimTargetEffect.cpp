#include "Orvane2/Ships/Rooms/RoomBattleAimTargetEffect.h"

namespace Orvane2 {

using Engine::Tween;

DESCRIBE_COMPONENT(RoomBattleAimTargetEffect, Engine::Component)
    MEMBERS(dimAlpha, frameSelection, aimIcon)
END

void RoomBattleAimTargetEffect::OnEnable() {
    Tween::StopAll(*aimIcon);
    Tween::Turn(*aimIcon, 90, 2).Delay(1).Loop();
    Pulse();
}

Engine::Routine RoomBattleAimTargetEffect::Pulse() {
    for (;;) {
        co_await Engine::Wait(1);
        co_await Tween::Pulse(*aimIcon, 1.2f, 1);
    }
}

void RoomBattleAimTargetEffect::EnableDimTheme(bool enable) {
    _dimming.Stop();
    const auto show = [this](float alpha) { frameSelection->SetAlpha(alpha); };
    _dimming = Tween::Value(frameSelection->Alpha(), enable ? dimAlpha : 1, 0.1, show, &Object());
}

}  // namespace Orvane2
