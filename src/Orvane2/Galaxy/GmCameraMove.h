#pragma once
#include "Core/Event.h"
#include "Engine/Canvas/Pointer.h"
#include "Orvane2/Cameras/DzInputManagerEx.h"
#include "Orvane2/Galaxy/GmConfig.h"

namespace Orvane2 {

// The hands of the player on the map: they move its camera. It goes at once, and glides as far again. The farther away
// the ground is, the farther it goes: what lies under a finger stays there.
class GmCameraMove : public Engine::Component {
public:
    // ---- Of the scene ----
    GmInputSensitiveConfig gmTouchInputSensitiveConfig, gmKeyInputSensitiveConfig;
    float minimumDistanceToShip = 10;   // in height
    float damping = 10;                 // of its gliding
    float speedMin = 1, speedMax = 10;  // it goes that many times as far,
    float speedRange = 100;             // once for each of these distances to the ground
    bool listen = false;                // while the map is what one looks at

    void Update() override;
    COMPONENT

private:
    bool ValidateInput() const;
    void UpdateSensitivity(GalaxyViewState view);
    Engine::Vector3 GetDelta(float seconds) const;  // to the right, nearer, and away
    float GetSpeedMultiplier() const;
    void AddToDelta(Engine::Vector3 input, float seconds);
    void DampenDelta(float seconds);
    Engine::Vector3 BeyondBoundary(Engine::Vector3 place) const;

    DzInputManagerEx::Axis _horizontalControls, _depthControls, _verticalControls;
    float _speedWheel = 0;
    Engine::Vector3 _remainingDelta{0};
};

// What hangs on the glass before the map may be dragged along with it, like the things that it names.
class GmMarkerDrag : public Engine::Component, public Engine::IPointerHandler {
public:
    unsigned HandledActions() const override { return static_cast<unsigned>(Engine::PointerAction::Drag); }
    void OnPointer(Engine::PointerAction, Engine::PointerEvent&) override {}
    COMPONENT
};

// Tells how far away the camera is from the ground that it looks at, whenever that changes.
class GmCameraController : public Engine::Component {
public:
    Core::Event<float> OnDistanceToTarget;
    float DistanceToTarget() const { return _distanceToTarget; }
    void LateUpdate() override;
    COMPONENT

private:
    float _distanceToTarget = 0;
};

}  // namespace Orvane2
