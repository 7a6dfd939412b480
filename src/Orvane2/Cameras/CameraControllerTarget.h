#pragma once
#include "Orvane2/Cameras/CameraControllerRig.h"

namespace Orvane2 {

// Shows one ship in place of what the scene shows, as long as it lives: a ship in the yard, another player's, one that
// is being painted. It begins with the closed hull. Without a camera of its own it takes that of the scene.
class CameraControllerTarget : public CameraControllerRig {
public:
    // Whether the player may come so near that the ship opens.
    void AllowZoomAction(bool allow);
    bool yieldsToPanels = true;  // a menu panel alone may stop it

    void LockShipTarget(ShipBaseEntity& ship) override;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

protected:
    bool Validation() const override;
    float NearestZoom() const override;
    void ShowSide(float alpha) override;

private:
    Engine::Handle<TenvoEngine::CameraControllerBase> _before;  // that of the scene
    float _sideBefore = 0;                                      // how far the ship was closed
    bool _allowZoom = true;
};

}  // namespace Orvane2
