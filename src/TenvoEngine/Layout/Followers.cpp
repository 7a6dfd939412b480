#include "TenvoEngine/Layout/Followers.h"

#include <glm/gtc/quaternion.hpp>

#include "Engine/Stage/Camera.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using Engine::NearlyEqual, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(FollowObject, Engine::Component)
    MEMBERS(target, ShouldResize)
END

DESCRIBE_COMPONENT(FollowTargetZ, Engine::Component)
    MEMBERS(target)
END

DESCRIBE_COMPONENT(TextFaceCamera, Engine::Component)
    MEMBERS(isFrozenX, isFrozenY)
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

void TextFaceCamera::LateUpdate() {
    if (Engine::Camera::All().empty()) return;
    Vector3 away = Object().WorldPosition() - Engine::Camera::All().front()->Object().WorldPosition();
    if (isFrozenX) away.x = 0;
    if (isFrozenY) away.y = 0;
    if (NearlyEqual(away, Vector3(0))) return;
    const Engine::Quaternion turned = glm::quatLookAtLH(glm::normalize(away), Vector3(0, 1, 0));
    if (turned != Object().Placement().Rotation) Object().SetRotation(turned);
}

}  // namespace TenvoEngine
