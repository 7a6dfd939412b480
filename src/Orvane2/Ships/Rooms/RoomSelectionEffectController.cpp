#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"

#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using enum RoomSelectionEffectState;
using Engine::Vector3;

DESCRIBE_COMPONENT(RoomSelectionEffectController, Engine::Component)
    MEMBERS(fadeSpriteAnimator, selectionHighlight, selectionHighlightOuter)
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
}

void RoomSelectionEffectController::UpdateSelectionEffect(const Engine::Object& target) {
    constexpr float Margin = 1;
    Object().SetSize(target.Rectangle().Size() + Margin);
}

// It rises on the line of sight: whoever looks from the side still sees it around its room.
void RoomSelectionEffectController::SetPosition(Vector3 position) {
    _position = position;
    auto* const scene = TenvoEngine::GameSceneController::CurrentSceneController();
    const Engine::Camera* const eye = scene ? scene->GetCamera(TenvoEngine::CameraType::Main) : nullptr;
    const Vector3 sight = eye && !eye->IsOrthographic ? eye->Object().WorldPosition() - position : Vector3(0, 0, -1);
    Object().SetWorldPosition(position + sight * (_lift / -sight.z));
}

void RoomSelectionEffectController::Lift(float z) {
    _lift = z;
    SetPosition(_position);
}

void RoomSelectionEffectController::AnimateZ(float z) {
    _sinking.Stop();
    if (z >= _lift) Lift(z);
    else _sinking = Engine::Tween::Value(_lift, z, 0.1, [this](float now) { Lift(now); }, &Object());
}

void RoomSelectionEffectController::Reset() {
    _sinking.Stop();
    Lift(0);
    fadeSpriteAnimator->ResetAll();
    UpdateActiveState(None);
}

}  // namespace Orvane2
