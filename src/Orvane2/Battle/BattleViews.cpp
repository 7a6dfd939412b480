#include "Orvane2/Battle/BattleViews.h"

#include <algorithm>

#include "Engine/Schedule.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/FeatureManager.h"
#include "Orvane2/Ships/ShipBattleEntity.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(BattleViews, Engine::Component)
    MEMBERS(miniCamView, miniCamSize, openButtons, splitScreenButtonContainer, oneShipButton, looks, wideEdges,
            phoneEdges)
    ACTION(SwitchShip)
    ACTION(ToggleSplitScreen)
    ACTION(OpenMiniCam)
    ACTION(CloseMiniCam)
END

static BattleSceneUIController& Display() { return *BattleSceneUIController::Instance(); }
static ShipBattleEntity& ShipOf(bool isOwn) {
    const BattleSceneController& scene = *BattleSceneController::Instance();
    return isOwn ? *scene.UserShip() : *scene.EnemyShip();
}

void BattleViews::OnStart() {
    BattleSceneController& scene = *BattleSceneController::Instance();
    _cameras = GameScreen::Part<BattleSplitScreenController>();
    miniCamView->Camera = _cameras->miniCamera->mainCamera;
    // Both ships open and close together, but for those that stand side by side.
    _cameras->userCamControllerBattle->OnAlphaBaseDistanceChanged.Add([this, &scene](float alpha, bool) {
        if (_cameras->IsOn()) return;
        for (ShipBattleEntity* const ship : scene.AllShips()) ship->SetSideAlpha(alpha);
    });
    const auto look = [this] {
        _cameras->opponentCamControllerBattle->LockShipTarget(ShipOf(false));
        LookAtShips();
    };
    look();
    // They meet closed, and open as they are shown.
    for (const auto& half : {_cameras->userCamControllerBattle, _cameras->opponentCamControllerBattle})
        half->EnterRotateMode(false);
    scene.ShipsShown.Add(look);
    OnRectangleChanged();
    Display().ShipSwitched.Add([this] {
        using enum SharedModel::TutorialGuideActionType;
        Others().Guide->PlayerActionIn(Display().IsViewingOwnShip() ? SwitchBattleSceneToOwnShip
                                                                    : SwitchBattleSceneToEnemyShip);
        LookAtShips();
        if (_isMiniCamOpen) OpenMiniCam();  // with the other ship
    });
    scene.BattleFinalised.Add([this](const BattleSceneController::Finalised&) { _cameras->ToggleTouchInput(false); });
    splitScreenButtonContainer->SetActive(FeatureManager::Flags.SplitScreenMode != SplitScreenMode::Off);
}

// ---- The ships ----

void BattleViews::LookAtShips() {
    const bool isOwn = Display().IsViewingOwnShip();
    Others().Guide->SetGuideCondition(SharedModel::TaskGuideBlock::PlayerViewCondition, isOwn);
    _cameras->miniCamera->LockShipTarget(ShipOf(!isOwn));
    _cameras->userCamControllerBattle->LockShipTarget(ShipOf(isOwn));
}

// To where the whole ship is seen. On the way it neither opens nor closes.
Engine::Tween BattleViews::StepBack(ShipBattleEntity& ship) {
    CameraControllerRig& lens = _cameras->LensOn(ship);
    lens.ExcludeOptimiseHandler = true;
    return lens.ZoomCamera(CameraControllerRig::Farthest);
}

void BattleViews::ShowShipExplosion(ShipBattleEntity& ship) {
    StepBack(ship).OnComplete([&ship] { ship.StartExplosion(); });
}

void BattleViews::WatchEscape(ShipBattleEntity& ship) {
    _cameras->userCamControllerBattle->OverrideAndIgnoreCamTransition = true;
    if (ship.IsEnemy() == Display().IsViewingOwnShip()) Display().SwitchShipBtOnClick();
    _cameras->ToggleTouchInput(false);
    CloseMiniCam();
    StepBack(ship);
}

// ---- The display ----

void BattleViews::SwitchShip() { Display().SwitchShipBtOnClick(); }

void BattleViews::CloseMiniCam() {
    if (!Others().Guide->GuideShowing()) ShowMiniCam(false);  // the guide may light its buttons
}

// Whoever looked at the other ship sees their own one open first. Back from both halves, it is seen whole.
void BattleViews::ToggleSplitScreen() {
    constexpr double UntilOwnIsOpen = 1;
    const bool looksAway = !Display().IsViewingOwnShip();
    if (looksAway) SwitchShip();
    _cameras->ToggleSplitScreen();
    ShowMiniCam(!_cameras->IsOn());
    if (!_cameras->IsOn()) return LookAtShips();
    const auto openOther = [cameras = _cameras] {
        if (cameras->IsOn()) cameras->opponentCamControllerBattle->EnterPanMode(false);
    };
    if (looksAway) Engine::Schedule::CallLater(UntilOwnIsOpen, openOther, {.Owner = &Object()});
    else openOther();
}

void BattleViews::ShowMiniCam(bool isOpen) {
    constexpr double FadeTime = 0.25;
    constexpr float WayOut = 50;  // towards the edge of the screen
    const bool wasOpen = std::exchange(_isMiniCamOpen, isOpen);
    Refresh();
    if (!wasOpen && !isOpen) return;
    auto* const group = miniCamView->Object().Parent()->Get<Engine::CanvasGroup>();
    group->IsInteractable = isOpen;
    const auto fade = [group, isOpen](float alpha) {
        group->SetAlpha(alpha);
        group->Object().SetPosition({isOpen ? 0 : WayOut * (1 - alpha), 0, 0});
    };
    Engine::Tween::Value(!isOpen, isOpen, FadeTime, fade, &group->Object()).OnComplete([this] { Refresh(); });
}

void BattleViews::Refresh() {
    constexpr float LeastHeight = 600, PartOfHeight = 0.235f, Shape = 1.68f, Narrow = 1.5f;
    const float screen = Object().Rectangle().Height;
    const bool isSplit = _cameras->IsOn(), isPhone = screen < LeastHeight;
    looks->UpdateUIState(isPhone);
    const Engine::Padding& sides = Object().Get<Engine::LayoutGroup>()->Padding;
    const float free = Object().Rectangle().Width - sides.Left - sides.Right;
    const float height = std::min(screen * PartOfHeight, free / Shape);  // an upright phone is long, and narrow
    TenvoEngine::Size(*miniCamSize, height * Shape, height);
    const bool isPictureThere =
        _isMiniCamOpen || miniCamView->Object().Parent()->Get<Engine::CanvasGroup>()->Alpha() > 0;  // it fades
    miniCamSize->Object().SetActive(isPictureThere);
    _cameras->miniCamera->SetEnabled(_isMiniCamOpen);
    openButtons->SetActive(!isPictureThere && !isSplit);
    oneShipButton->SetActive(!isPictureThere && isSplit);
    Engine::Vector4 edges = isPhone ? phoneEdges : wideEdges;
    if (isSplit) edges.z = edges.x;
    else if (isPictureThere && !isPhone && Object().Rectangle().Width < screen * Narrow)
        edges.w += height + edges.x;  // or the picture would cover the ship
    for (const auto& half : {_cameras->userCamControllerBattle, _cameras->opponentCamControllerBattle}) {
        half->displayEdges = edges;
        half->ShowRoomsAlone(isPhone);
    }
}

void BattleViews::OnRectangleChanged() {
    if (!_cameras) return;
    _cameras->ShowHalves();
    Refresh();
}

}  // namespace Orvane2
