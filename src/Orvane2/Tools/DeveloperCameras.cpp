#include "Orvane2/Tools/DeveloperCameras.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Canvas/Pointer.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Platform/Window.h"
#include "Engine/Rotation.h"
#include "Engine/World.h"
#include "Orvane2/Cameras/DzInputManagerEx.h"

namespace Orvane2 {

using Engine::Input, Engine::Key, Engine::Vector2, Engine::Vector3, Engine::Vector4;

DESCRIBE_COMPONENT(TCamera, Engine::Component)
    MEMBERS(_target, _mouseSensitivity, touchSentivity, _minCameraZoom, _maxCameraZoom, _smoothTime, _rotationXMinMax)
END

DESCRIBE_COMPONENT(FlyCam, Engine::Component)
    MEMBERS(movementSpeed, fastMovementSpeed, freeLookSensitivity, zoomSensitivity, fastZoomSensitivity)
END

DESCRIBE_COMPONENT(LookCamera, Engine::Component)
    MEMBERS(mouseSensitivityX, mouseSensitivityY)
END

// ---- What the hand does ----

static constexpr int RightButton = 2;

static float FrameTime() { return static_cast<float>(Engine::World::Current().FrameTime()); }

// In the units of the sensitivities: a tenth for each pixel, and for each notch of the wheel.
static Vector2 MouseAxes() { return Input::MouseMovement() / 10.0f; }
static float WheelAxis() {
    float notches = 0;
    for (const Engine::InputEvent& event : Input::Events())
        if (event.What == Engine::InputEvent::Kind::Wheel && !DzInputManagerEx::PointOverGui(event.Place))
            notches += event.Amount.y;
    return notches / 10;
}

static bool Happened(Engine::InputEvent::Kind kind, int button) {
    return std::ranges::any_of(Input::Events(), [&](const Engine::InputEvent& event) {
        return event.What == kind && event.Pointer == 0 && event.Button == button;
    });
}

// By degrees to the right and up, but never past the zenith.
static void LookAround(Engine::Object& object, Vector2 degrees) {
    constexpr float Steepest = 89.5f;
    const Vector3 angles = Engine::AnglesOf(object.Placement().Rotation);
    const float pitch = std::clamp(std::remainder(angles.x, 360.0f) - degrees.y, -Steepest, Steepest);
    object.SetRotation(Engine::FromAngles({pitch, angles.y + degrees.x, 0}));
}

// ---- TCamera ----

Vector3 TCamera::ToCamera() const { return Object().WorldPosition() - _target->WorldPosition(); }

void TCamera::Update() {
    if (const float wheel = WheelAxis(); wheel != 0) ProcessRollRotation((wheel + 1) * glm::length(ToCamera()));

    const std::vector<DzInputManagerEx::Finger> fingers = DzInputManagerEx::GetFingers(true, true);
    if (fingers.size() == 1) {
        const DzInputManagerEx::Finger& finger = fingers.front();
        if (finger.Down) TakeHold();
        const bool isMouse = finger.Index == DzInputManagerEx::MOUSE_FINGER_INDEX;
        _rotation = Turned((finger.ScreenPosition - finger.ScreenPositionOld) *
                           (isMouse ? _mouseSensitivity / 10 : touchSentivity));
    }
    if (fingers.size() == 2) {
        const float apart = glm::distance(fingers[0].ScreenPosition, fingers[1].ScreenPosition);
        if (_fingersApart == 0) _fingersApart = apart, _touchStartDistance = glm::length(ToCamera());
        if (apart > 0 && _fingersApart > 0) ProcessRollRotation(_fingersApart / apart * _touchStartDistance);
    } else {
        _fingersApart = 0;
    }
    // It comes to rest by itself, also after the hand has let go.
    if (glm::distance(_rotation, _currentRotation) > 0.01f) {
        _currentRotation = Engine::SmoothDamp(_currentRotation, _rotation, _smoothVelocity, _smoothTime, FrameTime());
        Rotating();
    }
}

// Each turn begins where the camera stands: it may have flown there.
void TCamera::TakeHold() {
    const Vector3 way = -ToCamera();
    _distanceFromTarget = glm::length(way);
    const float pitch = std::atan2(-way.y, std::hypot(way.x, way.z)), yaw = std::atan2(way.x, way.z);
    _rotation = _currentRotation = {glm::degrees(pitch), glm::degrees(yaw), 0, 0};
    _smoothVelocity = Vector4(0);
}

// The wanted angles after a turn to the right and up.
Vector4 TCamera::Turned(Vector2 degrees) const {
    return {std::clamp(_rotation.x - degrees.y, _rotationXMinMax.x, _rotationXMinMax.y), _rotation.y + degrees.x, 0, 0};
}

void TCamera::Rotating() {
    const Engine::Quaternion rotation = Engine::FromAngles(Vector3(_currentRotation));
    Object().SetRotation(rotation);
    Object().SetWorldPosition(_target->WorldPosition() - rotation * Vector3(0, 0, _distanceFromTarget));
}

void TCamera::ProcessRollRotation(float distance) {
    const Vector3 way = ToCamera();
    const float now = glm::length(way);
    _distanceFromTarget = std::min(std::max(distance, _minCameraZoom), _maxCameraZoom);
    Object().SetWorldPosition(_target->WorldPosition() + (now > 1e-5f ? way / now : Vector3(0)) * _distanceFromTarget);
}

// Each frame turns by what has come since the last one, so the way is the same however many there are.
Engine::Tween TCamera::Turn(Vector2 degrees, float duration, const std::function<void()>& done) {
    const auto step = [this, degrees, before = 0.0f](float part) mutable {
        const Vector4 turned = Turned(degrees * (part - std::exchange(before, part)));
        _currentRotation += turned - _rotation;
        _rotation = turned;
        Rotating();
    };
    TakeHold();
    Engine::Tween tween = Engine::Tween::Value(0, 1, duration, step, &Object());
    if (done) tween.OnComplete(done);
    return tween;
}

// ---- FlyCam ----

void FlyCam::Update() {
    const bool isFast = Input::IsHeld(Key::Shift);
    const Engine::Quaternion view = Object().WorldRotation();
    const Vector3 right = view * Vector3(1, 0, 0), up = view * Vector3(0, 1, 0), forward = view * Vector3(0, 0, 1);
    const struct {
        Key Letter, Other;
        Vector3 Way;
    } keys[] = {{Key::A, Key::Left, -right},
                {Key::D, Key::Right, right},
                {Key::W, Key::Up, forward},
                {Key::S, Key::Down, -forward},
                {Key::Q, Key::Q, up},
                {Key::E, Key::E, -up},
                {Key::R, Key::PageUp, {0, 1, 0}},
                {Key::F, Key::PageDown, {0, -1, 0}}};
    Vector3 way(0);
    if (!Engine::Pointers::Selected())  // else somebody types
        for (const auto& key : keys)
            if (Input::IsHeld(key.Letter) || Input::IsHeld(key.Other)) way += key.Way;
    way *= (isFast ? fastMovementSpeed : movementSpeed) * FrameTime();
    if (looking) LookAround(Object(), MouseAxes() * freeLookSensitivity);
    way += Object().WorldRotation() * Vector3(0, 0, WheelAxis() * (isFast ? fastZoomSensitivity : zoomSensitivity));
    if (way != Vector3(0)) Object().SetWorldPosition(Object().WorldPosition() + way);

    if (Happened(Engine::InputEvent::Kind::PointerDown, RightButton)) StartLooking();
    else if (Happened(Engine::InputEvent::Kind::PointerUp, RightButton)) StopLooking();
}

void FlyCam::Look(bool start) {
    if (std::exchange(looking, start) == start) return;
    if (Engine::Window* const window = Engine::Window::Current()) window->HoldPointer(start);
}

// ---- LookCamera ----

void LookCamera::OnStart() {
    if (auto* const body = Object().Get<Engine::RigidBody>()) body->KeepsRotation = true;
}

void LookCamera::Update() {
    constexpr float High = 3500;
    if (Input::IsPointerDown(RightButton))
        LookAround(Object(), MouseAxes() * Vector2(mouseSensitivityX, mouseSensitivityY));
    if (Input::IsHeld(Key::U) && !Engine::Pointers::Selected()) Object().SetPosition({0, High, 0});
}

// ---- Named, but read by nobody ----

Engine::Tween TCamera::RotateByAddingDeltaX(float degrees, float duration, const std::function<void()>& done) {
    return Turn({degrees, 0}, duration, done);
}

Engine::Tween TCamera::RotateByAddingDeltaY(float degrees, float duration, const std::function<void()>& done) {
    return Turn({0, degrees}, duration, done);
}

Engine::Routine TCamera::ScrollByAddingValue(float amount, float duration, std::function<void()> done) {
    if (amount == 0) co_return;
    const float times = std::max(1 + amount / 100, 0.0f);
    for (float left = duration; left > 0; left -= FrameTime()) {
        co_await Engine::NextFrame();
        ProcessRollRotation(std::pow(times, std::min(FrameTime(), left) * 60) * glm::length(ToCamera()));
    }
    if (done) done();
}

}  // namespace Orvane2
