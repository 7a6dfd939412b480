#include "TenvoEngine/Panels/HudButtons.h"

#include <algorithm>
#include <cmath>

#include "Engine/Tween.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace TenvoEngine {

using Engine::Handle, Engine::Object, Engine::Vector2, Engine::Vector3;

DESCRIBE(MoveUIElement)
    MEMBERS(MoveUIObject, MoveUIDirection)
END

static Object* Screen() {
    auto* const scene = GameSceneController::CurrentUIController();
    return scene ? scene->SceneObjectRef() : nullptr;
}

static bool IsOnScreen(const Object& screen, Vector3 place) {
    const Vector2 half = screen.Rectangle().Size() / 2.0f;
    return std::abs(place.x) < half.x || std::abs(place.y) < half.y;
}

bool ValidateElementOnScreen(const Object& element) {
    const Object* const screen = Screen();
    return screen && IsOnScreen(*screen, screen->ToLocal(element.WorldPosition()));
}

// One that is on its way counts as arrived: its home must not become a place in between.
struct Slide {
    Handle<Object> Element;
    Vector3 To;
    Engine::Tween Run;
};
static std::vector<Slide> slides;

static Vector3 PlaceOf(const Object& element, const Object& screen) {
    std::erase_if(slides, [](const Slide& slide) { return !slide.Element || !slide.Run.IsRunning(); });
    const auto slide = std::ranges::find(slides, &element, [](const Slide& one) { return one.Element.TryGet(); });
    return slide != slides.end() ? slide->To : screen.ToLocal(element.WorldPosition());
}

static void MoveTo(Object& element, const Object& screen, Vector3 to, bool animate) {
    for (Slide& slide : slides)
        if (slide.Element == &element) slide.Run.Stop();
    if (!animate) return element.SetWorldPosition(screen.ToWorld(to));
    const auto step = [target = Handle<Object>(&element), on = Handle<const Object>(&screen),
                       from = screen.ToLocal(element.WorldPosition()), to](float t) {
        if (target && on) target->SetWorldPosition(on->ToWorld(from + (to - from) * t));
    };
    slides.push_back({&element, to, Engine::Tween::Value(0, 1, 0.2, step, &element)});
}

void ToggleButtonVisibility(const std::vector<MoveUIElement>& elements, bool setVisible, SavedPositions& saved,
                            bool animate) {
    const Object* const screen = Screen();
    if (!screen) return;
    for (const MoveUIElement& element : elements) {
        if (!element.MoveUIObject) continue;
        Object& object = *element.MoveUIObject;
        const Vector3 place = PlaceOf(object, *screen);
        if (!IsOnScreen(*screen, place)) continue;
        const int64_t id = object.InstanceId();
        if (!setVisible) {
            saved.TryAdd(id, place);
            const Vector2 way = screen->Rectangle().Size() * element.MoveUIDirection;
            MoveTo(object, *screen, place + Vector3(way, 0), animate);
        } else if (const Vector3* original = saved.Find(id)) {
            MoveTo(object, *screen, *original, animate);
            saved.Erase(id);
        }
    }
}

}  // namespace TenvoEngine
