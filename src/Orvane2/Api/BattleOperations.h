#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/BattleMessages.h"

// The road of a battle: an opponent is found, the commands go to the server one by one as the player gives them, and at
// the end the server fights the battle again and tells what came of it. The battle itself never waits for any of this.
namespace Orvane2 {

// ---- Against a stored ship ----
AnswerTo<SharedModel::OfflineMatchMakingRequest> MatchMaking(std::optional<int> leagueSeasonId);
AnswerTo<SharedModel::AcceptBattleRequest> AcceptBattle(int battleId);
AnswerTo<SharedModel::RejectBattleRequest> RejectBattle(int battleId);
// Leads into a battle that is fought already, or that was fought to its end without this game. False where that cannot
// be: nobody is told.
Engine::Operation<bool> JoinBattle(int battleId);

// ---- Against a player who is there. The server tells when one was found, and when both have loaded ----
AnswerTo<SharedModel::OnlineMatchMakingRequest> OnlineMatchMaking();
AnswerTo<SharedModel::CancelOne2OneMatchMakingRequest> CancelOnlineMatchMaking();
AnswerTo<SharedModel::BattleSceneLoadedRequest> BattleSceneLoaded(int battleId);

AnswerTo<SharedModel::MakeManualCommandRequest> MakeManualCommand(int battleId, SharedModel::Command command);

// Takes over what the battle left of the ship and of the player's standing. The ranks and the trophies of the others
// are for the screen that ends the battle. After a failure nothing has changed.
AnswerTo<SharedModel::FinalizeBattleRequest> FinaliseBattle(int battleId, SharedModel::ManualCommandBook commands,
                                                            CallOptions options = {.RetryInterval = 1});
AnswerTo<SharedModel::FinalizeGroundBattleRequest> FinaliseGroundBattle(int battleId,
                                                                        SharedModel::ManualCommandBook commands);
// This machine keeps the end of a battle until the server has answered, and the story that follows has begun, also
// while the game is closed. At home the server is asked again, in silence: it may know nothing of this battle any more.
void KeepEndOfBattle(int battleId, SharedModel::ManualCommandBook commands);
void ForgetEndOfBattle(int battleId);
Engine::Routine FinaliseKeptBattle();

AnswerTo<SharedModel::QueryBattleHistoryRequest> QueryBattleHistory();
AnswerTo<SharedModel::QueryBattleShipDetailsRequest> QueryBattleShipDetail(int battleId);

// ---- Leagues ----
AnswerTo<SharedModel::ListActiveLeagueSeasonsRequest> ListActiveLeagueSeasons();
AnswerTo<SharedModel::GetLeagueSeasonRequest> GetLeagueSeason(int leagueSeasonId);
AnswerTo<SharedModel::JoinLeagueSeasonRequest> JoinLeagueSeason(int leagueSeasonId);

}  // namespace Orvane2
