#include "Orvane2/Ships/NewHull.h"

#include "Orvane2/Api/Asking.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Effects/ShipUpgradeEffect.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using TenvoEngine::SaveManager;

static bool isCelebrating = false;

bool IsCelebratingHull() { return isCelebrating; }

static std::string LastSeen() { return SharedModel::KeyOfPlayer("HullSeen"); }
static void RememberHull() { SaveManager::Saves().SetInt(LastSeen(), PlayersShip().ShipDesignId); }

bool HasUnseenHull() {
    const int seen = SaveManager::Saves().GetInt(LastSeen());
    if (!seen) RememberHull();  // whoever plays here for the first time knows their ship
    return seen && seen != PlayersShip().ShipDesignId && !isCelebrating;
}

Engine::Routine CelebrateHull(std::function<void()> whenRead) {
    const Asking celebrating(isCelebrating);
    ShipUpgradeEffect::Prepare();
    const Engine::Handle<ShipMainEntity> ship = ShipMainEntity::OnStage();
    if (whenRead) {
        co_await TenvoEngine::AlertController::ShowBasicAlert("Ship Upgrade Complete", "Your ship upgrade is done!");
        whenRead();
    }
    if (!ship) co_return;  // until they are home again
    RememberHull();
    if (auto* const camera = GameScreen::Part<CameraControllerMain>()) camera->EnterRotateMode();
    Others().Sounds->Play(AudioType::ShipUpgradeCompleteEnd);
    ShipUpgradeEffect::PlayOn(*ship);
    co_await Engine::Wait(ShipUpgradeEffect::WholeTime);
    Others().Guide->AddWaitAction(SharedModel::WaitAction::PlayerShipUpgrade, false);
}

}  // namespace Orvane2
