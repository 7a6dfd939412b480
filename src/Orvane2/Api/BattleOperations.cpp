#include "Orvane2/Api/BattleOperations.h"

#include "Engine/Template.h"
#include "Engine/World.h"
#include "Orvane2/Api/ResourceEvents.h"
#include "Orvane2/Services/Story.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Constant.h"
#include "SharedModel/DesignManagers/BattleManager.h"
#include "SharedModel/Helpers/KeyOfPlayer.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Data/SaveManager.h"

namespace Orvane2 {

using namespace SharedModel;
using TenvoEngine::SaveManager;

AnswerTo<OfflineMatchMakingRequest> MatchMaking(std::optional<int> leagueSeasonId) {
    UserResourcesTracker resources(DataController::Instance()->Ship());
    OfflineMatchMakingRequest request;
    request.LeagueSeasonId = leagueSeasonId;
    request.WaitResponse = true;
    auto answer = co_await Send(std::move(request));
    LogUserResourceChange("pvp_look_for_ship", resources);
    co_return answer;
}

AnswerTo<AcceptBattleRequest> AcceptBattle(int battleId) {
    AcceptBattleRequest request;
    request.BattleId = battleId;
    return SendAndReport(std::move(request), "pvp_matched");
}

AnswerTo<RejectBattleRequest> RejectBattle(int battleId) {
    RejectBattleRequest request;
    request.BattleId = battleId;
    return SendAndReport(std::move(request), "pvp_terminal");
}

// The one that the player is in, or null.
static Battle* PresentBattle(int battleId) {
    const auto& present = DataController::Instance()->OfflineMatchMakingResponse;
    return present && present->Battle->Id == battleId ? present->Battle.get() : nullptr;
}

Engine::Operation<bool> JoinBattle(int battleId) {
    const Engine::Handle<Engine::Object> asking = Engine::World::Current().Scene;
    AcceptBattleRequest request;
    request.BattleId = battleId;
    const auto answer = co_await Send(std::move(request), {.ShowsErrors = false});
    if (!answer.IsSuccess) co_return false;
    // Meanwhile the player has gone elsewhere, or seen how it ended.
    const Battle* const present = PresentBattle(battleId);
    if (!asking || (present && present->IsFinalized())) co_return true;
    if (!DataController::Instance()->PrepareBattle(answer.Response, BattleSceneMode::BattlePvP)) co_return false;
    // At once: an order right behind the answer finds a scene that listens.
    Engine::LoadScene("../scenes/BattleScene");
    co_return true;
}

AnswerTo<OnlineMatchMakingRequest> OnlineMatchMaking() {
    OnlineMatchMakingRequest request;
    request.WaitResponse = true;
    return Send(std::move(request));
}

AnswerTo<CancelOne2OneMatchMakingRequest> CancelOnlineMatchMaking() { return Send(CancelOne2OneMatchMakingRequest()); }

AnswerTo<BattleSceneLoadedRequest> BattleSceneLoaded(int battleId) {
    BattleSceneLoadedRequest request;
    request.BattleId = battleId;
    return Send(std::move(request), {.ShowsErrors = false});
}

AnswerTo<MakeManualCommandRequest> MakeManualCommand(int battleId, Command command) {
    MakeManualCommandRequest request;
    request.BattleId = battleId;
    request.Command = command;
    return Send(std::move(request));
}

static void TakeOver(int battleId, const FinalizeBattleResponse& response) {
    if (Battle* const present = PresentBattle(battleId)) present->OutcomeType = response.OutcomeType;
    DataController& data = *DataController::Instance();
    Ship& ship = *data.Ship();
    ORVUser& user = *data.User();
    if (ship.ActiveLayout()) ship.ActiveLayout()->CopyFrom(response.ActiveLayout.get());
    ship.UpdateDate = response.ShipUpdateDate;
    ship.Hp = response.UpdateShipHp;
    user.Trophy = response.UpdatedTrophy;
    ship.RaiseVersion();
    data.ClearBattleShips();
    Others().Story->StoreStoryNodeFromFinaliseBattle(battleId, response.StoryNodes);
    if (const PvPStats* const stats = response.PvPStats.get()) {
        user.PVPAttackWins = stats->PVPAttackWins;
        user.PVPAttackLosses = stats->PVPAttackLosses;
        user.PVPAttackDraws = stats->PVPAttackDraws;
        user.PVPDefenceWins = stats->PVPDefenceWins;
        user.PVPDefenceLosses = stats->PVPDefenceLosses;
        user.PVPDefenceDraws = stats->PVPDefenceDraws;
    }
}

static std::string KeyOfKeptEnd() { return KeyOfPlayer("UnsettledBattle"); }

void KeepEndOfBattle(int battleId, ManualCommandBook commands) {
    FinalizeBattleRequest end;
    end.BattleId = battleId;
    end.ManualCommands = std::move(commands);
    SaveManager::SetString(KeyOfKeptEnd(), end.ToJson());
}

void ForgetEndOfBattle(int battleId) {
    const Text kept = SaveManager::GetString(KeyOfKeptEnd());
    if (!kept.IsNullOrEmpty() && Core::FromJson<FinalizeBattleRequest>(kept)->BattleId == battleId)
        SaveManager::DeleteKey(KeyOfKeptEnd());
}

Engine::Routine FinaliseKeptBattle() {
    const Text kept = SaveManager::GetString(KeyOfKeptEnd());
    if (kept.IsNullOrEmpty() || Others().Story->GoesOnAtHome()) co_return;
    const auto end = Core::FromJson<FinalizeBattleRequest>(kept);
    const auto answer = co_await FinaliseBattle(end->BattleId, end->ManualCommands, {.ShowsErrors = false});
    // Other codes are the server's own: it will not count this battle any more.
    if (!answer.IsSuccess && answer.ErrorCode != ORVErrorCode::CriticalError) SaveManager::DeleteKey(KeyOfKeptEnd());
}

AnswerTo<FinalizeBattleRequest> FinaliseBattle(int battleId, ManualCommandBook commands, CallOptions options) {
    DataController& data = *DataController::Instance();
    const bool isTraining = !data.HasTaskCompleted(Constant::TUTORIAL_FINISH_BATTLE_TRAINING_TASKDESIGNID);
    const bool isFirstPvp = !data.HasTaskCompleted(Constant::TUTORIAL_PVP_TASKDESIGNID);
    UserResourcesTracker resources(data.Ship());

    FinalizeBattleRequest request;
    request.BattleId = battleId;
    request.ManualCommands = std::move(commands);
    auto answer = co_await Send(std::move(request), std::move(options));
    if (answer.IsSuccess) {
        SaveManager::DeleteKey(KeyOfKeptEnd());
        TakeOver(battleId, *answer.Response);
        if (isTraining && data.HasTaskCompleted(Constant::TUTORIAL_FINISH_BATTLE_TRAINING_TASKDESIGNID))
            LogUserResourceChange("tutorial_finish_battle_training", resources);
        LogUserResourceChange(
            isFirstPvp && data.HasTaskCompleted(Constant::TUTORIAL_PVP_TASKDESIGNID) ? "tutorial_pvp" : "pvp",
            resources);
    }
    co_return answer;
}

AnswerTo<FinalizeGroundBattleRequest> FinaliseGroundBattle(int battleId, ManualCommandBook commands) {
    FinalizeGroundBattleRequest request;
    request.BattleId = battleId;
    request.ManualCommands = std::move(commands);
    auto answer = co_await Send(std::move(request), {.RetryInterval = 1});
    if (answer.IsSuccess) {
        SaveManager::DeleteKey(KeyOfKeptEnd());
        DataController::Instance()->GroundBattleResponse = nullptr;
        Others().Story->StoreStoryNodeFromFinaliseBattle(battleId, answer.Response->StoryNodes);
    }
    co_return answer;
}

AnswerTo<QueryBattleHistoryRequest> QueryBattleHistory() {
    QueryBattleHistoryRequest request;
    request.RequestId = "QueryBattleHistory";
    return Send(std::move(request));
}

AnswerTo<QueryBattleShipDetailsRequest> QueryBattleShipDetail(int battleId) {
    QueryBattleShipDetailsRequest request;
    request.BattleId = battleId;
    return Send(std::move(request));
}

AnswerTo<ListActiveLeagueSeasonsRequest> ListActiveLeagueSeasons() {
    ListActiveLeagueSeasonsRequest request;
    request.RequestId = "ListActiveLeagueSeasons";
    return Send(std::move(request));
}

AnswerTo<GetLeagueSeasonRequest> GetLeagueSeason(int leagueSeasonId) {
    GetLeagueSeasonRequest request;
    request.LeagueSeasonId = leagueSeasonId;
    return Send(std::move(request));
}

AnswerTo<JoinLeagueSeasonRequest> JoinLeagueSeason(int leagueSeasonId) {
    JoinLeagueSeasonRequest request;
    request.LeagueSeasonId = leagueSeasonId;
    return Send(std::move(request));
}

}  // namespace Orvane2
