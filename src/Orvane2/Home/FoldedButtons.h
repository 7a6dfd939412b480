#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Tween.h"

namespace Orvane2 {

// On a small screen, whoever looks at rooms from near by has it for them: the buttons fold into one, which brings them
// back until the player has seen the whole ship again.
class FoldedButtons : public Engine::Component {
public:
    Engine::Handle<Engine::CanvasGroup> buttons;
    Engine::Handle<Engine::Object> menu;

    void Unfold() { Fold(false); }
    void Update() override;
    COMPONENT

private:
    void Fold(bool fold);
    bool _isNear = false;
    Engine::Tween _fade;
};

}  // namespace Orvane2
