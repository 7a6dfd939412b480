/*
 * Declares the requests for rankings: a stretch of a board, the top with the surroundings of the
 * current player, or a single entry. A caller sets the board in LeaderboardRequestBase and then
 * fills in what the derived request adds; those responses hold LeaderboardUserData entries. The
 * two requests at the end derive straight from ApiRequestBase and take a From and a To in place of
 * a board.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"

namespace SharedModel {

struct Achievement;
struct LeaderboardUserData;
struct ORVUser;
// Giving the underlying type makes the enum complete here, so it can be a member by value without
// its list of values.
enum class LeaderBoardType : int;

// A board is named by its type and an argument: the month of a monthly one, or the season of a league.
struct LeaderboardRequestBase : ApiRequestBase {
    SharedModel::LeaderBoardType LeaderBoardType{};
    Text LeaderboardArgument;

    // Writes the month as plain decimal text, 3 as "3" and 12 as "12", over any earlier argument.
    // It neither checks the range nor touches LeaderBoardType, which the caller sets separately.
    void SetMonthForMonthlyLeaderboard(int month) { LeaderboardArgument = std::to_string(month); }
    RECORD
};

struct ListUsersByRankingResponse : ApiResponseBase {
    std::vector<std::shared_ptr<LeaderboardUserData>> Users;
    RECORD
};
struct ListUsersByRankingRequest : LeaderboardRequestBase {
    int Start = 0, Count = 0;
    REQUEST("GET", "/api/v1/Leaderboard/ListUsersByRanking", ListUsersByRankingResponse, .ForceHttp = true)
};

struct ListUserLeaderboardInOneResponse : ApiResponseBase {
    std::vector<std::shared_ptr<LeaderboardUserData>> Top3Users, AroundUsers;
    std::shared_ptr<LeaderboardUserData> CurrentUserRank;
    RECORD
};
struct ListUserLeaderboardInOneRequest : LeaderboardRequestBase {
    int Offset = 0;
    REQUEST("GET", "/api/v1/Leaderboard/ListUserLeaderboardInOne", ListUserLeaderboardInOneResponse, .ForceHttp = true)
};

struct GetCurrentUserRankDataResponse : ApiResponseBase {
    // Spelt with a small first letter, and the description in the source file has to match that
    // spelling.
    std::shared_ptr<LeaderboardUserData> userData;
    RECORD
};
struct GetCurrentUserRankDataRequest : LeaderboardRequestBase {
    REQUEST("GET", "/api/v1/Leaderboard/GetCurrentUserRankData", GetCurrentUserRankDataResponse, .ForceHttp = true)
};

struct GetAllianceRankDataResponse : ApiResponseBase {
    std::shared_ptr<LeaderboardUserData> RankData;
    RECORD
};
struct GetAllianceRankDataRequest : LeaderboardRequestBase {
    int AllianceId = 0;
    REQUEST("GET", "/api/v1/Leaderboard/GetAllianceRankData", GetAllianceRankDataResponse, .ForceHttp = true)
};

// ---- Named, but read by nobody ----

struct ListUsersByChampionshipScoreRankingResponse : ApiResponseBase {
    std::vector<std::shared_ptr<ORVUser>> Users;
    RECORD
};
struct ListUsersByChampionshipScoreRankingRequest : ApiRequestBase {
    int From = 0, To = 0;
    REQUEST("GET", "/api/v1/Leaderboard/ListUsersByChampionshipScoreRanking",
            ListUsersByChampionshipScoreRankingResponse)
};

struct FindUserRankingResponse : ApiResponseBase {
    int UserId = 0, Ranking = 0, TotalUsers = 0, TotalActiveUsers = 0;
    std::vector<std::shared_ptr<Achievement>> Achievements;
    RECORD
};
struct FindUserRankingRequest : ApiRequestBase {
    int From = 0, To = 0;
    REQUEST("GET", "/api/v1/Leaderboard/FindUserRanking", FindUserRankingResponse)
};

}  // namespace SharedModel
