#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Engine/Routine.h"

namespace TenvoEngine {

// On a cell that wants taps inside a scroll view that wants drags: it hands those on, and tells the two apart.
class ScrollableObject : public Engine::Component, public Engine::IPointerHandler {
public:
    // In pixels: a finger that ends a drag this near to where the drag began has tapped.
    inline static float dragDistanceThreshold = 2;

    Engine::Handle<Engine::ScrollView> ScrollRect;
    Engine::Signal<> ClickAction;
    bool IsDragging() const { return _isDragging; }

    unsigned HandledActions() const override;
    void OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) override;
    void OnDisable() override;
    COMPONENT

private:
    bool _isDragging = false;
    Engine::Vector2 _initialDragPosition{0};
};

bool IsObjectDragging(const Engine::Object& object);

// Moves the scroll view of its object to one of several elements that share out its length evenly.
class ScrollRectSnap : public Engine::Component {
public:
    void UpdateElements(std::vector<Engine::Handle<Engine::Object>> elements) { _elements = std::move(elements); }
    // While the view still moves, it goes on to the index that was asked for last.
    void SelectElement(int index);
    COMPONENT

private:
    void SnapTo(int index);
    std::vector<Engine::Handle<Engine::Object>> _elements;
    bool _isSnapping = false;
    int _targetIndex = -1;
};

ENUM(ScrollToDirection, Top = 0, Bottom = 1)

// Opens the scroll view of its object at an end, as soon as its content is laid out.
class ScrollToBehaviour : public Engine::Component {
public:
    ScrollToDirection scrollToDirection = ScrollToDirection::Top;
    int delayFrame = 2;
    void ScrollToTop() { ScrollTo(1); }
    void ScrollToBottom() { ScrollTo(0); }
    void OnStart() override;
    COMPONENT

private:
    Engine::Routine ScrollTo(float height);
};

}  // namespace TenvoEngine
