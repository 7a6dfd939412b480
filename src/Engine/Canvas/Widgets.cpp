#include "Engine/Canvas/Widgets.h"

#include <algorithm>
#include <cmath>

#include "Engine/Canvas/Sides.h"
#include "Engine/World.h"

namespace Engine {

DESCRIBE(StateColors)
    MEMBERS(Normal, Highlighted, Pressed, Disabled, FadeTime)
END

DESCRIBE(Control, Component)
    MEMBERS(TargetGraphic, TintsAll, Colors)
    MEMBER(_isInteractable, Core::Key("IsInteractable"))
END

DESCRIBE_COMPONENT(Button, Control)
    MEMBER(Clicked)
    ACTION(Click)
END

DESCRIBE_COMPONENT(Toggle, Control)
    MEMBERS(Changed, Mark, Knob)
    MEMBER(_isOn, Core::Key("IsOn"))
END

DESCRIBE_COMPONENT(Slider, Control)
    MEMBERS(Min, Max, IsWhole, Changed, Fill, Knob)
    MEMBER(_value, Core::Key("Value"))
END

DESCRIBE_COMPONENT(ScrollView, Component)
    MEMBERS(Content, Viewport, IsHorizontal, IsVertical, IsElastic, WheelSpeed, Slowdown, Changed)
END

DESCRIBE_COMPONENT(EventTrigger, Component)
END

// ---- Control ----

bool Control::CanBeUsed() const {
    if (!_isInteractable || !IsActive()) return false;
    for (const Engine::Object* above = &Object(); above; above = above->Parent())
        if (const CanvasGroup* group = above->Get<CanvasGroup>(); group && !group->IsInteractable) return false;
    return true;
}

// Nobody told it what the pointer did while it was hidden.
void Control::OnEnable() {
    _isInside = _isPressed = false;
    Refresh(true);
}

void Control::SetInteractable(bool interactable) {
    _isInteractable = interactable;
    Refresh();
}

void Control::Refresh(bool atOnce) {
    const State state = !_isInteractable ? State::Disabled
                        : _isPressed     ? State::Pressed
                        : _isInside      ? State::Highlighted
                                         : State::Normal;
    if (state == _state && !atOnce) return;
    _state = state;
    OnStateChanged(state, atOnce);
}

void Control::OnStateChanged(State state, bool atOnce) {
    const Color colors[] = {Colors.Normal, Colors.Highlighted, Colors.Pressed, Colors.Disabled};
    const Color color = colors[static_cast<int>(state)];
    const double duration = atOnce || state == State::Pressed ? 0 : Colors.FadeTime;
    Graphic* graphic = TargetGraphic ? TargetGraphic.TryGet() : Object().Get<Graphic>();
    if (graphic) graphic->CrossFade(color, duration);
    if (!TintsAll) return;
    for (const Handle<Graphic>& other : Object().GetAllInChildren<Graphic>(true))
        if (other != graphic && Tints(*other)) other->CrossFade(color, duration);
}

bool Control::Tints(const Graphic& below) const { return below.Object().GetInParents<Control>() == this; }

void Control::OnPointer(PointerAction action, PointerEvent&) {
    if (action == PointerAction::Enter) _isInside = true;
    if (action == PointerAction::Exit) _isInside = false;
    if (action == PointerAction::Down) _isPressed = true;
    if (action == PointerAction::Up) _isPressed = false;
    Refresh();
}

// ---- Button, toggle, slider ----

void Button::OnPointer(PointerAction action, PointerEvent& event) {
    if (action == PointerAction::Click) return Click();
    Control::OnPointer(action, event);
}

void Button::Click() {
    if (CanBeUsed()) Clicked();
}

void Toggle::OnEnable() {
    Control::OnEnable();
    Draw(true);
}

void Toggle::Draw(bool atOnce) {
    if (Mark) Mark->Object().SetActive(_isOn);
    if (!Knob) return;
    const float from = Knob->Placement().AnchorMin.x, to = _isOn != IsMirrored(Object()) ? 1 : 0;
    const auto stand = [knob = Knob](float at) {
        if (!knob) return;
        knob->SetAnchors({at, 0.5f}, {at, 0.5f});
        knob->SetPivot({at, 0.5f});
    };
    _slide.Stop();
    if (atOnce) stand(to);
    else _slide = Tween::Value(from, to, Colors.FadeTime, stand, &Object());
}

void Toggle::SetOn(bool on, bool tell) {
    if (on == _isOn) return;
    _isOn = on;
    Draw(!IsActive());
    if (tell) Changed(on);
}

void Toggle::OnPointer(PointerAction action, PointerEvent& event) {
    if (action != PointerAction::Click) return Control::OnPointer(action, event);
    if (CanBeUsed()) SetOn(!_isOn);
}

void Slider::OnEnable() {
    Control::OnEnable();
    Draw();
}

void Slider::SetValue(float value, bool tell) {
    value = std::clamp(IsWhole ? std::round(value) : value, Min, std::max(Min, Max));
    if (value == _value) return;
    _value = value;
    Draw();
    if (tell) Changed(value);
}

void Slider::SetRange(float min, float max, float value) {
    Min = min, Max = max;
    SetValue(value);
    Draw();
}

void Slider::Draw() {
    const float part = Max > Min ? (_value - Min) / (Max - Min) : 0;
    const bool isMirrored = IsMirrored(Object());
    const float at = isMirrored ? 1 - part : part;
    if (Fill) Fill->SetAnchors({isMirrored ? at : 0, 0}, {isMirrored ? 1 : at, 1});
    if (Knob) Knob->SetAnchors({at, 0.5f}, {at, 0.5f});
}

void Slider::OnPointer(PointerAction action, PointerEvent& event) {
    Control::OnPointer(action, event);
    if ((action != PointerAction::Down && action != PointerAction::Drag) || !CanBeUsed()) return;
    // The knob stands under the finger, also where its way is shorter than the object.
    const Engine::Object& way = Knob && Knob->Parent() ? *Knob->Parent() : Object();
    const Rectangle& place = way.Rectangle();
    const float part = (Pointers::PointOn(way, event.Place).x - place.X) / std::max(place.Width, 1e-3f);
    SetValue(Min + (Max - Min) * (IsMirrored(Object()) ? 1 - part : part));
}

// ---- ScrollView ----

Vector2 ScrollView::ViewSize() const { return (Viewport ? *Viewport : Object()).Rectangle().Size(); }
Vector2 ScrollView::ContentSize() const { return Content ? Content->Rectangle().Size() : Vector2(0); }

// To the right and downwards, as the content moves under the view: 0 shows its start.
Vector2 ScrollView::Offset() const {
    if (!Content) return {0, 0};
    const Engine::Object& view = Viewport ? *Viewport : Object();
    const Rectangle& inside = Content->Rectangle();
    const Vector2 corner(view.ToLocal(Content->ToWorld({inside.X, inside.Max().y, 0})));
    return {corner.x - view.Rectangle().X, corner.y - view.Rectangle().Max().y};
}

void ScrollView::SetOffset(Vector2 offset) {
    if (!Content) return;
    const Vector2 change = offset - Offset();
    if (glm::length(change) < 0.01f) return;
    Content->SetPosition(Content->Placement().Position + Vector3(change, 0));
    Changed(NormalizedPosition());
}

// How far an offset lies beyond the ends.
Vector2 ScrollView::Overshoot(Vector2 offset) const {
    const Vector2 most = glm::max(ContentSize() - ViewSize(), 0.0f);
    return {offset.x - std::clamp(offset.x, -most.x, 0.0f), offset.y - std::clamp(offset.y, 0.0f, most.y)};
}

Vector2 ScrollView::NormalizedPosition() const {
    const Vector2 most = glm::max(ContentSize() - ViewSize(), 0.0f), offset = Offset();
    return {most.x > 0 ? -offset.x / most.x : 0, most.y > 0 ? 1 - offset.y / most.y : 0};
}

void ScrollView::SetNormalizedPosition(Vector2 position) {
    const Vector2 most = glm::max(ContentSize() - ViewSize(), 0.0f);
    SetOffset({-position.x * most.x, (1 - position.y) * most.y});
}

void ScrollView::OnPointer(PointerAction action, PointerEvent& event) {
    const Vector2 scale(glm::length(Vector3(Object().WorldMatrix()[0])));
    const Vector2 along(IsHorizontal, IsVertical);
    switch (action) {
        case PointerAction::Down: StopMovement(); break;
        case PointerAction::BeginDrag: _isDragged = true; break;
        case PointerAction::EndDrag: _isDragged = false; break;
        case PointerAction::Drag: {
            _isDragged = true;  // also when it was off as the drag began
            const Vector2 moved = event.Moved / scale * along;
            const Vector2 over = Overshoot(Offset() + moved);
            // Beyond an end the content follows less and less, or not at all.
            const Vector2 give =
                IsElastic ? Vector2(1) / (Vector2(1) + glm::abs(over) / (ViewSize() * 0.25f + 1.0f)) : Vector2(0);
            const Vector2 step(over.x != 0 ? (IsElastic ? moved.x * give.x : moved.x - over.x) : moved.x,
                               over.y != 0 ? (IsElastic ? moved.y * give.y : moved.y - over.y) : moved.y);
            SetOffset(Offset() + step);
            const auto frame = static_cast<float>(std::max(World::Current().FrameTime(), 1e-3));
            _speed = _speed * 0.4f + moved / frame * 0.6f;
            break;
        }
        case PointerAction::Wheel: {
            const Vector2 turn = IsVertical ? Vector2(0, -event.Wheel.y) : Vector2(event.Wheel.y + event.Wheel.x, 0);
            const Vector2 wanted = Offset() + turn * WheelSpeed;
            SetOffset(wanted - Overshoot(wanted));
            break;
        }
        default: break;
    }
}

void ScrollView::LateUpdate() {
    if (!Content || _isDragged) return;
    const auto seconds = static_cast<float>(World::Current().FrameTime());
    const Vector2 offset = Offset(), over = Overshoot(offset);
    if (glm::length(_speed) < 1 && glm::length(over) < 0.01f) return;
    Vector2 next = offset + _speed * seconds;
    // Behind an end it comes back, and the speed is spent.
    for (int i = 0; i < 2; ++i) {
        if (over[i] == 0) continue;
        _speed[i] = 0;
        next[i] = offset[i] - over[i] * (std::fabs(over[i]) < 0.5f ? 1 : std::min(1.0f, seconds * 14));
    }
    const Vector2 beyond = Overshoot(next);
    if (!IsElastic) next -= beyond;
    if (!IsElastic && glm::length(beyond) > 0) StopMovement();
    _speed *= std::pow(Slowdown, seconds);
    if (glm::length(_speed) < 10) StopMovement();
    SetOffset(next);
}

// ---- EventTrigger ----

int EventTrigger::Add(PointerAction action, std::function<void(PointerEvent&)> callback) {
    _entries.push_back({action, std::move(callback)});
    return static_cast<int>(_entries.size());
}

unsigned EventTrigger::HandledActions() const {
    unsigned actions = 0;
    for (const Entry& entry : _entries) actions = actions | entry.Action;
    if (actions & static_cast<unsigned>(PointerAction::Click)) actions = actions | PointerAction::ClickAfterDrag;
    return actions;
}

void EventTrigger::OnPointer(PointerAction action, PointerEvent& event) {
    if (action == PointerAction::ClickAfterDrag) action = PointerAction::Click;
    for (const Entry& entry : std::vector(_entries))
        if (entry.Action == action) entry.Callback(event);
}

}  // namespace Engine
