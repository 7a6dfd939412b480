#include "Orvane2/Battle/BattleSceneUIController.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(BattleSceneUIController, GameScreen)
    MEMBERS(hud)
    ACTION(SwitchShipBtOnClick)
END

BattleSceneUIController* BattleSceneUIController::Instance() {
    return dynamic_cast<BattleSceneUIController*>(TenvoEngine::GameSceneController::CurrentUIController());
}

void BattleSceneUIController::OnStart() {
    BattleSceneController::Instance()->BattleEnded.Add([this](ResultPanelType result) {
        const bool showsLoser = IsViewingOwnShip() == (result == ResultPanelType::Defeat);
        if (result != ResultPanelType::Draw && !showsLoser) SwitchShipBtOnClick();
    });
}

void BattleSceneUIController::SwitchShipBtOnClick() {
    if (TenvoEngine::GameSceneControllerExtension::IsInSplitScreenMode()) return;
    _isViewingOwnShip = !_isViewingOwnShip;
    ShipSwitched();
}

}  // namespace Orvane2
