#include "Orvane2/Home/FoldedButtons.h"

#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Home/MainScene.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(FoldedButtons, Engine::Component)
    MEMBERS(buttons, menu)
    ACTION(Unfold)
END

void FoldedButtons::Update() {
    constexpr float Near = 0.8f, SmallScreen = 600;
    const auto* const camera = MainSceneUIController::Part<CameraControllerMain>();
    const bool isNear = camera && camera->Zoom() < Near && Object().Rectangle().Height < SmallScreen;
    if (std::exchange(_isNear, isNear) != isNear) Fold(isNear);
}

void FoldedButtons::Fold(bool fold) {
    menu->SetActive(fold);
    buttons->IsInteractable = buttons->BlocksTouches = !fold;
    _fade.Stop();
    _fade = Engine::Tween::Value(
        buttons->Alpha(), fold ? 0 : 1, 0.2, [this](float alpha) { buttons->SetAlpha(alpha); }, &Object());
}

}  // namespace Orvane2
