#include "Engine/Canvas/ProgressBar.h"

#include <algorithm>

#include "Engine/World.h"

namespace Engine {

DESCRIBE_COMPONENT(ProgressBar, Component)
    MEMBERS(Most, Speed, Fill)
    MEMBER(_value, Key("Value"))
END

void ProgressBar::SetShownValue(float value) {
    _shown = value;
    if (Fill) Fill->SetAnchors({0, 0}, {Most > 0 ? std::clamp(_shown / Most, 0.0f, 1.0f) : 0, 1});
}

void ProgressBar::Update() {
    if (_shown == _value) return;
    const float step = Speed * static_cast<float>(World::Current().FrameTime());
    SetShownValue(std::clamp(_value, _shown - step, _shown + step));
}

}  // namespace Engine
