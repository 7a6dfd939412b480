#include "Orvane2/Api/LeaderboardOperations.h"

#include <algorithm>
#include <cstdlib>

namespace Orvane2 {

using namespace SharedModel;

// The game fetches these before anybody looks, and again where they are shown.
static const CallOptions Unasked{.ShowsErrors = false};

AnswerTo<ListUsersByRankingRequest> ListUsersByRanking(LeaderBoardType type, int fromRank, int toRank, int argument) {
    ListUsersByRankingRequest request;
    request.LeaderBoardType = type;
    request.Start = std::min(fromRank, toRank);
    request.Count = std::abs(fromRank - toRank);
    request.SetMonthForMonthlyLeaderboard(argument);
    return Send(std::move(request), Unasked);
}

AnswerTo<GetCurrentUserRankDataRequest> GetCurrentUserRankData(LeaderBoardType type, int argument) {
    GetCurrentUserRankDataRequest request;
    request.LeaderBoardType = type;
    request.SetMonthForMonthlyLeaderboard(argument);
    return Send(std::move(request), Unasked);
}

// ---- Named, but read by nobody ----

AnswerTo<ListUserLeaderboardInOneRequest> ListUserLeaderboardInOneCall(LeaderBoardType type, int offset) {
    ListUserLeaderboardInOneRequest request;
    request.LeaderBoardType = type;
    request.Offset = offset;
    return Send(std::move(request));
}

}  // namespace Orvane2
