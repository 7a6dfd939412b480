#include "Engine/Platform/Input.h"

#include <algorithm>

#include "Engine/World.h"

namespace Engine {

namespace {

struct State {
    std::vector<InputEvent> Fed, Events;
    std::vector<Input::Touch> Touches;
    Core::OrderedMap<std::string, float> Axes;
    std::set<Key> Held;
    std::set<int> Buttons;
    Vector2 Pointer{0};
};
State state;

void Take(const InputEvent& event) {
    using Kind = InputEvent::Kind;
    const bool isPointer = event.What <= Kind::PointerCancel;
    if (isPointer && event.Pointer > 0) {
        const auto touch = std::find_if(state.Touches.begin(), state.Touches.end(),
                                        [&](const auto& known) { return known.Pointer == event.Pointer; });
        if (touch != state.Touches.end()) touch->Place = event.Place, touch->Phase = event.What;
        else state.Touches.push_back({event.Pointer, event.Place, event.What});
    }
    if (isPointer) state.Pointer = event.Place;
    if (event.What == Kind::PointerDown) state.Buttons.insert(event.Button);
    if (event.What == Kind::PointerUp || event.What == Kind::PointerCancel) state.Buttons.erase(event.Button);
    if (event.What == Kind::KeyDown) state.Held.insert(event.Key);
    if (event.What == Kind::KeyUp) state.Held.erase(event.Key);
    if (event.What == Kind::Axis) state.Axes.Set(event.Text, event.Amount.x);
}

}  // namespace

void Input::Feed(InputEvent event) { state.Fed.push_back(std::move(event)); }

void Input::BeginFrame() {
    std::erase_if(state.Touches, [](const Touch& touch) { return touch.Phase >= InputEvent::Kind::PointerUp; });
    state.Events = std::exchange(state.Fed, {});
    for (const InputEvent& event : state.Events) Take(event);
}

void Input::Reset() { state = {}; }

const std::vector<InputEvent>& Input::Events() { return state.Events; }
const std::vector<Input::Touch>& Input::Touches() { return state.Touches; }
bool Input::IsMainPointer(const InputEvent& event) {
    if (event.Pointer == 0) return event.Button == 0;
    return !state.Touches.empty() && state.Touches.front().Pointer == event.Pointer;
}
Vector2 Input::PointerPlace() { return state.Pointer; }
Vector2 Input::MouseMovement() {
    Vector2 way(0);
    for (const InputEvent& event : state.Events)
        if (event.What == InputEvent::Kind::PointerMove && event.Pointer == 0) way += event.Amount;
    return way;
}
bool Input::IsPointerDown(int button) { return state.Buttons.contains(button); }
bool Input::IsHeld(Key key) { return state.Held.contains(key); }
float Input::Axis(std::string_view name) { return state.Axes.Get(std::string(name)); }

static bool Happened(InputEvent::Kind what, auto matches) {
    return std::any_of(state.Events.begin(), state.Events.end(),
                       [&](const InputEvent& event) { return event.What == what && matches(event); });
}
bool Input::IsPressed(Key key) {
    return Happened(InputEvent::Kind::KeyDown, [&](const InputEvent& event) { return event.Key == key; });
}
bool Input::IsPadPressed(std::string_view button) {
    return Happened(InputEvent::Kind::PadButton,
                    [&](const InputEvent& event) { return event.IsDown && event.Text == button; });
}

}  // namespace Engine
