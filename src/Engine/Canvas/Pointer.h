#pragma once
#include "Engine/Object.h"
#include "Engine/Platform/Input.h"

// Touches, the mouse and the pad's pointer reach the components of canvases and of the world alike. They meet the
// topmost graphic of a canvas; where there is none, the nearest collider that the topmost camera sees. An event goes to
// the nearest object upwards that handles its kind, and stops there.
namespace Engine {

ENUM(PointerAction, Enter = 1, Exit = 2, Down = 4, Up = 8, Click = 16, BeginDrag = 32, Drag = 64, EndDrag = 128,
     Wheel = 256,
     // The release over an object that was itself dragged, between Up and EndDrag. Only an EventTrigger takes it for a
     // click.
     ClickAfterDrag = 512)

struct PointerEvent {
    int Pointer = 0;
    int Button = 0;
    Vector2 Place{0};  // in pixels of the screen
    Vector2 Start{0};  // where it went down
    Vector2 Moved{0};  // since the last event
    Vector2 Wheel{0};
    int Clicks = 1;         // 2 for a double click
    Handle<Object> Target;  // what lies under it, on top
};

struct IPointerHandler {
    virtual ~IPointerHandler() = default;
    virtual unsigned HandledActions() const = 0;  // bits of PointerAction
    virtual void OnPointer(PointerAction action, PointerEvent& event) = 0;
};
constexpr unsigned operator|(PointerAction a, PointerAction b) {
    return static_cast<unsigned>(a) | static_cast<unsigned>(b);
}
constexpr unsigned operator|(unsigned a, PointerAction b) { return a | static_cast<unsigned>(b); }

// Takes what is typed while it is selected.
struct ITextReceiver {
    virtual ~ITextReceiver() = default;
    virtual void OnText(std::string_view text) = 0;
    virtual void OnKey(Key key) = 0;
    virtual void OnSelected(bool selected) = 0;
};

class Pointers {
public:
    // The topmost thing that can be touched at a place of the screen, or null.
    static Object* At(Vector2 place);
    // What a pointer went down on last, wherever a list has taken that since.
    static Object* PressedBy(int pointer);
    // How far a pointer goes before it drags something of the world, in pixels.
    static float DragThreshold();
    // Where a place of the screen lies on the plane of an object, which may stand in the world.
    static Vector2 PointOn(const Object& object, Vector2 place);
    // Handles the events of this frame. The world's input phase calls it.
    static void Run();
    // The object that takes what is typed.
    static Object* Selected();
    static void Select(Object* object);
    // Something has come up that nobody has seen yet: another tap at the place of the last one is not meant for it, nor
    // for its background, which may have taken the last one, too.
    static void ExpectSecondTap(const Object& background);
    // Whether the keys of this frame went to such an object, which may have ended its work by them.
    static bool IsTyping();
    // Hands an event on to the next handler above `from`: cells give drags to their list.
    static void Forward(Object& from, PointerAction action, PointerEvent& event);
    // The rest of a drag goes to another object: a cell is put away while the finger on it scrolls its list.
    static void PassDrag(const Object& from, Object& to);
    // While they are off, only the pad's pointer reaches the canvas.
    static bool IsEnabled();
    static void SetEnabled(bool enabled);
    static void Reset();
};

}  // namespace Engine
