#pragma once
#include "Engine/ScreenTest.h"
#include "Orvane2/Api/ApiController.h"
#include "Orvane2/Api/RequestFailure.h"
#include "Orvane2/Session/TestClient.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

// Battles on the screen without a server.
struct BattleStage : Engine::ScreenTest {
    BattleStage() {
        TenvoEngine::SaveManager::Open(testing::TempDir());
        Engine::Object& services = Engine::Object::Create("Services");
        services.Add<TenvoEngine::NotificationController>();
        services.Add<DataController>();
        services.Add<ReserveManager>();
        services.Add<ApiController>().ShowFailure = [](const RequestFailure&) { return Engine::Pending<bool>(); };
        ProvideClientServices();
    }
    ~BattleStage() override { SharedModel::Services() = before; }

    // Whoever brings the first of the sides plays. On the ground there are no ships.
    void Enter(std::shared_ptr<SharedModel::Battle> battle,
               std::vector<std::shared_ptr<SharedModel::BattleShipDetail>> sides) {
        const bool isOnGround = battle->BattleType == SharedModel::BattleType::GroundBattle;
        const auto user = std::make_shared<SharedModel::ORVUser>();
        user->Id = sides.front()->BattleShip->UserId.value_or(0);
        user->Ship = SharedModel::MakeShip();
        DataController& data = *DataController::Instance();
        data.PopulateUser(user);
        const auto prepared = std::make_shared<SharedModel::OfflineMatchMakingResponse>();
        prepared->Battle = std::move(battle);
        prepared->BattleShipDetails = std::move(sides);
        (isOnGround ? data.GroundBattleResponse : data.OfflineMatchMakingResponse) = prepared;
        Engine::LoadScene(isOnGround ? "../scenes/GroundBattleScene" : "../scenes/BattleScene");
        world.Steps(2, 1.0 / 40);
    }

    const SharedModel::ModelServices before = SharedModel::Services();
};

}  // namespace Orvane2
