#include "TenvoEngine/Layout/Resizers.h"

#include <algorithm>
#include <cmath>

#include "TenvoEngine/Layout/CanvasExtension.h"

namespace TenvoEngine {

using Engine::Handle, Engine::Input, Engine::NearlyEqual, Engine::Routine, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(ScrollerInsetResizer, Engine::Component)
MEMBERS(referenceScrollRects, referenceRect, minSize, maxSize, startingPosition)
END

DESCRIBE_COMPONENT(ScrollRectDynamicResizer, Engine::Component)
MEMBERS(minSize, maxSize, scrollRect)
END

DESCRIBE_COMPONENT(SpriteAspectRatioController, Engine::Component)
MEMBERS(aspectRatioBase)
ACTION(Refresh)
END

DESCRIBE_COMPONENT(LayoutElementExtended, Engine::Component)
MEMBERS(useSpriteWidth, useSpriteHeight, usePercentageWidth, usePercentageHeight, layoutElement, m_PercentageWidth,
        m_PercentageHeight)
END

DESCRIBE_COMPONENT(LayoutFillUpSizeHelper, Engine::Component)
MEMBERS(targetFillUpRect, targetFillUpRectLayoutGroup, direction, offset)
MEMBER(TargetLayoutGroup, Core::Key("targetLayoutGroup"))
ACTION(Refresh)
END

DESCRIBE_COMPONENT(ScrollerViewport, Engine::Component)
MEMBERS(rectDimensionsChanged)
END

DESCRIBE_COMPONENT(ScreenSpaceChecker, Engine::Component)
MEMBERS(checkWidth, checkHeight, minScreenWidth, minScreenHeight)
END

DESCRIBE_COMPONENT(UILayoutForceRebuild, Engine::Component)
MEMBERS(autoRebuild, layouts)
ACTION(UpdateUI)
END

DESCRIBE_COMPONENT(ULayoutLazyUpdate, Engine::Component)
MEMBERS(delay, layoutGroup)
END

DESCRIBE_COMPONENT(FollowObject, Engine::Component)
MEMBERS(target, ShouldResize)
END

DESCRIBE_COMPONENT(FollowTargetZ, Engine::Component)
MEMBERS(target)
END

// ---- A panel that its lists pull up ----

void ScrollerInsetResizer::OnStart() {
    _canvasScale = OverlayScale();
    OnRectangleChanged();
    SetDefaultPosition();
    MapScrollRectEvents();
}

void ScrollerInsetResizer::OnRectangleChanged() {
    if (referenceRect)
        SetRectangleSize(Object(), {Object().Rectangle().Width, referenceRect->Rectangle().Height - minSize});
}

void ScrollerInsetResizer::MoveBelow(float distance) {
    const float most = std::max(maxSize - minSize, 0.0f);
    Vector3 place = Object().Placement().Position;
    place.y = -std::clamp(distance, 0.0f, most);
    Object().SetPosition(place);
}

void ScrollerInsetResizer::SetDefaultPosition() {
    MoveBelow((maxSize - minSize) * std::clamp(startingPosition, 0.0f, 1.0f));
}

void ScrollerInsetResizer::MapScrollRectEvents() {
    for (const Handle<Engine::ScrollView>& list : referenceScrollRects)
        if (list)
            list->Changed.Add([self = Handle<ScrollerInsetResizer>(this), list](Vector2 place) {
                if (self && list) self->OnScroll(place, *list);
            });
}

void ScrollerInsetResizer::ResetStartingInputParams() {
    _startingCurrentY = std::fabs(Object().Placement().Position.y);
    _startingInputYPos = Input::PointerPlace().y;
}

static bool IsNewPress() {
    return std::ranges::any_of(Input::Events(), [](const Engine::InputEvent& event) {
        return event.What == Engine::InputEvent::Kind::PointerDown && event.Button == 0;
    });
}

void ScrollerInsetResizer::Update() {
    if (IsNewPress()) ResetStartingInputParams();
}

void ScrollerInsetResizer::OnScroll(Vector2, const Engine::ScrollView& list) {
    if (!Input::IsPointerDown()) return;
    const bool isUp = Object().Placement().Position.y == 0;
    const bool isScrolled = list.Content && list.Content->Placement().Position.y > 0;
    // In a slow frame a list can move before Update has seen the press.
    if (IsNewPress() || (isUp && isScrolled)) return ResetStartingInputParams();
    MoveBelow((_startingInputYPos - Input::PointerPlace().y) / _canvasScale + _startingCurrentY);
}

// ---- Sizes that follow a content ----

void ScrollRectDynamicResizer::OnWake() {
    if (!scrollRect) scrollRect = Object().Get<Engine::ScrollView>();
    if (!scrollRect) return;
    Engine::Object& viewport = scrollRect->Viewport ? *scrollRect->Viewport : scrollRect->Object();
    _layoutElement = &viewport.GetOrAdd<Engine::LayoutElement>();
}

void ScrollRectDynamicResizer::Update() {
    if (!scrollRect || NearlyEqual(scrollRect->ContentSize(), _lastContentSize)) return;
    _lastContentSize = scrollRect->ContentSize();
    UpdateSizeLimit();
}

void ScrollRectDynamicResizer::UpdateSizeLimit() {
    if (!_layoutElement) return;
    const auto limit = [&](float& size, int i) {
        if (minSize[i] > 0 && maxSize[i] > 0) size = _lastContentSize[i] > minSize[i] ? maxSize[i] : minSize[i];
    };
    limit(_layoutElement->MinWidth, 0);
    limit(_layoutElement->MinHeight, 1);
    Engine::Object::CountChange();
}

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
        Engine::Object::CountChange();
    }
}

// ---- Parts of the parent ----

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
            Engine::Object::CountChange();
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
    Engine::Object::CountChange();
}

void LayoutElementExtended::SetPercentageHeight(float part) {
    m_PercentageHeight = part;
    if (!usePercentageHeight || !layoutElement) return;
    layoutElement->MinHeight = layoutElement->PreferredHeight = ParentSize().y * part;
    Engine::Object::CountChange();
}

// ---- What is left over ----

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
    Engine::Object::CountChange();
}

// ---- Small ones ----

void ScrollerViewport::LateUpdate() {
    if (std::exchange(_isDirty, false)) rectDimensionsChanged();
}

void ScreenSpaceChecker::OnEnable() {
    const Vector2 screen = Engine::Canvas::Screen();
    const bool isTooSmall = (checkWidth && screen.x <= minScreenWidth) || (checkHeight && screen.y <= minScreenHeight);
    Object().SetActive(!isTooSmall);
}

void UILayoutForceRebuild::UpdateUI() {
    for (const Handle<Engine::Object>& layout : layouts)
        if (layout) Engine::LayOut(*layout);
}

void UILayoutForceRebuild::OnStart() {
    if (autoRebuild) ScheduleToRebuildLayout();
}
void UILayoutForceRebuild::ScheduleToRebuildLayout() { RebuildLater(); }

Routine UILayoutForceRebuild::RebuildLater() {
    co_await Engine::NextFrame();
    UpdateUI();
}

void ULayoutLazyUpdate::SafeStartSchedule() {
    _running.Stop();
    if (layoutGroup) _running = RefreshTwice();
}

Routine ULayoutLazyUpdate::RefreshTwice() {
    for (int i = 0; i < 2; ++i) {
        co_await Engine::Wait(delay);
        if (layoutGroup) layoutGroup->Refresh();
    }
}

// ---- Followers ----

void FollowObject::Update() {
    if (!target) return;
    MoveTo(Object(), target->WorldPosition());
    const Vector2 size = target->Rectangle().Size();
    if (!ShouldResize || !Object().Placement().HasRectangle || NearlyEqual(size, _lastSize)) return;
    _lastSize = size;
    SetRectangleSize(Object(), size + 5.0f);
    Object().SetScale(target->Placement().Scale);
}

void FollowTargetZ::Update() {
    if (!target) return;
    const Vector3 place = Object().WorldPosition();
    MoveTo(Object(), {place.x, place.y, target->WorldPosition().z + 1});
}

}  // namespace TenvoEngine
