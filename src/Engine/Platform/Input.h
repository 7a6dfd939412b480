#pragma once
#include <set>

#include "Engine/Math.h"

namespace Engine {

ENUM(Key, None = 0, Escape = 1, Enter = 2, Tab = 3, Backspace = 4, Delete = 5, Left = 6, Right = 7, Up = 8, Down = 9,
     Home = 10, End = 11, Space = 12, Control = 13, Shift = 14, Alt = 15, PageUp = 16, PageDown = 17, A = 20, C = 22,
     D = 23, E = 24, F = 25, Q = 36, R = 37, S = 38, U = 40, V = 41, W = 42, X = 43, Z = 45)

// What a hand did. The window feeds these, and so do tests. Places are in units of the screen from its lower left
// corner.
struct InputEvent {
    enum class Kind {
        PointerMove,
        PointerDown,
        PointerUp,
        PointerCancel,
        Wheel,
        KeyDown,
        KeyUp,
        Text,
        Axis,
        PadButton
    };
    Kind What = Kind::PointerMove;
    int Pointer = 0;  // 0 is the mouse or the pad's pointer; fingers count from 1
    int Button = 0;   // 0 is the left one
    Vector2 Place{0};
    Vector2 Amount{0};  // of a wheel or an axis; by which the mouse moved, also where its place is held
    Engine::Key Key = Engine::Key::None;
    std::string Text;  // typed; or the name of an axis or a pad's button
    bool IsDown = false;
    bool IsFromPad = false;  // a pointer that the pad moves
};

// What is held at this moment, and what changed in this frame.
class Input {
public:
    static void Feed(InputEvent event);  // handled in the next frame, in order
    static const std::vector<InputEvent>& Events();
    static void BeginFrame();  // called by the world
    static void Reset();

    static Vector2 PointerPlace();
    static Vector2 MouseMovement();  // in this frame, in pixels
    static bool IsPointerDown(int button = 0);
    static bool IsPressed(Key key);  // went down in this frame
    static bool IsHeld(Key key);
    static float Axis(std::string_view name);
    static bool IsPadPressed(std::string_view button);
    struct Touch {
        int Pointer;
        Vector2 Place;
        InputEvent::Kind Phase;
    };
    static const std::vector<Touch>& Touches();
    // Of the left mouse button, or of the finger that went down first.
    static bool IsMainPointer(const InputEvent& event);
};

}  // namespace Engine
