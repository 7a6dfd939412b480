#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"

#include <cmath>

#include "Orvane2/Ships/Rooms/RoomEntity.h"

namespace Orvane2 {

using enum RoomSelectionEffectState;
using Engine::Vector3;

DESCRIBE_COMPONENT(RoomSelectionEffectController, Engine::Component)
    MEMBERS(fadeSpriteAnimator, selectionHighlight, selectionHighlightOuter, swapMarker)
END

void RoomSelectionEffectController::HighlightRoomEntity(const RoomEntity* room, RoomSelectionEffectState state,
                                                        FadeSpriteStyleEnum style) {
    UpdateActiveState(room ? state : None);
    fadeSpriteAnimator->SelectStyle(room ? style : FadeSpriteStyleEnum::None, room);
    if (!room) return;
    UpdateSelectionEffect(room->Object());
    SetPosition(room->Object().WorldPosition());
}

void RoomSelectionEffectController::UpdateActiveState(RoomSelectionEffectState state) {
    selectionHighlight->SetActive(state != None);
    selectionHighlightOuter->SetActive(state == Idle);
    swapMarker->SetActive(false);
}

void RoomSelectionEffectController::UpdateSelectionEffect(const Engine::Object& target) {
    constexpr float Margin = 1;
    Object().SetSize(target.Rectangle().Size() + Margin);
}

void RoomSelectionEffectController::AnimateZ(float z) {
    const bool sinks = std::abs(z) < std::abs(std::exchange(_animateZ, z));
    const Vector3 place = Object().Placement().Position;
    if (sinks) {
        _zAnimateTween.Stop();
        _zAnimateTween = Engine::Tween::Position(Object(), {place.x, place.y, z}, 0.1);
    } else if (!_zAnimateTween.IsRunning()) Object().SetPosition({place.x, place.y, z});
}

void RoomSelectionEffectController::Reset() {
    fadeSpriteAnimator->ResetAll();
    UpdateActiveState(None);
}

}  // namespace Orvane2
