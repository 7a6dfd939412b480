#include "TenvoEngine/Lists/ScrollEdges.h"

#include <algorithm>

namespace TenvoEngine {

using Engine::ScrollView;

DESCRIBE_COMPONENT(ScrollEdges, Engine::Component)
    MEMBERS(start, end)
    ACTION(GoBack)
    ACTION(GoOn)
END

DESCRIBE_COMPONENT(RowScrollView, Engine::ScrollView)
END

static float HiddenWidth(const ScrollView& view) { return std::max(view.ContentSize().x - view.ViewSize().x, 0.0f); }

void ScrollEdges::LateUpdate() {
    constexpr float Least = 2;
    const ScrollView& view = *Object().Get<ScrollView>();
    const float hidden = HiddenWidth(view), before = hidden * view.NormalizedPosition().x;
    start->SetActive(before > Least);
    end->SetActive(hidden - before > Least);
}

// What was cut at the edge is whole afterwards.
void ScrollEdges::Go(float way) {
    constexpr double Time = 0.22;
    ScrollView& view = *Object().Get<ScrollView>();
    const float hidden = HiddenWidth(view);
    if (hidden <= 0) return;
    const float step = std::max(view.ViewSize().x - 3 * end->Rectangle().Width, view.ViewSize().x / 2);
    const float from = view.NormalizedPosition().x, to = std::clamp(from + way * step / hidden, 0.0f, 1.0f);
    view.StopMovement();
    _glide.Stop();
    _glide = Engine::Tween::Value(
        from, to, Time, [&view](float place) { view.SetNormalizedPosition({place, 0}); }, &Object());
}

unsigned RowScrollView::HandledActions() const {
    return Engine::PointerAction::BeginDrag | Engine::PointerAction::Drag | Engine::PointerAction::EndDrag;
}

void RowScrollView::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    ScrollView::OnPointer(action, event);
    Engine::Pointers::Forward(Object(), action, event);
}

}  // namespace TenvoEngine
