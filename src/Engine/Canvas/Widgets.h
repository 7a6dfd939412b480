#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Pointer.h"
#include "Engine/Tween.h"

namespace Engine {

// The looks of a control in its states, as tints of its graphic. A press shows at once; the other looks fade in.
struct StateColors {
    Color Normal{1, 1, 1, 1}, Highlighted{1.15f, 1.15f, 1.15f, 1}, Pressed{0.85f, 0.85f, 0.85f, 1},
        Disabled{1, 1, 1, 0.55f};
    double FadeTime = 0.12;
    RECORD
};

// The base of what a player can press.
class Control : public Component, public IPointerHandler {
public:
    enum class State { Normal, Highlighted, Pressed, Disabled };

    bool IsInteractable() const { return _isInteractable; }
    void SetInteractable(bool interactable);
    // With the groups above taken into account.
    bool CanBeUsed() const;
    State Look() const { return _state; }
    Handle<Graphic> TargetGraphic;  // its own object's, unless told otherwise
    bool TintsAll = false;          // also what lies below its object, but for controls with looks of their own
    StateColors Colors;             // after a change, call Refresh(true)
    void Refresh(bool atOnce = false);

    void OnEnable() override;
    unsigned HandledActions() const override {
        return PointerAction::Enter | PointerAction::Exit | PointerAction::Down | PointerAction::Up;
    }
    void OnPointer(PointerAction action, PointerEvent& event) override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    virtual void OnStateChanged(State state, bool atOnce);
    virtual bool Tints(const Graphic& below) const;

private:
    State _state = State::Normal;
    bool _isInteractable = true, _isInside = false, _isPressed = false;
};

class Button : public Control {
public:
    Signal<> Clicked;
    unsigned HandledActions() const override { return Control::HandledActions() | PointerAction::Click; }
    void OnPointer(PointerAction action, PointerEvent& event) override;
    void Click();
    COMPONENT
};

class Toggle : public Control {
public:
    Signal<bool> Changed;
    Handle<Graphic> Mark;         // visible while it is on
    Handle<Engine::Object> Knob;  // at the right end of its parent while it is on, else at the left one
    bool IsOn() const { return _isOn; }
    void SetOn(bool on, bool tell = true);

    void OnEnable() override;
    unsigned HandledActions() const override { return Control::HandledActions() | PointerAction::Click; }
    void OnPointer(PointerAction action, PointerEvent& event) override;
    COMPONENT

private:
    void Draw(bool atOnce);
    bool _isOn = false;
    Tween _slide;
};

class Slider : public Control {
public:
    float Min = 0, Max = 1;
    bool IsWhole = false;
    Signal<float> Changed;
    Handle<Engine::Object> Fill, Knob;
    float Value() const { return _value; }
    void SetValue(float value, bool tell = true);
    void SetRange(float min, float max, float value);  // listeners hear of one change at most

    void OnEnable() override;
    unsigned HandledActions() const override { return Control::HandledActions() | PointerAction::Drag; }
    void OnPointer(PointerAction action, PointerEvent& event) override;
    COMPONENT

private:
    void Draw();
    float _value = 0;
};

// Shows a part of a larger content. It follows the finger, glides on and stops at the ends.
class ScrollView : public Component, public IPointerHandler {
public:
    Handle<Engine::Object> Content, Viewport;  // the viewport is its own object, unless told otherwise
    bool IsHorizontal = false, IsVertical = true;
    bool IsElastic = true;    // gives way a little at the ends
    float WheelSpeed = 60;    // units for each notch
    float Slowdown = 0.135f;  // what is left of the speed after a second
    Signal<Vector2> Changed;  // with the place below

    // From 0 to 1 on each axis: the left and the lower end are 0.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 position);
    void StopMovement() { _speed = Vector2(0); }
    Vector2 ContentSize() const;
    Vector2 ViewSize() const;

    unsigned HandledActions() const override {
        return PointerAction::Down | PointerAction::BeginDrag | PointerAction::Drag | PointerAction::EndDrag |
               PointerAction::Wheel;
    }
    void OnPointer(PointerAction action, PointerEvent& event) override;
    void LateUpdate() override;
    void OnDisable() override { _isDragged = false; }
    COMPONENT

protected:
    Vector2 Offset() const;  // of the content's upper left corner from the view's
    void SetOffset(Vector2 offset);

private:
    Vector2 Overshoot(Vector2 offset) const;
    Vector2 _speed{0};
    bool _isDragged = false;
};

ENUM(TextEndReason, Lost = 0, Cancelled = 1, Done = 2)

// One line of text that the player types.
class TextField : public Control, public ITextReceiver {
public:
    Handle<Label> Text, Placeholder;
    Handle<Graphic> Cursor;
    Handle<Graphic> Frame;   // visible while the player types
    int CharacterLimit = 0;  // in UTF-16 units; 0 is any number
    Signal<> Began;
    Signal<std::string> Changed, Ended;
    TextEndReason EndReason = TextEndReason::Lost;

    const std::string& Value() const { return _value; }
    void SetValue(std::string value, bool tell = true);
    bool IsSelected() const { return Pointers::Selected() == &Object(); }
    void Select() { Pointers::Select(&Object()); }
    void Deselect();

    void OnEnable() override;
    void OnDisable() override { Deselect(); }
    unsigned HandledActions() const override { return Control::HandledActions() | PointerAction::Click; }
    void OnPointer(PointerAction action, PointerEvent& event) override;
    void OnText(std::string_view text) override;
    void OnKey(Key key) override;
    void OnSelected(bool selected) override;
    COMPONENT

private:
    void Draw();
    std::string _value, _before;
    size_t _cursor = 0;
};

// Gives pointer events of its object to whoever asks.
class EventTrigger : public Component, public IPointerHandler {
public:
    int Add(PointerAction action, std::function<void(PointerEvent&)> callback);
    void Clear() { _entries.clear(); }
    unsigned HandledActions() const override;
    void OnPointer(PointerAction action, PointerEvent& event) override;
    COMPONENT

private:
    struct Entry {
        PointerAction Action;
        std::function<void(PointerEvent&)> Callback;
    };
    std::vector<Entry> _entries;
};

}  // namespace Engine
