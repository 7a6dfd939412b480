/*
 * Lists the fields of the ranking messages for their records. The four requests that pick a board
 * name LeaderboardRequestBase as their base, so their blocks add only what is their own, such as
 * Start and Count. The model headers complete the record types that the message header forward
 * declares.
 */
#include "SharedModel/Apis/LeaderboardMessages.h"

#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace SharedModel {

// The board's type and argument are described once, here; repeating them in the block of a derived
// request would list them twice.
DESCRIBE(LeaderboardRequestBase, ApiRequestBase)
    MEMBERS(LeaderBoardType, LeaderboardArgument)
END

DESCRIBE(ListUsersByRankingResponse, ApiResponseBase)
    MEMBER(Users)
END

DESCRIBE(ListUsersByRankingRequest, LeaderboardRequestBase)
    MEMBERS(Start, Count)
END

DESCRIBE(ListUserLeaderboardInOneResponse, ApiResponseBase)
    MEMBERS(Top3Users, AroundUsers, CurrentUserRank)
END

DESCRIBE(ListUserLeaderboardInOneRequest, LeaderboardRequestBase)
    MEMBER(Offset)
END

DESCRIBE(GetCurrentUserRankDataResponse, ApiResponseBase)
    MEMBER(userData)
END

DESCRIBE(GetCurrentUserRankDataRequest, LeaderboardRequestBase)
END

DESCRIBE(GetAllianceRankDataResponse, ApiResponseBase)
    MEMBER(RankData)
END

DESCRIBE(GetAllianceRankDataRequest, LeaderboardRequestBase)
    MEMBER(AllianceId)
END

// ---- Named, but read by nobody ----

DESCRIBE(ListUsersByChampionshipScoreRankingResponse, ApiResponseBase)
    MEMBER(Users)
END

DESCRIBE(ListUsersByChampionshipScoreRankingRequest, ApiRequestBase)
    MEMBERS(From, To)
END

DESCRIBE(FindUserRankingResponse, ApiResponseBase)
    MEMBERS(UserId, Ranking, TotalUsers, TotalActiveUsers, Achievements)
END

DESCRIBE(FindUserRankingRequest, ApiRequestBase)
    MEMBERS(From, To)
END

}  // namespace SharedModel
