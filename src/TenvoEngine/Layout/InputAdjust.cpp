#include "TenvoEngine/Layout/InputAdjust.h"

#include <algorithm>
#include <cmath>

#include "Engine/Platform/ScreenKeyboard.h"

namespace TenvoEngine {

using Engine::ScreenKeyboard, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(AInputAdjustController, Engine::Component)
    MEMBERS(textInputField, inputFieldContainerRect, uiStateController, autoAdjustPosition, resetBtn,
            OnInputFieldSendClicked, autoFocusInputField)
    ACTION(EmptyInputField)
    ACTION(OnInputStringChanged)
    ACTION(OnResizeVerticalBeginEdit)
    ACTION(OnResizeVerticalEndEdit)
    ACTION(OnResizeVerticalEndEditName)
    ACTION(OnSendClicked)
END

DESCRIBE_COMPONENT(AInputAdjustParentController, AInputAdjustController)
    MEMBER(TargetParent, Core::Key("targetParent"))
END

DESCRIBE_COMPONENT(AInputAdjustScrollRectAdjust, AInputAdjustController)
    MEMBER(TargetScrollRect, Core::Key("scrollRect"))
END

DESCRIBE_COMPONENT(KeyboardLift, Engine::Component)
    MEMBERS(roomBelow)
END

static void MoveOnPlane(Engine::Object& object, Vector2 place) {
    object.SetPosition(Vector3(place, object.Placement().Position.z));
}

// ---- The field ----

void AInputAdjustController::OnStart() {
    if (autoAdjustPosition)
        _subscription = ScreenKeyboard::HeightChanged.Add([this](float height) { OnKeyboardHeightChanged(height); });
    OnInputStringChanged();
    Focus();
}

void AInputAdjustController::OnDestroy() { ScreenKeyboard::HeightChanged.Remove(_subscription); }

Engine::Routine AInputAdjustController::Focus() {
    co_await Engine::NextFrame();
    if (autoFocusInputField) textInputField->Select();
}

void AInputAdjustController::OnInputStringChanged() {
    if (resetBtn) resetBtn->SetActive(!InputText().empty());
}

void AInputAdjustController::EmptyInputField() {
    textInputField->SetValue("", false);
    OnInputStringChanged();
}

void AInputAdjustController::OnSendClicked() {
    const Engine::Handle<AInputAdjustController> self = this;  // whoever gets the text may close the panel
    OnInputFieldSendClicked(InputText());
    if (self) EmptyInputField();
}

void AInputAdjustController::OnResizeVerticalBeginEdit() {
    InitialisePosition();
    if (uiStateController) uiStateController->UpdateUIState(UIStateType::Highlight);
    // From one field to the next the keyboard stays open and tells nothing.
    if (autoAdjustPosition && ScreenKeyboard::IsVisible()) OnKeyboardHeightChanged(ScreenKeyboard::Height());
}

void AInputAdjustController::EndEdit() {
    AdjustPosition(0);
    _originalResizeVerticalPosition.reset();
    if (uiStateController) uiStateController->UpdateUIState(UIStateType::Normal);
}

void AInputAdjustController::OnResizeVerticalEndEdit() {
    EndEdit();
    if (textInputField->EndReason != Engine::TextEndReason::Done || InputText().empty()) return;
    const Engine::Handle<AInputAdjustController> self = this;  // as above
    OnSendClicked();
    // At once: the next letters may have come already.
    if (self && IsActive() && !ScreenKeyboard::IsVisible()) textInputField->Select();
}

// ---- Its place ----

void AInputAdjustController::InitialisePosition() {
    if (const Engine::Object* target = TargetRectAdjusted())
        _originalResizeVerticalPosition = Vector2(target->Placement().Position);
}

void AInputAdjustController::AdjustPosition(float delta) {
    Engine::Object* const target = TargetRectAdjusted();
    if (target && _originalResizeVerticalPosition)
        MoveOnPlane(*target, *_originalResizeVerticalPosition - Vector2(0, delta));
}

void AInputAdjustController::OnKeyboardHeightChanged(float height) {
    KeyboardHeight = height;
    AdjustPosition(0);  // the way counts from there, also while the keyboard grows
    // A player can put the keyboard away and leave the field selected.
    if (height > 0 && textInputField->IsSelected()) AdjustPosition(GetDeltaHeightOffset(height));
}

float AInputAdjustController::GetDeltaHeightOffset(float keyboardHeight) const {
    return (inputFieldContainerRect->WorldPosition().y - keyboardHeight) / Canvas().ScaleFactor();
}

float AInputAdjustParentController::GetDeltaHeightOffset(float keyboardHeight) const {
    const Engine::Object& container = *inputFieldContainerRect;
    const Engine::Placement& place = container.Placement();
    const float below = container.Rectangle().Height * (place.AnchorMin.y + place.AnchorMax.y) / 2;
    return (container.WorldPosition().y - keyboardHeight) / Canvas().ScaleFactor() - below;
}

void AInputAdjustScrollRectAdjust::InitialisePosition() {
    if (TargetScrollRect && TargetScrollRect->Content)
        _originalTargetRect = Vector2(TargetScrollRect->Content->Placement().Position);
}

void AInputAdjustScrollRectAdjust::AdjustPosition(float delta) {
    if (!TargetScrollRect || !_originalTargetRect) return;
    TargetScrollRect->SetEnabled(false);
    MoveOnPlane(*TargetScrollRect->Content, *_originalTargetRect - Vector2(0, delta));
}

void AInputAdjustScrollRectAdjust::EndEdit() {
    AInputAdjustController::EndEdit();
    _originalTargetRect.reset();
    if (TargetScrollRect) TargetScrollRect->SetEnabled(true);
}

// ---- Whole panels and windows ----

void KeyboardLift::Update() {
    const Engine::Object* const field = Engine::Pointers::Selected();
    float height = 0;
    if (ScreenKeyboard::IsVisible() && field && field->IsChildOf(Object())) {
        const float covered = ScreenKeyboard::Height() - Engine::ScreenBounds(*field).Y;
        height = std::max(covered / Engine::Canvas::Of(Object())->ScaleFactor() + _height + roomBelow, 0.0f);
    }
    // Whoever taps a button ends the typing: it stays under the finger until that has let go.
    const bool isHeld = height < _height && Engine::Input::IsPointerDown();
    if (isHeld || std::abs(height - _height) < 1) return;
    _height = height;
    MoveOnPlane(Object(), {0, height});
}

}  // namespace TenvoEngine
