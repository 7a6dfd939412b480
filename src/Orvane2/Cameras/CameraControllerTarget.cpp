#include "Orvane2/Cameras/CameraControllerTarget.h"

#include "Orvane2/Ships/ShipBaseEntity.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using TenvoEngine::GameSceneControllerExtension;

DESCRIBE_COMPONENT(CameraControllerTarget, CameraControllerRig)
    MEMBERS(yieldsToPanels)
    MEMBER(_allowZoom, Key("allowZoom"))
END

void CameraControllerTarget::OnEnable() {
    _before = GameSceneControllerExtension::CurrentCameraController();
    if (!mainVirtualCamera) mainVirtualCamera = Object().Get<Engine::VirtualCamera>();
    auto* const scene = GameSceneControllerExtension::CurrentSceneController();
    if (!mainCamera && scene) mainCamera = scene->GetCamera(TenvoEngine::CameraType::Main);
    GameSceneControllerExtension::RegisterCameraController(this);
    SetZoom((FarthestPan + Farthest) / 2);
}

// The ship may be just opening or closing.
void CameraControllerTarget::LockShipTarget(ShipBaseEntity& ship) {
    const auto* const before = dynamic_cast<const CameraControllerRig*>(_before.TryGet());
    _sideBefore = before && before->CurrentTargetShip() == &ship ? before->SideAtRest() : ship.SideAlpha();
    CameraControllerRig::LockShipTarget(ship);
}

void CameraControllerTarget::OnDisable() {
    if (GameSceneControllerExtension::CurrentCameraController() == this) {
        GameSceneControllerExtension::RegisterCameraController(_before);
        if (_before) _before->SetTouchEnabled(TouchEnabled());
    }
    if (ShipBaseEntity* const ship = CurrentTargetShip())
        Engine::Tween::Value(
            ship->SideAlpha(), _sideBefore, tweenTime, [ship](float alpha) { ship->SetSideAlpha(alpha); },
            &ship->Object());
}

bool CameraControllerTarget::Validation() const {
    using TenvoEngine::MenuPanelController;
    const TenvoEngine::MenuPanel* const panel =
        yieldsToPanels && MenuPanelController::IsLastMenuPanel() ? MenuPanelController::GetVisibleMenuPanel() : nullptr;
    return CameraControllerRig::Validation() || (panel && panel->ShouldStopCameraMovement);
}

void CameraControllerTarget::AllowZoomAction(bool allow) {
    _allowZoom = allow;
    if (!allow && PanMode()) EnterRotateMode();
}

// From however near, a ship that shall not open stays closed.
void CameraControllerTarget::ShowSide(float alpha) {
    CameraControllerRig::ShowSide(_allowZoom ? alpha : std::max(alpha, CurrentTargetShip()->SideAlpha()));
}

float CameraControllerTarget::NearestZoom() const {
    return _allowZoom ? CameraControllerRig::NearestZoom() : FarthestPan + 0.01f;
}

}  // namespace Orvane2
