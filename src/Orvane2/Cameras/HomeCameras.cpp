#include "Orvane2/Cameras/HomeCameras.h"

#include "Engine/Canvas/Pointer.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "TenvoEngine/Widgets/UIActions.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(CameraControllerMain, CameraControllerRig)
    MEMBERS(vigneteEffectController)
END

void CameraControllerMain::PanModeEnterAnimation() {
    SetZoom((FarthestPan + Farthest) / 2);
    if (CurrentTargetShip()) CurrentTargetShip()->SetSideAlpha(1);
    Arrive();
    EnterPanMode();
}

void CameraControllerMain::Update() {
    ShipMainEntity* const ship = ShipMainEntity::OnStage();
    if (ship && ship != CurrentTargetShip()) {
        const bool isFirst = !CurrentTargetShip();
        LockShipTarget(*ship);
        if (isFirst) PanModeEnterAnimation();
    }
    if (PointerTaken::HoldsCamera() && !PanMode()) EnterPanMode();  // whatever is carried goes into the ship
    if (ship) MoveAtTheEdge();
    CameraControllerRig::Update();
    if (vigneteEffectController && CurrentTargetShip())
        vigneteEffectController->UpdateVignete(Zoom(), NearestZoom(), FarthestPan);
}

bool CameraControllerMain::Validation() const { return CameraControllerRig::Validation() || !mainCamera->IsEnabled(); }

Engine::Vector4 CameraControllerMain::CoveredEdges() const {
    constexpr float Margin = 16;
    const GameScreen* const display = GameScreen::Current();
    return glm::mix(Engine::Vector4(Margin), displayEdges, display ? display->PartCovered() : 1);
}

// A closed ship opens at a touch.
void CameraControllerMain::OnTap(Engine::Vector2 place) {
    const Engine::Object* const touched = Engine::Pointers::At(place);
    if (!PanMode() && touched && touched == &CurrentTargetShip()->clickDetector->Object()) EnterPanMode();
}

void CameraControllerMain::OnModeChanged() {
    constexpr float FadeTime = 0.25f;
    using TenvoEngine::UiTag;
    if (!PanMode()) {
        Selection::Pick(nullptr);
        PointerTaken::GiveUp();  // a new room that waits for a finger
    }
    GameScreen* const display = GameScreen::Current();
    if (!display) return;
    const UiTag shown = PanMode() ? UiTag::ShipInteriorView : UiTag::ShipExteriorView,
                gone = PanMode() ? UiTag::ShipExteriorView : UiTag::ShipInteriorView;
    display->GetUIActionGroup()->DoFadeInForUiTag(FadeTime, shown);
    display->GetUIActionGroup()->DoFadeOutForUiTag(FadeTime, gone);
}

}  // namespace Orvane2
