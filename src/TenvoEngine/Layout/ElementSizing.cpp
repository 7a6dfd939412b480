#include "TenvoEngine/Layout/ElementSizing.h"

#include <cmath>

#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using Engine::NearlyEqual, Engine::Routine, Engine::Vector2;

DESCRIBE_COMPONENT(SpriteAspectRatioController, Engine::Component)
    MEMBERS(aspectRatioBase)
    ACTION(Refresh)
END

DESCRIBE_COMPONENT(LayoutElementExtended, Engine::Component)
    MEMBERS(useSpriteWidth, useSpriteHeight, usePercentageWidth, usePercentageHeight, layoutElement, m_PercentageWidth,
            m_PercentageHeight)
END

DESCRIBE_COMPONENT(ScrollFitter, Engine::Component)
END

DESCRIBE_COMPONENT(LayoutFillUpSizeHelper, Engine::Component)
    MEMBERS(targetFillUpRect, targetFillUpRectLayoutGroup, direction, offset)
    MEMBER(TargetLayoutGroup, Core::Key("targetLayoutGroup"))
    ACTION(Refresh)
END

static Vector2 PictureSize(const Engine::Image& image) {
    return {image.RoomFor(Engine::Axis::X).Preferred, image.RoomFor(Engine::Axis::Y).Preferred};
}

void SpriteAspectRatioController::Refresh() {
    const auto* const image = Object().Get<Engine::Image>();
    const Vector2 picture = image ? PictureSize(*image) : Vector2(0);
    if (picture.x <= 0 || picture.y <= 0) return;
    aspectRatio = picture.x / picture.y;
    Vector2 size = Object().Rectangle().Size();
    if (aspectRatioBase == AspectRatioBase::Height) size.x = size.y * aspectRatio;
    else size.y = size.x / aspectRatio;
    SetRectangleSize(Object(), size);
    if (auto* const element = Object().Get<Engine::LayoutElement>()) {
        element->MinWidth = size.x, element->MinHeight = size.y;
        element->Refresh();
    }
}

void LayoutElementExtended::OnWake() {
    if (!layoutElement) layoutElement = Object().Get<Engine::LayoutElement>();
}

Vector2 LayoutElementExtended::ParentSize() const {
    return Object().Parent() ? Object().Parent()->Rectangle().Size() : Vector2(0);
}

void LayoutElementExtended::Update() {
    if (!layoutElement) return;
    if (const auto* const image = Object().Get<Engine::Image>(); image && (useSpriteWidth || useSpriteHeight)) {
        const Vector2 picture = PictureSize(*image);
        const Vector2 wanted(useSpriteWidth ? picture.x : layoutElement->MinWidth,
                             useSpriteHeight ? picture.y : layoutElement->MinHeight);
        if (wanted != Vector2(layoutElement->MinWidth, layoutElement->MinHeight)) {
            layoutElement->MinWidth = wanted.x, layoutElement->MinHeight = wanted.y;
            layoutElement->Refresh();
        }
    }
    const bool isUnset =
        (usePercentageWidth && layoutElement->MinWidth <= 0) || (usePercentageHeight && layoutElement->MinHeight <= 0);
    if (isUnset || !NearlyEqual(ParentSize(), _lastParentSize)) CheckSize();
}

void LayoutElementExtended::CheckSize() {
    if (!layoutElement) return;
    _lastParentSize = ParentSize();
    const auto set = [](bool isUsed, float target, float& min, float& preferred) {
        if (isUsed && std::fabs(min - target) > 0.001f) min = preferred = target;
    };
    set(usePercentageHeight, _lastParentSize.y * m_PercentageHeight, layoutElement->MinHeight,
        layoutElement->PreferredHeight);
    set(usePercentageWidth, _lastParentSize.x * m_PercentageWidth, layoutElement->MinWidth,
        layoutElement->PreferredWidth);
    if (Object().Parent()) Engine::LayOut(*Object().Parent());
}

void LayoutElementExtended::SetPercentageWidth(float part) {
    m_PercentageWidth = part;
    if (!usePercentageWidth || !layoutElement) return;
    layoutElement->MinWidth = layoutElement->PreferredWidth = ParentSize().x * part;
    layoutElement->Refresh();
}

void LayoutElementExtended::SetPercentageHeight(float part) {
    m_PercentageHeight = part;
    if (!usePercentageHeight || !layoutElement) return;
    layoutElement->MinHeight = layoutElement->PreferredHeight = ParentSize().y * part;
    layoutElement->Refresh();
}

Engine::Room ScrollFitter::RoomFor(Engine::Axis axis) const {
    const auto* const view = Object().Get<Engine::ScrollView>();
    if (!view || !view->Content) return {};
    return {0, RoomOf(*view->Content, axis).Preferred, 0};
}

void LayoutFillUpSizeHelper::OnWake() {
    if (targetFillUpRectLayoutGroup) _originTargetFillUpOffsetPadding = targetFillUpRectLayoutGroup->Padding;
}

void LayoutFillUpSizeHelper::Refresh() {
    _running.Stop();
    _running = FillUp();
}

Routine LayoutFillUpSizeHelper::FillUp() {
    co_await Engine::NextFrame();
    targetFillUpRectLayoutGroup->Padding = _originTargetFillUpOffsetPadding;
    TargetLayoutGroup->Padding = {};
    Engine::LayOut(TargetLayoutGroup->Object());
    Engine::LayOut(*targetFillUpRect);
    Vector2 rest = targetFillUpRect->Rectangle().Size();
    for (const auto& child : targetFillUpRectLayoutGroup->Object().Children()) {
        if (!child->IsActive() || !child->Placement().HasRectangle) continue;
        Engine::LayOut(*child);
        rest -= child->Rectangle().Size();
    }

    const bool isAcross = direction <= LayoutFillUpSizeDirection::Right;
    const float left = isAcross ? rest.x : rest.y;
    const float size = std::trunc(left + static_cast<float>(offset));
    Engine::Padding& padding = (left > 0 ? TargetLayoutGroup : targetFillUpRectLayoutGroup)->Padding;
    const float value = left > 0 ? size : std::fabs(size);
    switch (direction) {
        case LayoutFillUpSizeDirection::Left: padding.Left = value; break;
        case LayoutFillUpSizeDirection::Right: padding.Right = value; break;
        case LayoutFillUpSizeDirection::Top: padding.Top = value; break;
        case LayoutFillUpSizeDirection::Bot:
            if (TargetLayoutGroup->Alignment == Engine::ChildAlignment::MiddleCenter)
                padding.Top = padding.Bottom = std::trunc(value / 2);
            else if (TargetLayoutGroup->Alignment == Engine::ChildAlignment::UpperCenter) padding.Bottom = value;
            break;
    }
    (left > 0 ? TargetLayoutGroup : targetFillUpRectLayoutGroup)->Refresh();
}

}  // namespace TenvoEngine
