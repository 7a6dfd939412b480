#include "Orvane2/Cameras/BattleCameras.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "Engine/Canvas/Canvas.h"
#include "Orvane2/Cameras/CameraEffects.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Session/InputController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using Engine::Rectangle;
using Engine::Vector3;
using TenvoEngine::GameSceneControllerExtension;
using TenvoEngine::NotificationController;
using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(CameraControllerBattle, CameraControllerRig)
    MEMBERS(transitionAlphaTweenTime, transitionAlphaTweenDelay, otherVirtualCamera)
END

DESCRIBE_COMPONENT(BattleSplitScreenController, Engine::Component)
    MEMBERS(userCamControllerBattle, opponentCamControllerBattle, miniCamera)
END

// ---- One ship ----

void CameraControllerBattle::OnStart() {
    if (auto* const input = GameSceneControllerExtension::CurrentInputController()) input->RegisterInputOrder(this);
}
void CameraControllerBattle::OnDestroy() {
    if (auto* const input = GameSceneControllerExtension::CurrentInputController()) input->UnregisterInputOrder(*this);
}

bool CameraControllerBattle::Glides() const {
    return TenvoEngine::SaveDataConfig::CameraTransition && !OverrideAndIgnoreCamTransition;
}

void CameraControllerBattle::LockShipTarget(ShipBaseEntity& ship) {
    constexpr float GlideTime = 1;
    if (otherVirtualCamera && CurrentTargetShip() && CurrentTargetShip() != &ship) {
        std::swap(mainVirtualCamera, otherVirtualCamera);
        mainVirtualCamera->Object().SetActive(true);
        otherVirtualCamera->Object().SetActive(false);
        mainCamera->Object().Get<Engine::CameraBrain>()->Blend.Time = Glides() ? GlideTime : 0;
        SetCameraRotation({0, 0});
    }
    CameraControllerRig::LockShipTarget(ship);
    SetZoom(WholeShip);
    Arrive();
    if (Glides()) FadeSide(1, 0, transitionAlphaTweenTime, transitionAlphaTweenDelay);
}

bool CameraControllerBattle::Validation() const {
    auto* const input = GameSceneControllerExtension::CurrentInputController();
    const auto* const screen = GameSceneControllerExtension::CurrentUIController();
    const auto* const brain = mainCamera->Object().Get<Engine::CameraBrain>();
    return PointerTaken::IsSo() || (input && !input->ValidateInputOrderPriority(*this)) ||
           (screen && screen->HasMenuPanelOpen()) || (brain && brain->IsBlending());
}

// In a closed ship nothing is picked.
void CameraControllerBattle::OnModeChanged() {
    if (!PanMode()) Selection::Pick(nullptr);
}

// ---- Both ----

// Each camera is led by the virtual cameras of its own half.
void BattleSplitScreenController::OnWake() {
    const int opponentView = Engine::LayerNumber("OpponentView"), miniView = Engine::LayerNumber("MiniView");
    Engine::Camera &own = *userCamControllerBattle->mainCamera, &opponent = *opponentCamControllerBattle->mainCamera;
    own.LayerMask.Bits &= ~(1 << opponentView | 1 << miniView);
    opponent.LayerMask.Bits &= ~(1 << miniView);
    opponent.TouchMask.Bits &= ~(1 << Engine::LayerNumber("GridLayer"));  // it lies before the rooms
    opponentCamControllerBattle->mainVirtualCamera->Object().SetLayer(opponentView);
    miniCamera->mainVirtualCamera->Object().SetLayer(miniView);
    miniCamera->mainCamera->SetEnabled(false);  // until a picture asks for it
    GameSceneControllerExtension::RegisterMultipleScreenController(this);
    ShowHalves();
}

// The small picture steps back a little with the large one.
void BattleSplitScreenController::Update() {
    miniCamera->SetZoom(
        std::clamp(userCamControllerBattle->Zoom(), CameraControllerRig::WholeShip, CameraControllerRig::FarthestPan));
}

void BattleSplitScreenController::OnDestroy() {
    if (GameSceneControllerExtension::GetMultipleScreenController() == this)
        GameSceneControllerExtension::UnRegisterMultipleScreenController();
}

// In an upright window both ships would be tiny beside each other.
TenvoEngine::MultipleScreenMode BattleSplitScreenController::MultipleScreenMode() const {
    const Engine::Vector2 screen = Engine::Canvas::Screen();
    return FeatureManager::Flags.SplitScreenMode == SplitScreenMode::Vertical || screen.x < screen.y
               ? TenvoEngine::MultipleScreenMode::Vertical
               : TenvoEngine::MultipleScreenMode::Horizontal;
}

void BattleSplitScreenController::ToggleSplitScreen() {
    TenvoEngine::SaveDataConfig::SplitScreen = _isOn = !_isOn;
    ShowHalves();
    if (_isOn)
        for (const auto& half : {userCamControllerBattle, opponentCamControllerBattle}) half->LookAtMiddle();
    if (auto* const bus = NotificationController::Instance())
        bus->SendNotification(_isOn ? NotificationType::BattleSplitScreenOn : NotificationType::BattleSplitScreenOff);
}

void BattleSplitScreenController::ShowHalves() {
    const bool isStacked = MultipleScreenMode() == TenvoEngine::MultipleScreenMode::Vertical;
    const Rectangle first = isStacked ? Rectangle{0, 0, 1, 0.5f} : Rectangle{0, 0, 0.5f, 1},
                    second = isStacked ? Rectangle{0, 0.5f, 1, 0.5f} : Rectangle{0.5f, 0, 0.5f, 1};
    userCamControllerBattle->mainCamera->Viewport = _isOn ? first : Rectangle{0, 0, 1, 1};
    opponentCamControllerBattle->mainCamera->Viewport = second;
    opponentCamControllerBattle->mainCamera->Object().SetActive(_isOn);
    opponentCamControllerBattle->SetEnabled(_isOn);
    GameSceneControllerExtension::RegisterCameraController(userCamControllerBattle.TryGet());
}

void BattleSplitScreenController::ToggleTouchInput(bool enable) {
    for (const auto& half : {userCamControllerBattle, opponentCamControllerBattle}) half->SetTouchEnabled(enable);
}

Engine::Camera* BattleSplitScreenController::GetCameraForGivenInputPosition(Vector3 position) {
    Engine::Camera* const second = opponentCamControllerBattle->mainCamera.TryGet();
    const bool isThere = _isOn && second->PixelRectangle().Contains(Engine::Vector2(position));
    return isThere ? second : userCamControllerBattle->mainCamera.TryGet();
}
Engine::Camera* BattleSplitScreenController::GetCameraForCurrentInputPosition() {
    return GetCameraForGivenInputPosition({InputController::ScreenPosition(), 0});
}

Engine::Camera* BattleSplitScreenController::GetCameraForNearestWorldPostion(Vector3 position) {
    Engine::Camera &own = *userCamControllerBattle->mainCamera, &other = *opponentCamControllerBattle->mainCamera;
    const auto distance = [&](const Engine::Camera& eye) {
        return glm::distance(eye.Object().WorldPosition(), position);
    };
    return distance(own) < distance(other) ? &own : &other;
}

CameraControllerRig& BattleSplitScreenController::LensOn(const ShipBaseEntity& ship) const {
    if (userCamControllerBattle->CurrentTargetShip() == &ship) return *userCamControllerBattle;
    if (_isOn) return *opponentCamControllerBattle;
    return *miniCamera;
}

void BattleSplitScreenController::Shake(const ShipBaseEntity& ship, double damage) {
    if (FeatureManager::Flags.EnableCameraShake)
        CameraShake(LensOn(ship).mainVirtualCamera->Object().Get<Engine::FramingBody>(), static_cast<float>(damage));
}

}  // namespace Orvane2
