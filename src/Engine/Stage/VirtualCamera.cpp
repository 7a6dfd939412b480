#include "Engine/Stage/VirtualCamera.h"

#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "Engine/World.h"

namespace Engine {

DESCRIBE(Lens)
    MEMBERS(FieldOfView, OrthographicSize, NearClip, FarClip)
END

DESCRIBE(CameraBlend)
    MEMBERS(Easing, Time)
END

DESCRIBE_COMPONENT(VirtualCamera, Component)
    MEMBERS(Priority, Lens, Follow)
END

DESCRIBE_COMPONENT(FramingBody, Component)
    MEMBERS(Distance, MinDistance, MaxDistance, TrackedOffset, Damping)
END

DESCRIBE_COMPONENT(CameraBrain, Component)
    MEMBERS(Blend)
END

static std::vector<VirtualCamera*> cameras;  // the active ones, in the order in which they were switched on

void VirtualCamera::OnEnable() {
    cameras.push_back(this);
    _isSettled = false;
}
void VirtualCamera::OnDisable() { std::erase(cameras, this); }

// Only what changed is set: an unmoved camera keeps the picture that was drawn for it.
static void Place(Object& object, Vector3 position, Quaternion rotation) {
    if (!NearlyEqual(object.WorldPosition(), position)) object.SetWorldPosition(position);
    if (std::abs(glm::dot(object.WorldRotation(), rotation)) < 1 - 1e-7f) object.SetWorldRotation(rotation);
}

void VirtualCamera::ForcePlace(Vector3 position, Quaternion rotation) {
    Engine::Place(Object(), position, rotation);
    const FramingBody* const body = Object().Get<FramingBody>();
    if (!body || !Follow) return;
    _isSettled = true;
    _tracked = Follow->ToWorld(body->TrackedOffset + body->Shake);
    _seen = glm::inverse(rotation) * (_tracked - position);
}

void VirtualCamera::Settle() {
    const World& world = World::Current();
    const FramingBody* const body = Object().Get<FramingBody>();
    if (!body || !Follow || std::exchange(_settledAt, world.FrameNumber()) == world.FrameNumber()) return;
    const Quaternion rotation = Object().WorldRotation();
    const Vector3 tracked = Follow->ToWorld(body->TrackedOffset + body->Shake), wanted(0, 0, body->Distance);
    if (std::exchange(_isSettled, true)) {
        _seen += glm::inverse(rotation) * (tracked - _tracked);
        for (int axis = 0; axis < 3; ++axis) {
            const double rest = body->Damping[axis] > 0 ? std::pow(0.01, world.FrameTime() / body->Damping[axis]) : 0;
            _seen[axis] = wanted[axis] + (_seen[axis] - wanted[axis]) * static_cast<float>(rest);
        }
    } else {
        _seen = wanted;
    }
    if (NearlyEqual(_seen, wanted)) _seen = wanted;
    _tracked = tracked;
    Engine::Place(Object(), tracked - rotation * _seen, rotation);
}

// ---- The brain ----

VirtualCamera* CameraBrain::Shown() const {
    const Camera* const camera = Object().Get<Camera>();
    VirtualCamera* shown = nullptr;
    for (VirtualCamera* candidate : cameras)
        if (camera && camera->LayerMask.Has(candidate->Object().Layer()) &&
            (!shown || candidate->Priority >= shown->Priority))
            shown = candidate;
    return shown;
}

bool CameraBrain::IsBlending() const { return _blend.IsRunning(); }

void CameraBrain::OnDisable() { _blend.Stop(), _last = nullptr; }

void CameraBrain::LateUpdate() {
    VirtualCamera* const shown = Shown();
    if (!shown) return;
    Camera& camera = *Object().Get<Camera>();
    shown->Settle();
    if (_last != shown) {
        const bool isCut = !std::exchange(_hasBegun, true) || Blend.Time <= 0;
        _last = shown;
        _from = {Object().WorldPosition(),
                 Object().WorldRotation(),
                 {camera.FieldOfView, camera.OrthographicSize, camera.NearClip, camera.FarClip}};
        _blend.Stop();
        _part = isCut ? 1 : 0;
        if (!isCut)
            _blend = Tween::Value(
                         0, 1, Blend.Time, [this](float part) { _part = part; }, &Object())
                         .Ease(Blend.Easing);
    }
    const auto blend = [&](float from, float to) { return glm::mix(from, to, _part); };
    const Engine::Object& goal = shown->Object();
    Place(Object(), glm::mix(_from.Position, goal.WorldPosition(), _part),
          glm::slerp(_from.Rotation, goal.WorldRotation(), _part));
    camera.FieldOfView = blend(_from.Lens.FieldOfView, shown->Lens.FieldOfView);
    camera.OrthographicSize = blend(_from.Lens.OrthographicSize, shown->Lens.OrthographicSize);
    camera.NearClip = blend(_from.Lens.NearClip, shown->Lens.NearClip);
    camera.FarClip = blend(_from.Lens.FarClip, shown->Lens.FarClip);
}

}  // namespace Engine
