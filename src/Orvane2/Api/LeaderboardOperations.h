#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/LeaderboardMessages.h"

// The argument names the board among those of its type: the month, or the season of a league.
namespace Orvane2 {

AnswerTo<SharedModel::ListUsersByRankingRequest> ListUsersByRanking(SharedModel::LeaderBoardType type, int fromRank,
                                                                    int toRank, int argument);
AnswerTo<SharedModel::GetCurrentUserRankDataRequest> GetCurrentUserRankData(SharedModel::LeaderBoardType type,
                                                                            int argument);

// ---- Named, but read by nobody ----
AnswerTo<SharedModel::ListUserLeaderboardInOneRequest> ListUserLeaderboardInOneCall(SharedModel::LeaderBoardType type,
                                                                                    int offset);

}  // namespace Orvane2
