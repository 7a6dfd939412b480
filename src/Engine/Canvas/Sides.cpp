#include "Engine/Canvas/Sides.h"

#include "Engine/Canvas/Canvas.h"
#include "Engine/Stage/WorldCanvas.h"
#include "Engine/Text/Direction.h"

namespace Engine {

DESCRIBE_COMPONENT(ChangesSides, Component)
END

DESCRIBE_COMPONENT(KeepsSides, Component)
END

DESCRIBE_COMPONENT(TurnsAround, Component)
END

void ChangesSides::OnWake() {
    if (!IsMirrored(Object())) return;
    _isDone = true;
    for (const auto& child : Object().Children()) {
        Placement place = child->Placement();
        if (!place.HasRectangle) continue;
        place.AnchorMin.x = 1 - std::exchange(place.AnchorMax.x, 1 - place.AnchorMin.x);
        place.Pivot.x = 1 - place.Pivot.x;
        place.Position.x = -place.Position.x;
        child->SetPlacement(place);
    }
}

void TurnsAround::OnWake() {
    if (IsMirrored(Object())) Object().SetScale({-1, 1, 1});
}

bool IsMirrored(const Object& object) {
    if (!ReadsFromRight) return false;
    for (const Object* above = &object; above; above = above->Parent()) {
        if (above->Get<KeepsSides>() || above->Get<WorldCanvas>()) return false;
        if (above->Get<ChangesSides>() || above->Get<Canvas>()) return true;
    }
    return false;
}

bool HasChangedSides(const Object& object) {
    const auto* const change = object.Parent() ? object.Parent()->Get<ChangesSides>() : nullptr;
    return change && change->IsDone();
}

}  // namespace Engine
