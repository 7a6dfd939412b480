#include "Orvane2/Ships/Carriable.h"

#include "Engine/World.h"
#include "Orvane2/Ships/Selection.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using TenvoEngine::GameSceneControllerExtension;

unsigned Carriable::HandledActions() const {
    using enum Engine::PointerAction;
    return Down | Up | Click | BeginDrag | Drag | Wheel;
}

static bool AreFingersZooming() { return Engine::Input::Touches().size() > 1; }

static bool IsHandFree() {
    const auto* const screen = GameSceneControllerExtension::CurrentUIController();
    return !PointerTaken::IsSo() && !(screen && screen->HasMenuPanelOpen());
}

void Carriable::OnPointer(Engine::PointerAction action, Engine::PointerEvent& event) {
    using enum Engine::PointerAction;
    if (action == Drag) return;
    _longPress.Stop();
    if (!IsHandFree() || !CanBePicked()) return;
    GameEntity& entity = Picked();
    const GameEntity* const before = Selection::Picked();
    if (action == Down && !before) _longPress = CarryAfterLongPress(&entity, event.Place);
    if (action == Click) Selection::Pick(before == &entity ? nullptr : &entity);
    if (action == BeginDrag && before != &entity && DragLetsGoOfOthers()) Selection::Pick(nullptr);
    if (action == Wheel) Selection::Pick(nullptr);
    if (action == BeginDrag && before == &entity && CanBeDragged() && !AreFingersZooming()) Carry(event.Start);
}

Engine::Routine Carriable::CarryAfterLongPress(Engine::Handle<GameEntity> entity, Engine::Vector2 grip) {
    constexpr double LongPress = 0.4;
    const double start = Engine::World::Current().Time();
    while (Engine::World::Current().Time() - start < LongPress) {
        if (AreFingersZooming()) co_return;
        co_await Engine::NextFrame();
    }
    auto* const self = dynamic_cast<Carriable*>(entity.TryGet());
    if (!self || !IsHandFree() || !self->CanBeCarried()) co_return;
    Selection::Pick(&*entity);
    self->Carry(grip);
}

}  // namespace Orvane2
