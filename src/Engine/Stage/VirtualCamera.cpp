#include "Engine/Stage/VirtualCamera.h"

#include <cmath>
#include <glm/gtc/quaternion.hpp>

#include "Engine/Canvas/Canvas.h"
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
    MEMBERS(Distance, MinDistance, MaxDistance, TrackedOffset, ScreenPlace, Damping)
END

DESCRIBE_COMPONENT(DollyBody, Component)
    MEMBERS(Path, Position)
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

static Vector3 Tracked(const Object& followed, const FramingBody& body) {
    return glm::clamp(followed.ToWorld(body.TrackedOffset + body.Shake), body.Area.Min, body.Area.Max);
}

// As the camera sees it: to its right, above it, and ahead.
static Vector3 WantedPlace(const FramingBody& body, const Lens& lens) {
    const Vector2 screen = Canvas::Screen(), fromMiddle = (body.ScreenPlace - 0.5f) * 2.0f;
    const float high = body.Distance * std::tan(glm::radians(lens.FieldOfView) / 2);
    return {fromMiddle.x * high * screen.x / std::max(screen.y, 1.0f), fromMiddle.y * high, body.Distance};
}

void VirtualCamera::ForcePlace(Vector3 position, Quaternion rotation) {
    Engine::Place(Object(), position, rotation);
    const FramingBody* const body = Object().Get<FramingBody>();
    if (!body || !Follow) return;
    _isSettled = true;
    _tracked = Tracked(*Follow, *body);
    _seen = glm::inverse(rotation) * (_tracked - position);
}

void VirtualCamera::Settle() {
    const World& world = World::Current();
    if (const DollyBody* const dolly = Object().Get<DollyBody>()) Object().SetPosition(dolly->Place());
    const FramingBody* const body = Object().Get<FramingBody>();
    if (!body || !Follow || std::exchange(_settledAt, world.FrameNumber()) == world.FrameNumber()) return;
    const Quaternion rotation = Object().WorldRotation();
    const Vector3 tracked = Tracked(*Follow, *body), wanted = WantedPlace(*body, Lens);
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

Vector3 DollyBody::Place() const {
    if (Path.empty()) return Object().Placement().Position;
    const int last = static_cast<int>(Path.size()) - 1;
    const float way = std::clamp(Position, 0.0f, 1.0f) * static_cast<float>(last);
    const int from = std::min(static_cast<int>(way), std::max(last - 1, 0));
    const auto point = [&](int i) { return Path[static_cast<size_t>(std::clamp(from + i, 0, last))]; };
    const Vector3 a = point(-1), b = point(0), c = point(1), d = point(2);
    const float t = way - static_cast<float>(from);
    return b + 0.5f * t * (c - a + t * (2.0f * a - 5.0f * b + 4.0f * c - d + t * (3.0f * (b - c) + d - a)));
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
            _blend = Tween::Value(0, 1, Blend.Time, [this](float part) { _part = part; }, &Object()).Ease(Blend.Easing);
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
