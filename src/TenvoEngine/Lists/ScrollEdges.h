#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Tween.h"

namespace TenvoEngine {

// On a horizontal scroll view: shows at which end more follows, and goes there at a touch.
class ScrollEdges : public Engine::Component {
public:
    Engine::Handle<Engine::Object> start, end;

    void GoBack() { Go(-1); }
    void GoOn() { Go(1); }
    void LateUpdate() override;
    COMPONENT

private:
    void Go(float way);
    Engine::Tween _glide;
};

}  // namespace TenvoEngine
