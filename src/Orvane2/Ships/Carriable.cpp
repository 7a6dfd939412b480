#include "Orvane2/Ships/Carriable.h"

#include "Orvane2/Ships/Selection.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

unsigned Carriable::HandledActions() const {
    using enum Engine::PointerAction;
    return Down | Up | Click | BeginDrag | Drag;
}

static bool IsHandFree() {
    const auto* const screen = TenvoEngine::GameSceneController::CurrentUIController();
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
    if (action == BeginDrag && before == &entity && CanBeCarried()) Carry(event.Start);
}

Engine::Routine Carriable::CarryAfterLongPress(Engine::Handle<GameEntity> entity, Engine::Vector2 grip) {
    constexpr double LongPress = 0.4;
    co_await Engine::Wait(LongPress);
    auto* const self = dynamic_cast<Carriable*>(entity.TryGet());
    if (!self || Engine::Input::Touches().size() > 1 || !IsHandFree() || !self->CanBeCarried()) co_return;
    Selection::Pick(&*entity);
    self->Carry(grip);
}

}  // namespace Orvane2
