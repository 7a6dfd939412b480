#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/BattleMessages.h"

// The road of a battle: an opponent is found, the commands go to the server one by one as the player gives them, and at
// the end the server fights the battle again and tells what came of it. The battle itself never waits for any of this.
namespace Orvane2 {

// ---- Against a stored ship ----
Engine::Operation<Answer<SharedModel::OfflineMatchMakingResponse>> MatchMaking(std::optional<int> leagueSeasonId);
Engine::Operation<Answer<SharedModel::AcceptBattleResponse>> AcceptBattle(int battleId);
Engine::Operation<Answer<ApiResponseBase>> RejectBattle(int battleId);

// ---- Against a player who is there. The server tells when one was found, and when both have loaded ----
Engine::Operation<Answer<SharedModel::OnlineMatchMakingResponse>> OnlineMatchMaking();
Engine::Operation<Answer<ApiResponseBase>> CancelOnlineMatchMaking();
Engine::Operation<Answer<SharedModel::BattleSceneLoadedResponse>> BattleSceneLoaded(int battleId);

Engine::Operation<Answer<SharedModel::MakeManualCommandResponse>> MakeManualCommand(int battleId,
                                                                                    SharedModel::Command command);

// Takes over what the battle left of the ship and of the player's standing. The ranks and the trophies of the others
// are for the screen that ends the battle. After a failure nothing has changed.
Engine::Operation<Answer<SharedModel::FinalizeBattleResponse>> FinaliseBattle(int battleId,
                                                                              SharedModel::ManualCommandBook commands);
// The server has the commands of a battle on the ground already.
Engine::Operation<Answer<SharedModel::FinalizeGroundBattleResponse>> FinaliseGroundBattle(int battleId);

Engine::Operation<Answer<SharedModel::QueryBattleHistoryResponse>> QueryBattleHistory();
Engine::Operation<Answer<SharedModel::QueryBattleShipDetailsResponse>> QueryBattleShipDetail(int battleId);

// ---- Leagues ----
Engine::Operation<Answer<SharedModel::ListActiveLeagueSeasonsResponse>> ListActiveLeagueSeasons();
Engine::Operation<Answer<SharedModel::GetLeagueSeasonResponse>> GetLeagueSeason(int leagueSeasonId);
Engine::Operation<Answer<SharedModel::JoinLeagueSeasonResponse>> JoinLeagueSeason(int leagueSeasonId);

}  // namespace Orvane2
