#include "TenvoEngine/Lists/InSight.h"

#include <algorithm>

#include "TenvoEngine/Lists/ScrollEdges.h"

namespace TenvoEngine {

using Engine::Vector2;

std::vector<Engine::ScrollView*> ListsAround(const Engine::Object& element) {
    std::vector<Engine::ScrollView*> lists;
    for (const Engine::Object* above = &element; above; above = above->Parent())
        if (auto* const list = above->Get<Engine::ScrollView>()) lists.push_back(list);
    return lists;
}

// By the arrow at either end, where the row goes on.
static Vector2 CoveredBy(const ScrollEdges* edges) { return {edges ? edges->end->Rectangle().Width : 0, 0}; }

void BringIntoSight(const Engine::Object& element) {
    for (Engine::ScrollView* const list : ListsAround(element)) {
        const Engine::Rectangle& view = list->Object().Rectangle();
        const Vector2 middle(list->Object().ToLocal(element.ToWorld({element.Rectangle().Center(), 0})));
        const Vector2 most = list->ContentSize() - list->ViewSize();
        const Vector2 half = element.Rectangle().Size() / 2.0f + CoveredBy(list->Object().Get<ScrollEdges>());
        Vector2 place = list->NormalizedPosition();
        for (const int axis : {0, 1}) {
            const float above = middle[axis] + half[axis] - view.Max()[axis],
                        below = view.Min()[axis] - middle[axis] + half[axis];
            const float by = above > 0 ? above : below > 0 ? -below : 0;
            if (by != 0 && most[axis] > 1) place[axis] = std::clamp(place[axis] + by / most[axis], 0.0f, 1.0f);
        }
        if (place != list->NormalizedPosition()) list->SetNormalizedPosition(place);
    }
}

Engine::Routine BringIntoSightSoon(Engine::Handle<Engine::Object> element) {
    co_await Engine::Frames(2);
    if (element) BringIntoSight(*element);
}

}  // namespace TenvoEngine
