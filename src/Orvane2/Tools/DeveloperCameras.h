#pragma once
#include <functional>

#include "Engine/Object.h"
#include "Engine/Routine.h"
#include "Engine/Tween.h"

// How developers look at things: each stands beside a Camera. What begins on a widget is none of their business.
namespace Orvane2 {

// Turns around a target while the left button or a finger drags. The wheel and two fingers bring it nearer.
class TCamera : public Engine::Component {
public:
    Engine::Handle<Engine::Object> _target;
    float _mouseSensitivity = 1, touchSentivity = 0.5f;
    float _minCameraZoom = 750, _maxCameraZoom = 1500;  // how far away it may be
    float _smoothTime = 0.2f;
    Engine::Vector2 _rotationXMinMax{-40, 40};  // how far it looks up and down, in degrees

    void Update() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    // In so many seconds.
    Engine::Tween RotateByAddingDeltaX(float degrees, float duration, const std::function<void()>& done = {});
    Engine::Tween RotateByAddingDeltaY(float degrees, float duration, const std::function<void()>& done = {});
    // Each sixtieth of a second, by that many hundredths of the distance.
    Engine::Routine ScrollByAddingValue(float amount, float duration, std::function<void()> done = {});

private:
    void TakeHold();
    Engine::Tween Turn(Engine::Vector2 degrees, float duration, const std::function<void()>& done);
    Engine::Vector4 Turned(Engine::Vector2 degrees) const;
    void Rotating();
    void ProcessRollRotation(float distance);
    Engine::Vector3 ToCamera() const;  // from the target

    Engine::Vector4 _rotation{0}, _currentRotation{0}, _smoothVelocity{0};  // pitch and yaw: wanted, and now
    float _distanceFromTarget = 0, _touchStartDistance = 0, _fingersApart = 0;
};

// Flies: W, S, A, D or the arrows, Q and E up and down as it looks, R and F as the world stands, the wheel along its
// view. It looks around while the right button is held; Shift makes it fast.
class FlyCam : public Engine::Component {
public:
    float movementSpeed = 10, fastMovementSpeed = 100;
    float freeLookSensitivity = 3;
    float zoomSensitivity = 10, fastZoomSensitivity = 50;

    bool IsLooking() const { return looking; }
    void StartLooking() { Look(true); }
    void StopLooking() { Look(false); }

    void Update() override;
    void OnDisable() override { StopLooking(); }
    COMPONENT

private:
    void Look(bool start);
    bool looking = false;
};

// Stands and looks around while the right button is held. U lifts it high above everything.
class LookCamera : public Engine::Component {
public:
    float mouseSensitivityX = 5, mouseSensitivityY = 5;
    void OnStart() override;
    void Update() override;
    COMPONENT
};

}  // namespace Orvane2
