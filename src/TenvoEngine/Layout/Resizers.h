#pragma once
#include "Engine/Canvas/Widgets.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Layout/RectangleListeners.h"

// What keeps rectangles in shape where the layout alone does not.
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

ENUM(AspectRatioBase, Width = 0, Height = 1)

// Gives its image the shape of its picture.
class SpriteAspectRatioController : public Engine::Component {
public:
    AspectRatioBase aspectRatioBase = AspectRatioBase::Height;  // the side that stays
    float aspectRatio = 0;
    void Refresh();
    COMPONENT
};

// Sizes its own place in the layout by its picture or as a part of its parent.
class LayoutElementExtended : public Engine::Component {
public:
    bool useSpriteWidth = false, useSpriteHeight = false, usePercentageWidth = false, usePercentageHeight = false;
    Engine::Handle<Engine::LayoutElement> layoutElement;  // its own object's, unless told otherwise

    float PercentageWidth() const { return m_PercentageWidth; }
    void SetPercentageWidth(float part);  // from 0 to 1
    float PercentageHeight() const { return m_PercentageHeight; }
    void SetPercentageHeight(float part);
    void OnWake() override;
    void OnEnable() override { CheckSize(); }
    void OnRectangleChanged() override { CheckSize(); }
    void Update() override;
    COMPONENT

private:
    Engine::Vector2 ParentSize() const;
    void CheckSize();
    float m_PercentageWidth = 0, m_PercentageHeight = 0;
    Engine::Vector2 _lastParentSize{0};
};

ENUM(LayoutFillUpSizeDirection, Left = 0, Right = 1, Top = 2, Bot = 3)

// Fills the room that the children of one layout leave with the padding of another, or pads the first where they need
// more.
class LayoutFillUpSizeHelper : public Engine::Component {
public:
    Engine::Handle<Engine::Object> targetFillUpRect;
    Engine::Handle<Engine::LayoutGroup> TargetLayoutGroup, targetFillUpRectLayoutGroup;
    LayoutFillUpSizeDirection direction = LayoutFillUpSizeDirection::Left;
    int offset = 0;

    void Refresh();  // in the next frame
    void OnWake() override;
    COMPONENT

private:
    Engine::Routine FillUp();
    Engine::Padding _originTargetFillUpOffsetPadding;
    Engine::Routine _running;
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

// Hides its object on small screens.
class ScreenSpaceChecker : public Engine::Component {
public:
    bool checkWidth = false, checkHeight = false;
    float minScreenWidth = 0, minScreenHeight = 0;  // in pixels; the object needs more
    void OnEnable() override;
    COMPONENT
};

// Lays rectangles out at once, in their order, for screens that need the sizes now.
class UILayoutForceRebuild : public Engine::Component {
public:
    bool autoRebuild = false;  // also in the frame after its start
    std::vector<Engine::Handle<Engine::Object>> layouts;
    void UpdateUI();
    void ScheduleToRebuildLayout();
    void OnStart() override;
    COMPONENT

private:
    Engine::Routine RebuildLater();
};

// Lays a group out again a little after it appeared, when late content has come.
class ULayoutLazyUpdate : public Engine::Component {
public:
    float delay = 0.1f;
    Engine::Handle<Engine::LayoutGroup> layoutGroup;
    void SafeStartSchedule();
    void OnEnable() override { SafeStartSchedule(); }
    COMPONENT

private:
    Engine::Routine RefreshTwice();
    Engine::Routine _running;
};

// Stands where its target stands.
class FollowObject : public Engine::Component {
public:
    Engine::Handle<Engine::Object> target;
    bool ShouldResize = false;  // also frames it closely
    void Update() override;
    COMPONENT

private:
    Engine::Vector2 _lastSize{0};
};

// Stays one unit behind its target.
class FollowTargetZ : public Engine::Component {
public:
    Engine::Handle<Engine::Object> target;
    void Update() override;
    COMPONENT
};

}  // namespace TenvoEngine
