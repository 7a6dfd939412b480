#include "TenvoEngine/Layout/Followers.h"

#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using Engine::NearlyEqual, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(FollowObject, Engine::Component)
    MEMBERS(target, ShouldResize)
END

DESCRIBE_COMPONENT(FollowTargetZ, Engine::Component)
    MEMBERS(target)
END

void FollowObject::Update() {
    if (!target) return;
    MoveTo(Object(), target->WorldPosition());
    const Vector2 size = target->Rectangle().Size();
    if (!ShouldResize || !Object().Placement().HasRectangle || NearlyEqual(size, _lastSize)) return;
    _lastSize = size;
    SetRectangleSize(Object(), size + 5.0f);
    Object().SetScale(target->Placement().Scale);
}

void FollowTargetZ::Update() {
    if (!target) return;
    const Vector3 place = Object().WorldPosition();
    MoveTo(Object(), {place.x, place.y, target->WorldPosition().z + 1});
}

}  // namespace TenvoEngine
