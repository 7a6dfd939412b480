#include "Core/Numbers.h"
#include "LocalServer/Due.h"
#include "LocalServer/Leagues.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Ranking.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/LeaderboardMessages.h"

namespace LocalServer {

static Board BoardOf(Call& call, const LeaderboardRequestBase& request) {
    const int argument = Core::TryParseInt(request.LeaderboardArgument.Value()).value_or(0);
    return BoardOf(call.Realm, request.LeaderBoardType, argument);
}

static std::shared_ptr<LeaderboardUserData> OwnRow(Call& call, const Board& board) {
    const ORVUser& user = call.Me().User();
    for (const std::shared_ptr<LeaderboardUserData>& row : board)
        if (row->UserId ? row->UserId == user.Id : row->AllianceId == user.AllianceId)
            return Described(call.Realm, row);
    return nullptr;
}

// Rows by their ranks, both included.
static Board Between(Call& call, const Board& board, int64_t first, int64_t last) {
    constexpr int64_t most = 200;
    Board rows;
    for (const std::shared_ptr<LeaderboardUserData>& row : board)
        if (row->Rank >= first && row->Rank <= last && row->Rank < first + most)
            rows.push_back(Described(call.Realm, row));
    return rows;
}

void ServeLeaderboards(Router& router) {
    router.Serve<ListUsersByRankingRequest>([](Call& call, const auto& request, auto& response) {
        response.Users =
            Between(call, BoardOf(call, request), request.Start, int64_t{request.Start} + std::max(request.Count, 0));
    });
    router.Serve<GetCurrentUserRankDataRequest>([](Call& call, const auto& request, auto& response) {
        response.userData = OwnRow(call, BoardOf(call, request));
    });
    router.Serve<ListUserLeaderboardInOneRequest>([](Call& call, const auto& request, auto& response) {
        const Board board = BoardOf(call, request);
        response.Top3Users = Between(call, board, 1, 3);
        response.CurrentUserRank = OwnRow(call, board);
        if (!response.CurrentUserRank) return;
        const int64_t rank = response.CurrentUserRank->Rank;
        response.AroundUsers = Between(call, board, rank - request.Offset, rank + request.Offset);
    });
    router.Serve<GetAllianceRankDataRequest>([](Call& call, const auto& request, auto& response) {
        for (const std::shared_ptr<LeaderboardUserData>& row : BoardOf(call, request))
            if (!row->UserId && row->AllianceId == request.AllianceId) response.RankData = row;
    });
}

void ServeLeagues(Router& router) {
    router.Serve<ListActiveLeagueSeasonsRequest>([](Call& call, const auto&, auto& response) {
        DoWhatIsDue(call.Me());  // whoever asks as one ends stands in the next one
        response.LeagueSeasons = OpenSeasons(call.Realm);
    });
    router.Serve<GetLeagueSeasonRequest>([](Call& call, const auto& request, auto& response) {
        response.LeagueSeason = call.Realm.LeagueSeasons.Get(request.LeagueSeasonId);
    });
    router.Serve<JoinLeagueSeasonRequest>([](Call& call, const auto& request, auto& response) {
        LeagueSeason& season = Found(call.Realm.LeagueSeasons.Find(request.LeagueSeasonId), "There is no such season.");
        response.UserLeague = CopyOf(Enter(call.Me(), season));
    });
}

}  // namespace LocalServer
