#include "TenvoEngine/Widgets/Flyout.h"

#include <algorithm>

#include "Engine/Canvas/Layout.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace TenvoEngine {

using Engine::Rectangle, Engine::Vector2, Engine::Vector3;

DESCRIBE_COMPONENT(Flyout, Engine::Component)
    MEMBERS(plate, head, list, MostHeight, Toggled)
    ACTION(Show)
    ACTION(Toggle)
END

void Flyout::Show(bool open) {
    if (open == IsOpen()) return;
    if (open) {
        _owner = Object().Parent();
        const Engine::Canvas* const canvas = Engine::Canvas::Of(*_owner);
        if (!canvas) return;
        Object().SetParent(&canvas->Object());
        Object().SetActive(true);
        _opened = this;
        StandBeside(*_owner);
    } else {
        Object().SetActive(false);
        if (_owner) Object().SetParent(_owner.TryGet());
    }
    Toggled(open);
}

void Flyout::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    if (action != Engine::PointerAction::Click) return;
    Engine::Image& layer = *Object().Get<Engine::Image>();
    layer.SetTouchable(false);
    const Engine::Object* const below = Engine::Pointers::At(event.Place);
    layer.SetTouchable(true);
    auto* const button = head && below && below->IsChildOf(*head) ? below->GetInParents<Engine::Button>() : nullptr;
    if (button) button->Click();
    else Close();
}

// It does not outlive its owner, and moves along with it.
void Flyout::LateUpdate() {
    if (!_owner) Object().Destroy();
    else if (!_owner->IsActive()) Close();
    else StandBeside(*_owner);
}

void Flyout::StandBeside(const Engine::Object& owner) {
    constexpr float gap = 4;
    const Rectangle screen = Object().Rectangle(), place = owner.Rectangle();
    const Vector2 low(Object().ToLocal(owner.ToWorld({place.X, place.Y, 0}))),
        high(Object().ToLocal(owner.ToWorld(Vector3(place.Max(), 0))));
    const float below = low.y - screen.Y - 2 * gap, above = screen.Max().y - high.y - 2 * gap;
    const float margins = plate->Rectangle().Height - list->ViewSize().y;
    const float wanted = std::min(list->ContentSize().y + margins, MostHeight);
    const bool isBelow = below >= wanted || below >= above;
    const float height = std::min(wanted, std::max(isBelow ? below : above, 0.0f));
    const Vector2 size(std::max(high.x - low.x, _leastWidth), height);
    SetRectangleSize(*plate, size);
    const float left = std::clamp(low.x, screen.X + gap, std::max(screen.X + gap, screen.Max().x - gap - size.x));
    const float top = isBelow ? low.y - gap : high.y + gap + height;
    MoveTo(*plate, Object().ToWorld({left, top, 0}));
}

}  // namespace TenvoEngine
