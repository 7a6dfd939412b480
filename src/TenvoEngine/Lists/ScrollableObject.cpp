#include "TenvoEngine/Lists/ScrollableObject.h"

#include "Engine/Tween.h"

namespace TenvoEngine {

using Engine::Handle, Engine::PointerAction, Engine::ScrollView, Engine::Vector2;

DESCRIBE_COMPONENT(ScrollableObject, Engine::Component)
    MEMBERS(ScrollRect, ClickAction)
    FORMER_NAME(ScrollRect, _scrollRect)
END

DESCRIBE_COMPONENT(ScrollRectSnap, Engine::Component)
    ACTION(SelectElement)
END

DESCRIBE_COMPONENT(ScrollToBehaviour, Engine::Component)
    MEMBERS(scrollToDirection, delayFrame)
    ACTION(ScrollToTop)
    ACTION(ScrollToBottom)
END

// ---- Taps and drags ----

// Where nothing scrolls, a finger may move on what it taps.
unsigned ScrollableObject::HandledActions() const {
    const unsigned taps = PointerAction::Down | PointerAction::Click;
    const unsigned drags =
        PointerAction::BeginDrag | PointerAction::Drag | PointerAction::EndDrag | PointerAction::Wheel;
    return ScrollRect ? taps | drags : taps;
}

void ScrollableObject::OnPointer(PointerAction action, Engine::PointerEvent& event) {
    if (action == PointerAction::Click) return ClickAction();
    if (!ScrollRect) return;
    if (action == PointerAction::BeginDrag) {
        _isDragging = true;
        // A quick finger has left it by now, and taps nothing.
        const bool isHere = event.Target && event.Target->IsChildOf(Object());
        _initialDragPosition = isHere ? event.Place : Vector2(INFINITY);
        // The list moves from here on, and the button that the cell may be is no longer pressed.
        if (auto* control = Object().Get<Engine::Control>()) control->OnPointer(PointerAction::Up, event);
    }
    if (action == PointerAction::EndDrag) _isDragging = false;
    if (ScrollRect->IsActive()) ScrollRect->OnPointer(action, event);
    // A hand that trembled has tapped.
    if (action == PointerAction::EndDrag && glm::distance(_initialDragPosition, event.Place) <= dragDistanceThreshold)
        ClickAction();
}

// A cell may be put away while the finger that lies on it scrolls its list: the list follows all the same.
void ScrollableObject::OnDisable() {
    _isDragging = false;
    if (ScrollRect) Engine::Pointers::PassDrag(Object(), ScrollRect->Object());
}

bool IsObjectDragging(const Engine::Object& object) {
    const auto* scrollable = object.Get<ScrollableObject>();
    return scrollable && scrollable->IsDragging();
}

// ---- Snapping ----

void ScrollRectSnap::SelectElement(int index) {
    if (index < 0 || index >= static_cast<int>(_elements.size())) return;
    if (_isSnapping) _targetIndex = index;
    else SnapTo(index);
}

void ScrollRectSnap::SnapTo(int index) {
    auto* const view = Object().Get<ScrollView>();
    if (!view) return;
    _isSnapping = true;
    _targetIndex = -1;
    const Vector2 start = view->NormalizedPosition();
    const size_t steps = _elements.size() - 1;
    const Vector2 target(steps > 0 ? static_cast<float>(index) / static_cast<float>(steps) : 0);
    const auto move = [view = Handle<ScrollView>(view), start, target](float part) {
        if (view) view->SetNormalizedPosition(start + (target - start) * part);
    };
    Engine::Tween::Value(0, 1, 0.2, move, &Object()).Ease(Engine::Easing::Linear).OnComplete([this] {
        _isSnapping = false;
        SelectElement(_targetIndex);  // if it is still there
    });
}

// ---- Scrolling to an end ----

void ScrollToBehaviour::OnStart() { scrollToDirection == ScrollToDirection::Top ? ScrollToTop() : ScrollToBottom(); }

Engine::Routine ScrollToBehaviour::ScrollTo(float height) {
    if (delayFrame > 0) co_await Engine::Frames(delayFrame);
    if (auto* view = Object().Get<ScrollView>()) view->SetNormalizedPosition({0, height});
}

}  // namespace TenvoEngine
