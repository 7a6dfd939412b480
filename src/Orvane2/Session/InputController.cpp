#include "Orvane2/Session/InputController.h"

#include <algorithm>
#include <glm/common.hpp>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Platform/Input.h"
#include "Orvane2/Services/Guide.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/VirtualPointerController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Panels/MenuPanelController.h"
#include "TenvoEngine/Widgets/Flyout.h"

namespace Orvane2 {

using Engine::Input;
using Engine::Vector2;
using Engine::Vector3;
using TenvoEngine::GameSceneController;

DESCRIBE_COMPONENT(InputController, Engine::Component)
    MEMBERS(ZOffset, CameraFlipped)
END

static constexpr std::string_view GridLayer = "GridLayer", GridTag = "GridCollider";

// Without fingers there is a mouse.
Vector2 InputController::ScreenPosition() {
    using TenvoEngine::InputModeController, TenvoEngine::VirtualPointerController;
    const InputModeController::InputMode mode = InputModeController::CurrentInputMode();
    if (mode == InputModeController::ControllerInputMode && VirtualPointerController::Instance())
        return Vector2(VirtualPointerController::Instance()->VirtualCursorCameraPoint());
    if (mode == InputModeController::TouchInputMode && !Input::Touches().empty()) return Input::Touches().front().Place;
    // While it is pressed it may leave the window, where no camera looks.
    return glm::clamp(Input::PointerPlace(), Vector2(0), Engine::Canvas::Screen() - 1.0f);
}

void InputController::OnWake() { GameSceneController::RegisterInputController(this); }

void InputController::OnStart() {
    auto* const scene = GameSceneController::CurrentSceneController();
    _currentTargetCam = _cachedMainCamera = scene ? scene->GetCamera(TenvoEngine::CameraType::Main) : nullptr;
    // Only this one asks for the grid; for touches it would lie before the rooms.
    if (_cachedMainCamera) _cachedMainCamera->TouchMask.Bits &= ~(1 << Engine::LayerNumber(GridLayer));
    _mouseTracker = &Engine::Object::Create("InputController-MouseTracker", &Object());
}

void InputController::Update() {
    if (Input::IsPressed(Engine::Key::Escape) || Input::IsPadPressed("JoystickCancelButton")) GoBack();
    ChooseCamera();
    if (!_currentTargetCam) return;
    const Vector2 pointer = ScreenPosition();
    FindGrid(pointer);
    if (Input::Touches().size() < 2) MoveTracker(pointer);
}

void InputController::ChooseCamera() {
    auto* const screens = TenvoEngine::GameSceneControllerExtension::IsInSplitScreenMode();
    Engine::Camera* const below = screens ? screens->GetCameraForCurrentInputPosition() : nullptr;
    _currentTargetCam = below ? Engine::Handle<Engine::Camera>(below) : _cachedMainCamera;
}

void InputController::FindGrid(Vector2 pointer) {
    const auto hit = Engine::Physics::Cast(_currentTargetCam->ScreenPointToRay(pointer), INFINITY,
                                           Engine::LayerMask::Of({GridLayer}));
    if (hit && hit->Collider->Object().Tag == GridTag)
        _gridColliderHitPoint = hit->Collider->Object().ToLocal(hit->Point);
}

void InputController::MoveTracker(Vector2 pointer) {
    const Vector2 place = glm::clamp(pointer, Vector2(0), Engine::Canvas::Screen());
    const float depth = ZOffset + _currentTargetCam->Object().WorldPosition().z * (CameraFlipped ? 1.0f : -1.0f);
    _mouseTracker->SetWorldPosition(_currentTargetCam->ScreenToWorldPoint({place, depth}));
}

// An alert, or else the menu below it, whatever it shows.
void InputController::GoBack() {
    using TenvoEngine::AlertController, TenvoEngine::MenuPanelController;
    if (AlertController::IsAlertShown()) return AlertController::DismissFocusedAlert();
    if (Others().Guide->GuideShowing()) return Others().Guide->EndGuide();
    if (!MenuPanelController::IsMenuPanelOpen()) return;
    TenvoEngine::MenuPanel& panel = *MenuPanelController::GetVisibleMenuPanel();
    if (!panel.ShouldEscClose) return;
    if (TenvoEngine::Flyout* const list = TenvoEngine::Flyout::Opened()) list->Close();  // it lies over the panel
    panel.HandleClose();
}

// ---- Places ----

Vector3 InputController::GetTouchPositionInCurrentScene(Vector3 screenPosition) {
    if (!_currentTargetCam) return Vector3(0);
    return _currentTargetCam->ScreenToWorldPoint(
        {Vector2(screenPosition), std::abs(_currentTargetCam->Object().WorldPosition().z)});
}

static Vector2 OnCanvas(Vector3 world, const Engine::Camera* camera, const Engine::Object* canvas) {
    if (!camera || !canvas) return Vector2(0);
    return Vector2(canvas->ToLocal({Vector2(camera->WorldToScreenPoint(world)), 0}));
}

Vector2 InputController::GetCanvasPositionFromCurrentTrackedWorldPos(Engine::Camera* camera, Engine::Object* canvas) {
    return OnCanvas(MousePositionInWorld(), camera, canvas);
}
Vector2 InputController::GetCanvasPositionFromCurrentTouchPos(Vector3 touchPosition, Engine::Camera* camera,
                                                              Engine::Object* canvas) {
    return OnCanvas(GetTouchPositionInCurrentScene(touchPosition), camera, canvas);
}

// ---- Who may have the pointer ----

void InputController::RegisterInputOrder(Engine::Handle<TenvoEngine::IInputOrder> order) {
    if (std::ranges::find(_inputOrders, order) == _inputOrders.end()) _inputOrders.push_back(order);
}
void InputController::UnregisterInputOrder(const TenvoEngine::IInputOrder& order) {
    std::erase_if(_inputOrders, [&](const auto& known) { return !known || known == &order; });
}
bool InputController::ValidateInputOrderPriority(const TenvoEngine::IInputOrder& order) {
    return std::ranges::none_of(_inputOrders, [&](const auto& other) {
        return other && other->IsInputOrderActive() && other->InputOrderPriority() > order.InputOrderPriority();
    });
}

}  // namespace Orvane2
