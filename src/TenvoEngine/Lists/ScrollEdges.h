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

// A row in a list of them: drags move it to the sides, and the list as always.
class RowScrollView : public Engine::ScrollView {
public:
    RowScrollView() { IsHorizontal = true, IsVertical = IsElastic = false; }
    unsigned HandledActions() const override;
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    COMPONENT
};

}  // namespace TenvoEngine
