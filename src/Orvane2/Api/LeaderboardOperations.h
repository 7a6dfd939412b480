#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/LeaderboardMessages.h"

// The argument names the board among those of its type: the month, or the season of a league.
namespace Orvane2 {

Engine::Operation<Answer<SharedModel::ListUsersByRankingResponse>> ListUsersByRanking(SharedModel::LeaderBoardType type,
                                                                                      int fromRank, int toRank,
                                                                                      int argument);
Engine::Operation<Answer<SharedModel::GetCurrentUserRankDataResponse>> GetCurrentUserRankData(
    SharedModel::LeaderBoardType type, int argument);
Engine::Operation<Answer<SharedModel::ListUserLeaderboardInOneResponse>> ListUserLeaderboardInOneCall(
    SharedModel::LeaderBoardType type, int offset);

}  // namespace Orvane2
