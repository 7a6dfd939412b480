/*
 * Slides buttons off the screen by a multiple of its size, and later back. ToggleButtonVisibility
 * asks PlaceOf where a button stands or is heading, notes both ends of the way in the caller's
 * map, and lets MoveTo jump or start a tween. The running tweens are shared by all callers in one
 * list.
 */
#include "TenvoEngine/Panels/HudButtons.h"

#include <algorithm>
#include <cmath>

#include "Engine/Canvas/Sides.h"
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
    // One axis is enough: with a screen of 1920 by 1080, a place of (2000, 100) passes since 100
    // is below 540, but (2000, 800) does not.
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

// Beside its anchors, which move with the edges of the window.
static Vector3 PlaceOf(const Object& element) {
    std::erase_if(slides, [](const Slide& slide) { return !slide.Element || !slide.Run.IsRunning(); });
    const auto slide = std::ranges::find(slides, &element, [](const Slide& one) { return one.Element.TryGet(); });
    return slide != slides.end() ? slide->To : element.Placement().Position;
}

static void Stop(const Object& element) {
    for (Slide& slide : slides)
        if (slide.Element == &element) slide.Run.Stop();
}

static void MoveTo(Object& element, Vector3 to, bool animate) {
    Stop(element);
    if (!animate) return element.SetPosition(to);
    const Vector3 from = element.Placement().Position;
    const auto slide = [&element, at = from](Vector3 next) mutable {
        // A window of another size may have placed it anew.
        if (element.Placement().Position != at) return Stop(element);
        element.SetPosition(at = next);
    };
    slides.push_back({&element, to, Engine::Tween::Value(from, to, 0.2, slide, &element)});
}

void ToggleButtonVisibility(const std::vector<MoveUIElement>& elements, bool setVisible, SavedPositions& saved,
                            bool animate) {
    const Object* const screen = Screen();
    if (!screen) return;
    for (const MoveUIElement& element : elements) {
        if (!element.MoveUIObject) continue;
        Object& object = *element.MoveUIObject;
        // The way is what is left of a running slide, so the check below judges the place where
        // the button will end, not where it is now.
        const Vector3 place = PlaceOf(object), way = place - object.Placement().Position;
        if (!IsOnScreen(*screen, screen->ToLocal(object.WorldPosition()) + way)) continue;
        const int64_t id = object.InstanceId();
        const MoveAway* const known = saved.Find(id);
        // A button that is no longer within one unit of where it was sent has been placed anew,
        // and its note is out of date.
        const bool isAway = known && glm::distance(known->To, place) < 1;
        // The note is read before Erase, which would leave the pointer dangling.
        if (isAway && setVisible) MoveTo(object, known->From, animate);
        if (setVisible) saved.Erase(id);
        // Hiding a button twice must not overwrite its home with the place off the screen.
        if (isAway || setVisible) continue;
        const Vector2 side(Engine::HasChangedSides(object) ? -1 : 1, 1);
        // For a screen 1920 wide, direction (1, 0) takes a button from x = 100 to 2020, or to
        // -1820 when its sides have changed.
        const Vector3 away = place + Vector3(screen->Rectangle().Size() * element.MoveUIDirection * side, 0);
        saved.Set(id, {place, away});
        MoveTo(object, away, animate);
    }
}

}  // namespace TenvoEngine
