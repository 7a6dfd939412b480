#pragma once
#include "TenvoEngine/Controller/SingletonBehaviour.h"

namespace TenvoEngine {

// Tells which kind of pointer the player uses: a mouse shows its arrow, a pad has a cursor of its own.
class InputModeController {
public:
    enum InputMode { MouseInputMode = 0, TouchInputMode = 1, ControllerInputMode = 2, Unassigned = 3 };
    static InputMode CurrentInputMode();  // the touch mode, until another is set
    static void SetInputMode(InputMode mode);
    // Whatever was used in this frame. Part of every frame of the game.
    static void UpdateInputMode();

private:
    inline static InputMode _inputMode = Unassigned;
};

// A cursor for those who play with a pad: the left stick moves it, and while it is there it takes the place of the
// mouse and the fingers.
class VirtualPointerController : public SingletonBehaviour<VirtualPointerController> {
public:
    Engine::Handle<Engine::Object> virtualCursor;
    Engine::Handle<Engine::Object> cursorContainer;  // in which the cursor moves
    float cursorSensitivity = 800;                   // units in a second with the stick at its end

    bool Enable() const { return Object().IsActive(); }
    void SetEnable(bool enable) { Object().SetActive(enable); }
    // From the centre of the container.
    Engine::Vector2 VirtualCursorPosition() const { return _virtualCursorPosition; }
    Engine::Vector3 VirtualCursorLocalPosition() const { return virtualCursor->Placement().Position; }
    Engine::Vector3 VirtualCursorWorldPosition() const { return virtualCursor->WorldPosition(); }
    Engine::Vector3 VirtualCursorScreenPoint() const;  // as parts of the container, from its lower left corner
    Engine::Vector3 VirtualCursorCameraPoint() const;  // in pixels of the screen

    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void Update() override;
    COMPONENT

private:
    void MoveCursor();
    void Point();
    Engine::Vector2 _virtualCursorPosition{0};
};

}  // namespace TenvoEngine
