/*
 * Fits panels and list views to what they hold or to the finger on them. ScrollerInsetResizer
 * notes the pointer and its own place at a press, and later scroll events turn the pointer's way
 * since then into an offset that MoveBelow keeps in range. The other components compare a size, a
 * layout counter or a flag in their updates, and pass over the frames without a change.
 */
#include "TenvoEngine/Layout/ListSizing.h"

#include <algorithm>
#include <cmath>

#include "TenvoEngine/Extensions/EngineExtensions.h"
#include "TenvoEngine/Layout/CanvasExtension.h"

namespace TenvoEngine {

using Engine::Handle, Engine::Input, Engine::NearlyEqual, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(ScrollerInsetResizer, Engine::Component)
    MEMBERS(referenceScrollRects, referenceRect, minSize, maxSize, startingPosition)
END

DESCRIBE_COMPONENT(ScrollRectDynamicResizer, Engine::Component)
    MEMBERS(minSize, maxSize, scrollRect)
END

DESCRIBE_COMPONENT(PanelWrapper, Engine::Component)
END

DESCRIBE_COMPONENT(ScrollerViewport, Engine::Component)
    MEMBERS(rectDimensionsChanged)
END

static bool IsNewPress() {
    return std::ranges::any_of(Input::Events(), [](const Engine::InputEvent& event) {
        return event.What == Engine::InputEvent::Kind::PointerDown && event.Button == 0;
    });
}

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

// The distance counts down from the raised place, where y is 0. With sizes 100 and 400, a distance
// of 350 ends at y = -300.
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
                // Both handles are tested, as the panel or the list may be gone when the event
                // comes.
                if (self && list) self->OnScroll(place, *list);
            });
}

void ScrollerInsetResizer::ResetStartingInputParams() {
    _startingCurrentY = std::fabs(Object().Placement().Position.y);
    _startingInputYPos = Input::PointerPlace().y;
}

void ScrollerInsetResizer::Update() {
    if (IsNewPress()) ResetStartingInputParams();
}

void ScrollerInsetResizer::OnScroll(Vector2, const Engine::ScrollView& list) {
    if (!Input::IsPointerDown()) return;
    const bool isUp = Object().Placement().Position.y == 0;
    // While the panel is up and its list is scrolled, the start values are taken anew. The panel
    // then follows the finger from the moment the list is back at its top, without a jump.
    const bool isScrolled = list.Content && list.Content->Placement().Position.y > 0;
    // In a slow frame a list can move before Update has seen the press.
    if (IsNewPress() || (isUp && isScrolled)) return ResetStartingInputParams();
    // From 100 below, a pointer that went from 300 to 200 at scale 2 gives 100 / 2 + 100 = 150
    // below.
    MoveBelow((_startingInputYPos - Input::PointerPlace().y) / _canvasScale + _startingCurrentY);
}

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
        // An axis is limited when both its sizes are above 0. With 200 and 500, content of 150
        // gives 200 and content of 350 gives 500.
        if (minSize[i] > 0 && maxSize[i] > 0) size = _lastContentSize[i] > minSize[i] ? maxSize[i] : minSize[i];
    };
    limit(_layoutElement->MinWidth, 0);
    limit(_layoutElement->MinHeight, 1);
    _layoutElement->Refresh();
}

// LateUpdate overwrites this value in the fitter, so the real upper bound is kept here.
void PanelWrapper::OnWake() { _most = Object().Get<Engine::ParentFitter>()->Most.y; }

void PanelWrapper::LateUpdate() {
    if (std::exchange(_seenLayout, Object().LayoutChange()) == Object().LayoutChange()) return;
    auto& fitter = *Object().Get<Engine::ParentFitter>();
    const float wanted = std::min(_most, Engine::RoomOf(Object(), Engine::Axis::Y).Preferred);
    if (std::fabs(std::exchange(fitter.Most.y, wanted) - wanted) > 0.5f) fitter.Refresh();
}

void ScrollerViewport::LateUpdate() {
    // The flag is cleared before the signal, so a size change that a listener causes is told in a
    // later LateUpdate.
    if (std::exchange(_isDirty, false)) rectDimensionsChanged();
}

}  // namespace TenvoEngine
