/*
 * Components and helpers that watch, size and test rectangles on a canvas. RectTransformChecker
 * polls its target and signals whether it fits the screen; ScrollRectStateChecker listens and
 * turns a scroll view on or off accordingly. RectTransformDelayResize sets edges once after the
 * start, and RectTransformFollow copies another object's place and size on every frame. Delayed
 * calls hold handles, as their component may be gone by the time they run.
 */
#include "TenvoEngine/Helpers/RectangleHelpers.h"

#include <algorithm>

#include "Core/Log.h"
#include "Engine/Schedule.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using Engine::Handle, Engine::NearlyEqual, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(RectTransformChecker, Engine::Component)
    MEMBERS(OnRectTransformUpdateEvent, targetRectTransform, checkInterval, delayStart)
END

DESCRIBE_COMPONENT(ScrollRectStateChecker, Engine::Component)
    MEMBERS(rectTransformChecker, scrollRect, shouldCheckWidth, shouldCheckHeight, delay)
END

DESCRIBE_COMPONENT(RectTransformDelayResize, Engine::Component)
    MEMBERS(leftOffset, rightOffset, topOffset, bottomOffset)
END

DESCRIBE_COMPONENT(RectTransformFollow, Engine::Component)
    MEMBERS(target, mode)
END

// ---- RectTransformChecker ----

void RectTransformChecker::OnStart() {
    const auto init = [self = Handle<RectTransformChecker>(this)] {
        if (self) self->Init();
    };
    if (delayStart >= 0) Engine::Schedule::CallLater(delayStart, init, {.Owner = &Object()});
}

void RectTransformChecker::Init() {
    if (!targetRectTransform) return Core::LogError(Object().Path() + ": the target rectangle is not assigned.");
    // Listeners hear the first state at once, without waiting for a change.
    CheckIfRectTransformIsWithinScreen();
    Remember();
    // Init may be called again, by hand or by the delayed start; without this stop two loops would
    // signal side by side.
    _watch.Stop();
    _watch = Watch(this);
}

// It goes on while its object is hidden, as behind another tab.
Engine::Routine RectTransformChecker::Watch(Handle<RectTransformChecker> self) {
    // Static and with a handle, because the checker can vanish during a wait; the loop then ends
    // at its next turn.
    while (self) {
        if (self->targetRectTransform && self->HasRectTransformChanged()) {
            // Remembered before listeners are told, so that a change they make to the rectangle
            // still differs from the stored values and is noticed at the next look.
            self->Remember();
            self->CheckIfRectTransformIsWithinScreen();
        }
        // A listener may have destroyed the checker just now, so the handle is tested again before
        // its interval is read.
        co_await Engine::Wait(self ? self->checkInterval : 0);
    }
}

void RectTransformChecker::Remember() {
    lastSize = targetRectTransform->Rectangle().Size();
    lastPosition = targetRectTransform->Placement().Position;
}

bool RectTransformChecker::HasRectTransformChanged() const {
    return !NearlyEqual(targetRectTransform->Rectangle().Size(), lastSize) ||
           !NearlyEqual(targetRectTransform->Placement().Position, lastPosition);
}

void RectTransformChecker::CheckIfRectTransformIsWithinScreen() {
    const Engine::Rectangle bounds = ScreenBounds(*targetRectTransform);
    const Vector2 screen = Engine::Canvas::Screen();
    // Touching the border counts as within: on a screen 1920 wide, bounds from 0 to 1920 fit, and
    // from -1 to 1919 they do not.
    OnRectTransformUpdateEvent(bounds.X >= 0 && bounds.Max().x <= screen.x,
                               bounds.Y >= 0 && bounds.Max().y <= screen.y);
}

// ---- ScrollRectStateChecker ----

void ScrollRectStateChecker::OnEnable() {
    if (!rectTransformChecker) return;
    // The listener holds `this`, so OnDisable must remove it by the number kept here.
    _subscription = rectTransformChecker->OnRectTransformUpdateEvent.Add([this](bool width, bool height) {
        _isWithinScreenWidth = width, _isWithinScreenHeight = height;
        // With a delay of 0 or less the state is only stored, and the scroll view changes only
        // when UpdateScrollRectState is called directly.
        if (delay > 0) UpdateScrollRectState();
    });
}

void ScrollRectStateChecker::OnDisable() {
    if (rectTransformChecker) rectTransformChecker->OnRectTransformUpdateEvent.Remove(_subscription);
}

void ScrollRectStateChecker::OnStart() {
    const auto update = [self = Handle<ScrollRectStateChecker>(this)] {
        if (self) self->UpdateScrollRectState();
    };
    // If the checker has not signalled by then, both flags are still false, which counts as too
    // large and leaves the list scrollable.
    if (delay > 0) Engine::Schedule::CallLater(delay, update, {.Owner = &Object()});
}

void ScrollRectStateChecker::UpdateScrollRectState() {
    if (!scrollRect) return;
    // The flag is turned round: content that fits the width switches scrolling off, and content
    // that is wider switches it on.
    if (shouldCheckWidth) scrollRect->SetEnabled(!_isWithinScreenWidth);
    if (shouldCheckHeight) scrollRect->SetEnabled(!_isWithinScreenHeight);
}

// ---- RectTransformDelayResize and RectTransformFollow ----

void RectTransformDelayResize::OnStart() {
    const auto resize = [self = Handle<RectTransformDelayResize>(this)] {
        if (!self) return;
        Engine::Object& rectangle = self->Object();
        // Each of these reads the edges anew and writes back its own side, so their order does not
        // matter. Positive offsets shrink the rectangle inwards.
        Top(rectangle, self->topOffset), Bottom(rectangle, self->bottomOffset);
        Left(rectangle, self->leftOffset), Right(rectangle, self->rightOffset);
    };
    Engine::Schedule::CallLater(0, resize, {.Owner = &Object()});
}

void RectTransformFollow::Update() {
    if (mode == FollowMode::Update) Follow();
}
void RectTransformFollow::LateUpdate() {
    if (mode == FollowMode::LateUpdate) Follow();
}

// Cheap to call on every frame: both calls below leave the object alone when place or size already
// match.
void RectTransformFollow::Follow() {
    if (!target) return;
    MoveTo(Object(), target->WorldPosition());
    SetRectangleSize(Object(), target->Rectangle().Size());
}

// ---- Lists and buttons ----

bool IsPointInsideViewport(Vector2 point, const Engine::Rectangle& viewport) {
    return point.x >= viewport.X && point.y >= viewport.Y && point.x <= viewport.Max().x && point.y <= viewport.Max().y;
}

bool IsElementInViewport(const Engine::ScrollView* scrollRect, const Engine::Object* element) {
    if (!scrollRect || !element) return false;
    // A list without a viewport of its own is measured by its own rectangle.
    const Engine::Object& viewport = scrollRect->Viewport ? *scrollRect->Viewport : scrollRect->Object();
    const Engine::Rectangle& own = element->Rectangle();
    // Only these four are tested, so an element that reaches past the viewport on all sides, with
    // each corner outside, gives false.
    const Vector2 corners[] = {own.Min(), own.Max(), {own.X, own.Max().y}, {own.Max().x, own.Y}};
    return std::ranges::any_of(corners, [&](Vector2 corner) {
        // Goes through world space, since the element and the viewport each have their own origin,
        // scale and rotation.
        const Vector3 seen = viewport.ToLocal(element->ToWorld(Vector3(corner, 0)));
        return IsPointInsideViewport(seen, viewport.Rectangle());
    });
}

void SetColorBlock(Engine::Button& button, Engine::Color color) {
    button.Colors.Normal = button.Colors.Highlighted = button.Colors.Disabled = color;
    button.Refresh(true);
}

void SetColorBlockDefault(Engine::Button& button) {
    // Only the alpha changes, so the disabled colour keeps its hue; the normal and highlighted
    // colours stay as SetColorBlock left them.
    button.Colors.Disabled.A = 1;
    button.Colors.FadeTime = 0.1;
    button.Refresh(true);
}

}  // namespace TenvoEngine
