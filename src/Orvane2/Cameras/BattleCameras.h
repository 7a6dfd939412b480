#pragma once
#include "Orvane2/Cameras/CameraControllerRig.h"

namespace Orvane2 {

// In a ship battle: shows one of the ships, or one half of the screen with its ship.
class CameraControllerBattle : public CameraControllerRig, public TenvoEngine::IInputOrder {
public:
    float transitionAlphaTweenTime = 0.5f, transitionAlphaTweenDelay = 0.5f;  // in which a ship opens after a change
    bool OverrideAndIgnoreCamTransition = false;                              // it is open at once
    // With a second virtual camera the picture glides from one ship to the other, where the player likes that.
    Engine::Handle<Engine::VirtualCamera> otherVirtualCamera;

    void LockShipTarget(ShipBaseEntity& ship) override;

    bool IsInputOrderActive() const override { return TouchEnabled(); }
    int InputOrderPriority() const override { return 0; }
    void OnStart() override;
    void OnDestroy() override;
    COMPONENT

protected:
    bool Validation() const override;
    void OnModeChanged() override;

private:
    bool Glides() const;
};

// Shows both ships of a battle at once, each through its own camera. A finger moves the ship on whose half it went
// down.
class BattleSplitScreenController : public Engine::Component, public TenvoEngine::IMultipleScreen {
public:
    Engine::Handle<CameraControllerBattle> userCamControllerBattle, opponentCamControllerBattle;
    Engine::Handle<CameraControllerRig> miniCamera;  // for a small picture of the ship that is not shown

    TenvoEngine::MultipleScreenMode MultipleScreenMode() const override;
    bool IsOn() const override { return _isOn; }
    void ToggleSplitScreen() override;
    void ToggleTouchInput(bool enable) override;
    Engine::Camera* GetCameraForCurrentInputPosition() override;
    Engine::Camera* GetCameraForGivenInputPosition(Engine::Vector3 position) override;
    Engine::Camera* GetCameraForNearestWorldPostion(Engine::Vector3 position) override;

    // Through which the player sees a ship now.
    CameraControllerRig& LensOn(const ShipBaseEntity& ship) const;
    void Shake(const ShipBaseEntity& ship, double damage);  // as it was hit
    void ShowHalves();                                      // as the present window asks

    void OnWake() override;
    void Update() override;
    void OnDestroy() override;
    COMPONENT

private:
    bool _isOn = false;
};

}  // namespace Orvane2
