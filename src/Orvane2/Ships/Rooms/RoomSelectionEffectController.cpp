#include "Orvane2/Ships/Rooms/RoomSelectionEffectController.h"

#include "Engine/Canvas/Canvas.h"
#include "Engine/Stage/WorldCanvas.h"
#include "Orvane2/Cameras/CameraControllerRig.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using enum RoomSelectionEffectState;
using Engine::Vector3;

DESCRIBE_COMPONENT(RoomSelectionEffectController, Engine::Component)
    MEMBERS(fadeSpriteAnimator, selectionHighlight, selectionHighlightOuter, roomTitle)
END

void RoomSelectionEffectController::HighlightRoomEntity(const RoomEntity* room, RoomSelectionEffectState state,
                                                        FadeSpriteStyleEnum style) {
    UpdateActiveState(room ? state : None);
    fadeSpriteAnimator->SelectStyle(room ? style : FadeSpriteStyleEnum::None, room);
    if (!room) return;
    UpdateSelectionEffect(room->Object());
    roomTitle->SetText(SharedModel::OrBlank(room->RoomDesign()).RoomFullNameWithLevel());
    SetPosition(room->Object().WorldPosition());
}

void RoomSelectionEffectController::UpdateActiveState(RoomSelectionEffectState state) {
    selectionHighlight->SetActive(state != None);
    selectionHighlightOuter->SetActive(state == Idle);
    roomTitle->Object().SetActive(state == Idle);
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

// Its name hangs below the room where the bars of the screen would cover it.
void RoomSelectionEffectController::LateUpdate() {
    constexpr float NameHeight = 50, Gap = 3;
    const auto* const camera =
        dynamic_cast<const CameraControllerRig*>(TenvoEngine::GameSceneControllerExtension::CurrentCameraController());
    if (!camera || !roomTitle->IsActive()) return;
    const Vector3 top = Object().ToWorld({0, Object().Rectangle().Max().y, 0});
    const float end = camera->mainCamera->WorldToScreenPoint(top).y + NameHeight * Engine::Canvas::UsualScale();
    const float side = end > camera->FreeScreen().Max().y ? 0 : 1;
    Engine::Object& place = *roomTitle->Object().Parent();
    if (place.Placement().AnchorMin.y == side) return;
    place.SetAnchors({0.5f, side}, {0.5f, side});
    place.SetPivot({0.5f, 1 - side});
    place.SetPosition({0, (side - 1) * Gap, 0});
}

float RoomSelectionEffectController::WidthOfNameBelow() const {
    const Engine::Object& place = *roomTitle->Object().Parent();
    if (!roomTitle->Object().IsActiveSelf() || place.Placement().AnchorMin.y > 0) return 0;
    return roomTitle->RoomFor(Engine::Axis::X).Preferred * place.Get<Engine::WorldCanvas>()->KeptScale;
}

void RoomSelectionEffectController::Reset() {
    _sinking.Stop();
    Lift(0);
    fadeSpriteAnimator->ResetAll();
    UpdateActiveState(None);
}

}  // namespace Orvane2
