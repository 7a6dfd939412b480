#include "Engine/Canvas/Pointer.h"

#include <algorithm>
#include <functional>
#include <ranges>
#include <tuple>

#include "Engine/Canvas/Canvas.h"
#include "Engine/Canvas/Widgets.h"
#include "Engine/Physics/Physics.h"
#include "Engine/Stage/Camera.h"
#include "Engine/Stage/WorldCanvas.h"
#include "Engine/World.h"

namespace Engine {

namespace {

// So many units of a canvas.
float ThresholdOn(const Canvas* canvas) { return 10 * (canvas ? canvas->ScaleFactor() : 1); }
constexpr double DoubleClickTime = 0.3;

// A pointer on its way: what it hovers over, holds down and drags.
struct Track {
    Vector2 Place{0}, Start{0};
    std::vector<Handle<Object>> Hovered;  // from the target upwards
    Handle<Object> Pressed, Dragged;
    bool IsDown = false, IsDragging = false;
};

struct ClickOf {
    Handle<Object> What;
    Vector2 Place{0};
    double Time = -1;
    int Count = 0;
};

struct State {
    ClickOf LastClick;
    Core::OrderedMap<int, Track> Tracks;
    Core::OrderedMap<int, Handle<Object>> Pressed;  // by each pointer, also after it has left
    Handle<Object> Selected;
    bool IsEnabled = true, IsTyping = false;
    bool HasNews = false;  // since this frame, so that nobody has seen it yet
};
State state;

IPointerHandler* AsHandler(Component& component, PointerAction action) {
    auto* handler = component.IsActive() ? dynamic_cast<IPointerHandler*>(&component) : nullptr;
    return handler && handler->HandledActions() & static_cast<unsigned>(action) ? handler : nullptr;
}

Object* HandlerAbove(Object* object, PointerAction action) {
    const auto handles = [&](const auto& component) { return AsHandler(*component, action) != nullptr; };
    while (object && std::ranges::none_of(object->Components(), handles)) object = object->Parent();
    return object;
}

// Every component of the object that handles the action.
void Tell(Handle<Object> object, PointerAction action, PointerEvent& event) {
    if (!object) return;
    const std::vector<Handle<Component>> components(object->Components().begin(), object->Components().end());
    for (const Handle<Component>& component : components)
        if (IPointerHandler* handler = component ? AsHandler(*component, action) : nullptr)
            World::Guard(component->Object().Path() + ", pointer", [&] { handler->OnPointer(action, event); });
}

// A locked group is not touched; one that lets touches through neither.
bool IsLocked(const Object& object, bool& letsThrough) {
    for (const Object* above = &object; above; above = above->Parent())
        if (const CanvasGroup* group = above->Get<CanvasGroup>()) {
            letsThrough |= !group->BlocksTouches;
            if (!group->IsInteractable) return true;
        }
    return false;
}

// What a pointer on the screen points at: pixels are the units of canvases.
Ray RayOnScreen(Vector2 place) { return {Vector3(place, 0), {0, 0, 1}}; }

Vector2 Meet(const Object& object, const Ray& ray) {
    const Matrix4 toObject = glm::inverse(object.WorldMatrix());
    const Vector3 from(toObject * Vector4(ray.Origin, 1)), way(toObject * Vector4(ray.Direction, 0));
    return way.z == 0 ? Vector2(INFINITY) : Vector2(from - way * (from.z / way.z));
}

Object* Search(Object& object, const Ray& ray) {
    if (!object.IsActive()) return nullptr;
    const auto isHit = [&] { return object.Rectangle().Contains(Meet(object, ray)); };
    if (object.Get<Mask>() && !isHit()) return nullptr;
    const auto& children = object.Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (Object* found = Search(**child, ray)) return found;
    const Graphic* graphic = object.Get<Graphic>();
    if (!graphic || !graphic->IsTouchable() || !graphic->IsActive()) return nullptr;
    if (!isHit()) return nullptr;
    bool letsThrough = false;
    IsLocked(object, letsThrough);
    return letsThrough ? nullptr : &object;
}

// What a camera shows there: of the widgets, those that lie in front come first; behind them is the nearest collider.
Object* Search(const Camera& camera, Vector2 place) {
    const LayerMask layers(camera.LayerMask.Bits & camera.TouchMask.Bits);
    const Ray ray = camera.ScreenPointToRay(place);
    std::tuple<int, int, float> height;
    Object* highest = nullptr;
    for (const WorldCanvas* const canvas : WorldCanvas::All()) {
        Object* const found = layers.Has(canvas->Object().Layer()) ? Search(canvas->Object(), ray) : nullptr;
        if (!found) continue;
        const float distance = camera.WorldToViewportPoint(canvas->Object().WorldPosition()).z;
        const std::tuple itsHeight(canvas->SortingLayer(), canvas->Order(), -distance);
        if (!highest || itsHeight > height) highest = found, height = itsHeight;
    }
    if (highest) return highest;
    const std::optional<RayHit> hit = Physics::Cast(ray, INFINITY, layers);
    return hit ? &hit->Collider->Object() : nullptr;
}

bool Shows(const Camera& camera, Vector2 place) {
    return camera.IsOnScreen() && camera.PixelRectangle().Contains(place);
}

void Hover(Track& track, Object* target, PointerEvent& event) {
    std::vector<Handle<Object>> now;
    for (Object* object = target; object; object = object->Parent()) now.push_back(object);
    const std::vector<Handle<Object>> before = std::exchange(track.Hovered, now);
    const auto contains = [](const std::vector<Handle<Object>>& list, const Handle<Object>& object) {
        return std::find(list.begin(), list.end(), object) != list.end();
    };
    for (const Handle<Object>& object : before)
        if (object && !contains(now, object)) Tell(object, PointerAction::Exit, event);
    for (const Handle<Object>& object : now)
        if (object && !contains(before, object)) Tell(object, PointerAction::Enter, event);
}

bool IsOnScreen(const Object* object) { return object && Canvas::Of(*object); }

void Press(Track& track, Object* target, PointerEvent& event) {
    track.IsDown = true;
    track.IsDragging = false;
    track.Start = event.Start = event.Place;
    // Two fingers on the world bring it nearer: what the first one began on is not tapped.
    if (!IsOnScreen(target))
        for (auto& [pointer, other] : state.Tracks)
            if (other.Pressed && !IsOnScreen(other.Pressed.TryGet()))
                Tell(std::exchange(other.Pressed, {}), PointerAction::Up, event);
    Object* pressed = HandlerAbove(target, PointerAction::Down);
    if (!pressed) pressed = HandlerAbove(target, PointerAction::Click);
    track.Pressed = pressed;
    track.Dragged = HandlerAbove(target, PointerAction::Drag);
    // Lists that still roll stop under the finger, whatever in them takes the press.
    for (Object* above = target; above; above = above->Parent())
        if (auto* const list = above->Get<ScrollView>()) list->StopMovement();
    // Whoever types elsewhere stops typing.
    Object* receiver = target;
    while (receiver && !receiver->Get<ITextReceiver>()) receiver = receiver->Parent();
    if (state.Selected && state.Selected != receiver) Pointers::Select(nullptr);
    Tell(track.Pressed, PointerAction::Down, event);
}

void Move(Track& track, PointerEvent& event) {
    // A button on the screen may be crossed; whoever moves on from one in the world moves the camera.
    const Object* const held = (track.Dragged ? track.Dragged : track.Pressed).TryGet();
    if (!track.IsDown || !held || (!track.Dragged && IsOnScreen(held))) return;
    if (!track.IsDragging) {
        const Canvas* const canvas = Canvas::Of(*held);
        const float threshold = canvas ? ThresholdOn(canvas) : Pointers::DragThreshold();
        if (glm::length(event.Place - track.Start) < threshold) return;
        track.IsDragging = true;
        // Who does not drag along is let go.
        if (track.Pressed && track.Pressed != track.Dragged)
            Tell(std::exchange(track.Pressed, {}), PointerAction::Up, event);
        Tell(track.Dragged, PointerAction::BeginDrag, event);
    }
    Tell(track.Dragged, PointerAction::Drag, event);
}

void Release(Track& track, Object* target, PointerEvent& event, bool isCancelled) {
    track.IsDown = false;
    const Handle<Object> pressed = std::exchange(track.Pressed, {});
    Tell(pressed, PointerAction::Up, event);
    Object* clicked = HandlerAbove(target, PointerAction::Click);
    const bool isClick =
        !isCancelled && !track.IsDragging && pressed && clicked &&
        (clicked == pressed.TryGet() || HandlerAbove(pressed.TryGet(), PointerAction::Click) == clicked);
    if (isClick) {
        ClickOf& last = state.LastClick;
        const double now = World::Current().RealTime();
        const bool isSoon = now - last.Time < DoubleClickTime, isSame = last.What == clicked;
        // A hasty second tap is not meant for what has just appeared there.
        const bool isStray = isSoon && !isSame && glm::distance(event.Place, last.Place) < Pointers::DragThreshold();
        if (!isStray) {
            last = {clicked, event.Place, now, isSoon && isSame ? last.Count + 1 : 1};
            state.HasNews = true;
            event.Clicks = last.Count;
            Tell(clicked, PointerAction::Click, event);
        }
    }
    const bool isOnPressed = pressed && HandlerAbove(target, PointerAction::ClickAfterDrag) == pressed.TryGet();
    if (track.IsDragging && isOnPressed && !isCancelled) Tell(pressed, PointerAction::ClickAfterDrag, event);
    if (std::exchange(track.IsDragging, false)) Tell(track.Dragged, PointerAction::EndDrag, event);
    track.Dragged = {};
}

void Take(const InputEvent& input) {
    using Kind = InputEvent::Kind;
    Track& track = state.Tracks[input.Pointer];
    PointerEvent event;
    event.Pointer = input.Pointer;
    event.Button = input.Button;
    event.Place = input.Place;
    event.Start = track.Start;
    event.Moved = input.What == Kind::PointerDown ? Vector2(0) : input.Place - track.Place;
    track.Place = input.Place;
    Object* target = Pointers::At(input.Place);
    event.Target = target;
    if (input.What == Kind::Wheel) {
        event.Wheel = input.Amount;
        return Tell(HandlerAbove(target, PointerAction::Wheel), PointerAction::Wheel, event);
    }
    if (input.Button != 0) return;
    const bool ends = input.What == Kind::PointerUp || input.What == Kind::PointerCancel;
    Hover(track, target, event);
    if (input.What == Kind::PointerDown) Press(track, target, event);
    else if (ends) Release(track, target, event, input.What == Kind::PointerCancel);
    else Move(track, event);
    if (ends && input.Pointer > 0) {  // a finger that left hovers nowhere
        Hover(track, nullptr, event);
        state.Tracks.Erase(input.Pointer);
    }
}

}  // namespace

Object* Pointers::At(Vector2 place) {
    const std::vector<Canvas*> canvases = Canvas::All();
    Object* found = nullptr;
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend() && !found; ++canvas)
        found = Search((*canvas)->Object(), RayOnScreen(place));
    for (const Camera* camera : std::views::reverse(Camera::All()))
        if (!found && Shows(*camera, place)) found = Search(*camera, place);
    bool letsThrough = false;
    // A locked object still stops the touch; nothing behind it shall take it.
    return found && !IsLocked(*found, letsThrough) ? found : nullptr;
}

Object* Pointers::PressedBy(int pointer) { return state.Pressed.Get(pointer).TryGet(); }

float Pointers::DragThreshold() { return ThresholdOn(Canvas::All().empty() ? nullptr : Canvas::All().front()); }

Vector2 Pointers::PointOn(const Object& object, Vector2 place) {
    if (Canvas::Of(object)) return Meet(object, RayOnScreen(place));
    for (const Camera* camera : std::views::reverse(Camera::All()))
        if (Shows(*camera, place) && camera->LayerMask.Has(object.Layer()))
            return Meet(object, camera->ScreenPointToRay(place));
    return Vector2(INFINITY);
}

bool Pointers::IsTyping() { return state.IsTyping; }

void Pointers::Run() {
    state.IsTyping = static_cast<bool>(state.Selected);
    // It comes to light at the end of its frame, which may have taken long.
    if (std::exchange(state.HasNews, false)) state.LastClick.Time = World::Current().RealTime();
    for (const InputEvent& event : std::vector(Input::Events())) {
        if (event.What == InputEvent::Kind::PointerDown) state.Pressed.Set(event.Pointer, Pointers::At(event.Place));
        if (event.What <= InputEvent::Kind::Wheel) {
            if (state.IsEnabled || event.IsFromPad) Take(event);
        } else if (ITextReceiver* receiver = state.Selected ? state.Selected->Get<ITextReceiver>() : nullptr) {
            if (event.What == InputEvent::Kind::Text) receiver->OnText(event.Text);
            if (event.What == InputEvent::Kind::KeyDown) receiver->OnKey(event.Key);
        }
    }
}

Object* Pointers::Selected() { return state.Selected.TryGet(); }

void Pointers::Select(Object* object) {
    if (state.Selected == object) return;
    const Handle<Object> before = std::exchange(state.Selected, object);
    const auto tell = [](const Handle<Object>& whom, bool selected) {
        if (!whom) return;
        if (ITextReceiver* receiver = whom->Get<ITextReceiver>())
            World::Guard(whom->Path(), [&] { receiver->OnSelected(selected); });
    };
    tell(before, false);
    tell(object, true);
}

void Pointers::ExpectSecondTap(const Object& background) {
    if (state.LastClick.What == &background) state.LastClick.What = {};
    state.LastClick.Time = World::Current().RealTime();
    state.HasNews = true;
}

void Pointers::Forward(Object& from, PointerAction action, PointerEvent& event) {
    Tell(HandlerAbove(from.Parent(), action), action, event);
}

void Pointers::PassDrag(const Object& from, Object& to) {
    for (auto& [pointer, track] : state.Tracks) {
        if (track.Dragged != &from) continue;
        track.Dragged = &to;
        if (track.IsDragging) track.Pressed = {};  // whatever the old object shows next was not pressed
    }
}

bool Pointers::IsEnabled() { return state.IsEnabled; }
void Pointers::SetEnabled(bool enabled) { state.IsEnabled = enabled; }
void Pointers::Reset() { state = {}; }

}  // namespace Engine
