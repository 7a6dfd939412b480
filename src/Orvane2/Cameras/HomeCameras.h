#pragma once
#include "Orvane2/Cameras/CameraControllerRig.h"
#include "Orvane2/Effects/VigneteEffectController.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

// At home: follows the player's ship, whichever it is.
class CameraControllerMain : public CameraControllerRig {
public:
    Engine::Handle<VigneteEffectController> vigneteEffectController;  // follows how near it is

    // Comes nearer while the ship opens.
    void PanModeEnterAnimation();

    void OnEnable() override { TenvoEngine::GameSceneControllerExtension::RegisterCameraController(this); }
    void Update() override;
    COMPONENT

protected:
    bool Validation() const override;
    void OnTap(Engine::Vector2 place) override;
    void OnModeChanged() override;
    Engine::Vector4 CoveredEdges() const override;
};

}  // namespace Orvane2
