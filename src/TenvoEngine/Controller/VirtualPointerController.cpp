#include "TenvoEngine/Controller/VirtualPointerController.h"

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Platform/Desktop.h"

namespace TenvoEngine {

using Engine::Input, Engine::InputEvent, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(VirtualPointerController, SingletonBase)
    MEMBERS(virtualCursor, cursorContainer, cursorSensitivity)
END

InputModeController::InputMode InputModeController::CurrentInputMode() {
    if (_inputMode == Unassigned) _inputMode = TouchInputMode;
    return _inputMode;
}

void InputModeController::SetInputMode(InputMode mode) {
    if (mode == _inputMode) return;
    _inputMode = mode;
    Engine::Desktop::ShowCursor(mode == MouseInputMode);
    if (auto* const pointer = VirtualPointerController::Instance()) pointer->SetEnable(mode == ControllerInputMode);
}

static std::optional<InputModeController::InputMode> ModeOf(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    if (event.IsFromPad) return std::nullopt;
    if (event.What <= Kind::Wheel)
        return event.Pointer > 0 ? InputModeController::TouchInputMode : InputModeController::MouseInputMode;
    const bool isPad = event.What == Kind::PadButton || (event.What == Kind::Axis && event.Amount.x != 0);
    return isPad ? std::optional(InputModeController::ControllerInputMode) : std::nullopt;
}

void InputModeController::UpdateInputMode() {
    const bool wasOnPad = _inputMode == ControllerInputMode;
    for (const InputEvent& event : Input::Events())
        if (const auto mode = ModeOf(event)) SetInputMode(*mode);
    // While the pad had the pointer, nobody heard the touch that ends this.
    if (wasOnPad && _inputMode != ControllerInputMode) Engine::Pointers::Run();
}

static bool IsPadUsed() { return InputModeController::CurrentInputMode() == InputModeController::ControllerInputMode; }

void VirtualPointerController::OnStart() { SetEnable(IsPadUsed()); }
void VirtualPointerController::OnEnable() { Engine::Pointers::SetEnabled(false); }
void VirtualPointerController::OnDisable() { Engine::Pointers::SetEnabled(true); }

void VirtualPointerController::Update() {
    if (!IsPadUsed()) return;
    MoveCursor();
    Point();
}

void VirtualPointerController::MoveCursor() {
    const Vector2 stick(Input::Axis("JoystickLeftHorizontal"), Input::Axis("JoystickLeftVertical"));
    if (stick == Vector2(0)) return;
    const Vector2 half = cursorContainer->Rectangle().Size() * 0.5f;
    const auto seconds = static_cast<float>(Engine::World::Current().FrameTime());
    _virtualCursorPosition = glm::clamp(_virtualCursorPosition + stick * cursorSensitivity * seconds, -half, half);
    virtualCursor->SetPosition(Vector3(_virtualCursorPosition, 0));
}

// Feeds what a mouse at the cursor's place would do; the submit button is its left one.
void VirtualPointerController::Point() {
    InputEvent event;
    event.IsFromPad = true;
    event.Place = Vector2(VirtualCursorCameraPoint());
    event.What = InputEvent::Kind::PointerMove;
    if (event.Place != Input::PointerPlace()) Input::Feed(event);
    for (const InputEvent& pressed : Input::Events()) {
        if (pressed.What != InputEvent::Kind::PadButton || pressed.Text != "JoystickSubmitButton") continue;
        event.What = pressed.IsDown ? InputEvent::Kind::PointerDown : InputEvent::Kind::PointerUp;
        Input::Feed(event);
    }
}

Vector3 VirtualPointerController::VirtualCursorScreenPoint() const {
    const Vector2 size = cursorContainer->Rectangle().Size();
    return Vector3((_virtualCursorPosition + size * 0.5f) / size, 0);
}

Vector3 VirtualPointerController::VirtualCursorCameraPoint() const {
    return VirtualCursorScreenPoint() * Vector3(Engine::Canvas::Screen(), 0);
}

}  // namespace TenvoEngine
