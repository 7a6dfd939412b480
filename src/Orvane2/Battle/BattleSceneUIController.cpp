#include "Orvane2/Battle/BattleSceneUIController.h"

#include "Orvane2/Ships/ShipBattleEntity.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(BattleSceneUIController, GameScreen)
    MEMBERS(hud, ownView, enemyView)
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
    const bool toEnemy = IsViewingOwnShip();
    ownView->SetActive(!toEnemy);
    enemyView->SetActive(toEnemy);
}

}  // namespace Orvane2
