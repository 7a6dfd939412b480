#include "Engine/Canvas/ProgressBar.h"

#include <algorithm>

#include "Engine/Canvas/Sides.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE_COMPONENT(ProgressBar, Component)
    MEMBERS(Most, Speed, Fill)
    MEMBER(_value, Key("Value"))
END

void ProgressBar::SetShownValue(float value) {
    _shown = value;
    if (!Fill) return;
    const float part = Most > 0 ? std::clamp(_shown / Most, 0.0f, 1.0f) : 0;
    if (IsMirrored(Object())) Fill->SetAnchors({1 - part, 0}, {1, 1});
    else Fill->SetAnchors({0, 0}, {part, 1});
}

void ProgressBar::Update() {
    if (_shown == _value) return;
    const float step = Speed * static_cast<float>(World::Current().FrameTime());
    SetShownValue(std::clamp(_value, _shown - step, _shown + step));
}

}  // namespace Engine
