#include <fmt/format.h>

#include <map>

#include "Orvane2/Api/BattleOperations.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Battle/BattleSceneController.h"
#include "Orvane2/Home/TwoGames.h"
#include "Orvane2/Opponents/MatchMaking.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/GameLogic/GameState.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {
namespace {

using SharedModel::OutcomeType;

// Two captains fight each other again and again, over lines that hardly hold. Each game must come to the end that the
// server tells, and neither may stop. scripts/duels runs it for long.
struct Duels : TwoGames {
    // ---- What a captain does ----
    void Enter(BattleSceneController& scene) {
        _scene = &scene;
        _isSettled = false;
        _goesHome = Roll(10) == 0;
        _found = {};
        scene.BattleEnded.Add([this](ResultPanelType) {
            const std::string kept = SharedModel::KeyOfPlayer("UnsettledBattle");
            const auto heard =
                Core::FromJson<SharedModel::FinalizeBattleRequest>(TenvoEngine::SaveManager::GetString(kept));
            _ordersHeard = CountOf(heard->ManualCommands);
        });
        scene.BattleFinalised.Add([this, &scene](const BattleSceneController::Finalised& end) {
            _isSettled = true;
            if (!end.Response) return;  // the server was not heard of for too long
            const SharedModel::Battle& seen = *scene.GameState().Battle;
            if (seen.OutcomeType != end.Response->OutcomeType) Explain(seen.Id, _ordersHeard);
            EXPECT_TRUE(_ends.try_emplace(seen.Id, seen.OutcomeType).second) << "It ends twice.";
            ++shared->Deeds[isFirst ? 0 : 1];
            _lastEnd = Core::Clock::UtcNow();
        });
    }
    static size_t CountOf(const SharedModel::ManualCommandBook& orders) {
        size_t count = 0;
        for (const auto& [shipId, given] : orders) count += given.size();
        return count;
    }
    // A game that has not heard of the last orders sees another end, until the server tells the right one.
    Engine::Routine Explain(int battleId, size_t heard) {
        const auto history = co_await QueryBattleHistory();
        if (!history.IsSuccess) co_return;
        for (const auto& battle : history.Response->Battles)
            if (battle->Id == battleId)
                EXPECT_LT(heard, CountOf(*Core::FromJson<SharedModel::ManualCommandBook>(battle->Commands)))
                    << "Duel " << battleId << " has another end with the same orders.";
        ++_misled;
    }
    void Order(BattleSceneController& scene) {
        if (!scene.TakesOrders() || scene.GameState().FrameNumber < 1) return;
        const SharedModel::Ship &own = *scene.CurrentUserPlayer().Ship(), &others = *scene.CurrentEnemyPlayer().Ship();
        const int room = OneOf(*own.Rooms)->Id;
        const size_t kind = Roll(8);
        if (kind < 3) return scene.SetRoomTargetAction(room, OneOf(*others.Rooms)->Id);
        if (kind < 5 && !own.Characters->empty())
            return scene.SetCharacterTargetAction(OneOf(*own.Characters)->Id, room);
        if (kind == 5) return scene.SetRoomDoorStateAction(room, static_cast<SharedModel::DoorState>(Roll(3)));
        if (kind == 6) return scene.SetRoomPowerAction(room, static_cast<int>(Roll(4)));
        if (scene.GameState().FrameNumber > 400 && Roll(4) == 0) scene.AddEscapeManualCommand();
    }
    // Most go on to the next duel without seeing their home in between.
    void LookAgain() {
        constexpr double Patience = 16;
        const Core::DateTime now = Core::Clock::UtcNow();
        if ((now - _lookedAt).TotalSeconds() < Patience) return;
        _lookedAt = now;
        _found = Core::Subscription(Pushes(SharedModel::WssMessageType::One2OneOnlineReady), [this](const Push& push) {
            if (!std::exchange(_isSettled, false)) return;
            _lookedAt = {};
            DataController::Instance()->PrepareBattle(push.Read<SharedModel::One2OneMatchmakingReadyResponse>(),
                                                      SharedModel::BattleSceneMode::BattlePvP);
            LoadGameScene("BattleScene");
        });
        OnlineMatchMaking();
    }
    void Act() {
        if (TenvoEngine::AlertController::IsAlertShown()) {
            TenvoEngine::AlertController::DismissFocusedAlert();
        } else if (auto* const scene = BattleSceneController::Instance()) {
            if (_scene.TryGet() != scene) Enter(*scene);
            if (!_isSettled && Roll(40) == 0) Order(*scene);
            if (_isSettled && !_goesHome) LookAgain();
            if (_isSettled && _goesHome) Tap({960, 540});
        } else if (!IsLoading() && MainSceneController::Instance() && !world.FindFirst<MatchMakingMenuPanel>()) {
            _found = {};
            canvas = &MainSceneUIController::Instance()->Object();
            Others().Guide->EndGuide();
            if (canvas->Find("LiveButton") && Roll(100) == 0) Tap("LiveButton");
        }
    }
    // Whoever has lost everything comes back on a better day. The server's patience with those who look for somebody
    // is no matter of the clock, so that does not run ahead meanwhile.
    void ChangeTheWeather() {
        using enum LocalServer::BadLine::Mood;
        isHasty = BattleSceneController::Instance() && !_isSettled;
        Line().Be(isHasty ? Bad : Good);
    }
    bool HasStopped() const {
        constexpr double Patience = 3600;
        return (Core::Clock::UtcNow() - _lastEnd).TotalSeconds() > Patience;
    }

    std::map<int, OutcomeType> _ends;
    int _misled = 0;
    Core::DateTime _lastEnd;

private:
    Engine::Handle<BattleSceneController> _scene;
    bool _isSettled = false, _goesHome = false;
    size_t _ordersHeard = 0;
    Core::Subscription _found;
    Core::DateTime _lookedAt;
};

TEST_F(Duels, DISABLED_EndAlikeOverBadLines) {
    const int count = static_cast<int>(Setting("DUELS", 10));
    Part("newcomer", "newcomer", false);
    _lastEnd = Core::Clock::UtcNow();
    while (!shared->IsOver && shared->Deeds[0] < count && !HasFailure()) {
        Go();
        ChangeTheWeather();
        Act();
        EXPECT_FALSE(HasStopped()) << (world.Scene ? world.Scene->Name : "");
    }
    std::cout << fmt::format("{} duels, {} of which ended otherwise than it looked; the line broke {} times\n",
                             _ends.size(), _misled, Line().Breaks());
    Join();
}

}  // namespace
}  // namespace Orvane2
