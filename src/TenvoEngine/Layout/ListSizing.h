#pragma once
#include "Engine/Canvas/Layout.h"
#include "Engine/Canvas/Widgets.h"

// Lists whose view and panel change their size.
namespace TenvoEngine {

// A panel at the lower edge that a finger on its lists pulls up before they scroll.
class ScrollerInsetResizer : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::ScrollView>> referenceScrollRects;
    Engine::Handle<Engine::Object> referenceRect;
    float minSize = 0, maxSize = 0;
    float startingPosition = 0;  // 0 is up, 1 is down

    void SetDefaultPosition();
    void MapScrollRectEvents();
    void ResetStartingInputParams();
    void OnScroll(Engine::Vector2 place, const Engine::ScrollView& list);
    void OnStart() override;
    void Update() override;
    void OnRectangleChanged() override;
    COMPONENT

private:
    void MoveBelow(float distance);
    float _startingInputYPos = 0, _startingCurrentY = 0, _canvasScale = 1;
};

// A list whose view is small or large, whatever its content needs.
class ScrollRectDynamicResizer : public Engine::Component {
public:
    Engine::Vector2 minSize{0}, maxSize{0};
    Engine::Handle<Engine::ScrollView> scrollRect;  // its own object's

    void UpdateSizeLimit();
    void OnWake() override;
    void Update() override;
    COMPONENT

private:
    Engine::Handle<Engine::LayoutElement> _layoutElement;
    Engine::Vector2 _lastContentSize{0};
};

// Makes a panel no higher than what it holds, up to the most that its ParentFitter allows. Lists in it need a
// ScrollFitter.
class PanelWrapper : public Engine::Component {
public:
    void OnWake() override;
    void LateUpdate() override;
    COMPONENT

private:
    float _most = 0;
    int64_t _seenLayout = -1;
};

// Tells of size changes once for each frame.
class ScrollerViewport : public Engine::Component {
public:
    Engine::Signal<> rectDimensionsChanged;
    void OnRectangleChanged() override { _isDirty = true; }
    void LateUpdate() override;
    COMPONENT

private:
    bool _isDirty = false;
};

}  // namespace TenvoEngine
