#pragma once
#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Battle/BattleSceneUIController.h"
#include "Orvane2/Home/HomeTest.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/Models/Battle.h"

namespace Orvane2 {

// A player in a battle against a stored ship, with the real server.
class BattleTest : public HomeTest {
protected:
    void GoToBattle(const std::string& account) {
        ComeHome(account);
        const auto found = Wait(MatchMaking({}));
        ASSERT_TRUE(found.IsSuccess);
        const auto accepted = Wait(AcceptBattle(found.Response->Battle->Id));
        ASSERT_TRUE(accepted.IsSuccess);
        DataController::Instance()->OfflineMatchMakingResponse = accepted.Response;
        SharedModel::BattleManager::CurrentBattleSceneMode = SharedModel::BattleSceneMode::BattlePvP;
        SharedModel::BattleManager::IsOnlinePVP = false;
        LoadGameScene("BattleScene");
        ASSERT_TRUE(Becomes([] { return BattleSceneController::Instance() != nullptr; }));
        canvas = &BattleSceneUIController::Instance()->Object();
        Fight(2);  // until the first frame has run
    }
    BattleSceneController& Scene() { return *BattleSceneController::Instance(); }
    // Time flies here, but not for the server: it has answered what came before when it answers this.
    void Fight(double seconds) {
        for (; seconds > 0; --seconds) {
            Wait(ListActiveLeagueSeasons());
            world.Steps(static_cast<int>(std::min(seconds, 1.0) * 40), 1.0 / 40);
        }
    }
};

}  // namespace Orvane2
