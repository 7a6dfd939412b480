#include "Orvane2/Battle/BattleScene.h"

#include "Engine/Schedule.h"
#include "Orvane2/Session/ConnectionController.h"

namespace Orvane2 {

static constexpr double Pause = 1;

void BattleScene::ReloadGame() {
    if (_isSettled) return GameScene::ReloadGame();
    Engine::Schedule::CallLater(Pause, [] { ConnectionController::Instance()->Reconnect(); }, {.Owner = &Object()});
}

Engine::Routine BattleScene::TellServer(int battleId, SharedModel::Command order) {
    while (true) {
        const auto told = MakeManualCommand(battleId, order);
        co_await Engine::Until([&told] { return told.IsComplete() || told.IsGivenUp(); });
        if (told.IsComplete()) co_return;
        co_await Engine::Wait(Pause);
    }
}

}  // namespace Orvane2
