#pragma once
#include "Engine/Canvas/Layout.h"

// What sizes elements by their picture, their parent or the room that others leave.
namespace TenvoEngine {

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

// Makes a scrolling view as large as its content where there is room, and no larger.
class ScrollFitter : public Engine::Component, public Engine::ILayoutItem {
public:
    Engine::Room RoomFor(Engine::Axis axis) const override;
    COMPONENT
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

}  // namespace TenvoEngine
