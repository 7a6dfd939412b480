/*
 * Drags a canvas object with the pointer and reports the matching place in the scene.
 * StartWithTarget saves where the object belongs, moves it below this one and holds the camera;
 * Update then runs Follow while this controller has the input. Letting go puts the object back
 * through Stop and calls the stop delegate.
 */
#include "TenvoEngine/Panels/CanvasObjectTargetController.h"

#include <algorithm>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Platform/Input.h"

namespace TenvoEngine {

using Engine::Input, Engine::InputEvent, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(CanvasObjectTargetController, Engine::Component)
END

void CanvasObjectTargetController::OnWake() {
    if (auto* input = GameSceneController::CurrentInputController()) input->RegisterInputOrder(this);
}

void CanvasObjectTargetController::OnDestroy() {
    // This gives the camera back if a drag is still under way; otherwise it does nothing.
    FreeCamera();
    if (auto* input = GameSceneController::CurrentInputController()) input->UnregisterInputOrder(*this);
}

void CanvasObjectTargetController::StartWithTarget(Engine::Object* target, StopDelegate onStop, MoveDelegate onMove) {
    if (!target) return;
    // An earlier drag must end before its saved state is overwritten. If the same target is
    // started twice, this also makes sure that its real parent is saved, not this object. The
    // earlier stop delegate is not called.
    Stop();
    OnStopDelegate = std::move(onStop), OnObjectMoveDelegate = std::move(onMove);
    if (auto* image = target->Get<Engine::Image>()) {
        _originalRayCastState = image->IsTouchable();
        image->SetTouchable(false);  // the pointer meets what lies beneath
    }
    // All of this is read before SetParent, which changes the parent and the place among the
    // siblings.
    _currentTarget = target, _originalParent = target->Parent(), _originalPlacement = target->Placement();
    _originalSiblingIndex = target->SiblingIndex();
    target->SetParent(&Object(), true);
    _isMoving = true;
    HoldCamera();
}

void CanvasObjectTargetController::HoldCamera() {
    if (IMultipleScreen* screens = GameSceneControllerExtension::IsInSplitScreenMode()) {
        _heldScreens = screens;
        return screens->ToggleTouchInput(false);
    }
    CameraControllerBase* const camera = GameSceneControllerExtension::CurrentCameraController();
    if (!camera) return;
    _heldCamera = camera;
    _originalTouchCamState = camera->TouchEnabled();
    camera->SetTouchEnabled(false);
}

void CanvasObjectTargetController::FreeCamera() {
    // The flag makes this run once for each hold, so Stop and OnDestroy may both call it.
    if (!std::exchange(_isMoving, false)) return;
    if (_heldCamera) std::exchange(_heldCamera, nullptr)->SetTouchEnabled(_originalTouchCamState);
    if (_heldScreens) std::exchange(_heldScreens, nullptr)->ToggleTouchInput(true);
}

void CanvasObjectTargetController::Stop() {
    FreeCamera();
    if (!_currentTarget) return;
    Engine::Object& target = *std::exchange(_currentTarget, nullptr);
    if (auto* image = target.Get<Engine::Image>()) image->SetTouchable(_originalRayCastState);
    // The parent comes first, because the sibling index and the placement count relative to it.
    target.SetParent(_originalParent.TryGet());
    target.SetSiblingIndex(_originalSiblingIndex);
    target.SetPlacement(_originalPlacement);
}

static bool IsLetGo() {
    return std::ranges::any_of(Input::Events(), [](const InputEvent& event) {
        return (event.What == InputEvent::Kind::PointerUp && Input::IsMainPointer(event)) ||
               (event.What == InputEvent::Kind::PadButton && !event.IsDown && event.Text == "JoystickSubmitButton");
    });
}

void CanvasObjectTargetController::Update() {
    if (!_isMoving) return;
    // Stop then just frees the camera, and the stop delegate is not called.
    if (!_currentTarget) return Stop();  // destroyed on the way
    auto* const input = GameSceneController::CurrentInputController();
    if (input && input->ValidateInputOrderPriority(*this)) Follow();
}

void CanvasObjectTargetController::Follow() {
    IInputControllerInterface& input = *GameSceneController::CurrentInputController();
    const Vector2 pointer = input.GetScreenPosition();
    _currentTarget->SetWorldPosition({pointer, _currentTarget->WorldPosition().z});
    if (IsLetGo()) {
        // The delegate is taken out before the call because it may start another drag, which sets
        // the member anew. It runs after Stop, so it finds the object back in its place, and it
        // gets the scene position of the last frame before the release.
        const StopDelegate onStop = std::move(OnStopDelegate);
        Stop();
        if (onStop) onStop(_curTargetPos);
        return;
    }
    const auto& touches = Input::Touches();
    // With exactly two touches the scene position comes from the first one, while the object
    // itself still follows the pointer.
    const Vector2 touch = touches.size() == 2 ? touches[0].Place : pointer;
    _curTargetPos = input.GetTouchPositionInCurrentScene(Vector3(touch, 0));
    const MoveDelegate onMove = OnObjectMoveDelegate;  // it may start another drag
    if (onMove) onMove(*_currentTarget, _curTargetPos);
}

}  // namespace TenvoEngine
