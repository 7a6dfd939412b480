#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Tween.h"

namespace Orvane2 {

// The frame around a room that is aimed at, with a sign that turns in it while it is shown. The frame itself closes
// around the room as its ShaderAnimationController tells.
class RoomBattleAimTargetEffect : public Engine::Component {
public:
    Engine::Color normalColor, dimColor;
    Engine::Handle<Engine::Image> frameSelection, aimIcon;

    void SetColor(Engine::Color color);
    void EnableDimTheme(bool enable);
    void OnWake() override;
    void OnEnable() override;
    COMPONENT

private:
    Engine::Routine Pulse();
    Engine::Tween _colorTween;
};

}  // namespace Orvane2
