#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Tween.h"

namespace Orvane2 {

// The frame around a room that is aimed at, with a sign that turns in it while it is shown.
class RoomBattleAimTargetEffect : public Engine::Component {
public:
    float dimAlpha = 0.35f;
    Engine::Handle<Engine::CanvasGroup> frameSelection;
    Engine::Handle<Engine::Object> aimIcon;

    void EnableDimTheme(bool enable);
    void OnEnable() override;
    COMPONENT

private:
    Engine::Routine Pulse();
    Engine::Tween _dimming;
};

}  // namespace Orvane2
