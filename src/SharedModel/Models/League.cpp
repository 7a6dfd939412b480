#include "SharedModel/Models/League.h"

namespace SharedModel {

DESCRIBE(LeagueSeason, BaseModel)
    MEMBERS(LeagueDesignId, StartDate, EndDate, IsFinalized, UserCount, Seq)
END

DESCRIBE(UserLeague, BaseModel)
    MEMBERS(UserId, LeagueSeasonId, Score, IsFinalized, LeagueDesignId, EndDate, Win, Lose)
END

DESCRIBE(UserSeason, BaseModel)
    MEMBERS(UserId, SeasonDesignId, PurchaseVIPStatus, PurchaseVIPDate, Points, UnlockedRewardDesignIds)
END

DESCRIBE(Situation, BaseModel)
    MEMBERS(UserId, SituationDesignId, SituationCategory, FromDate, EndDate, RemainingCount, ResetDate)
END

DESCRIBE(Division, BaseModel)
    MEMBERS(TotalShips, OnlineShips, ImmuneShips, AvailableShips, NumberOfAlliances)
END

DESCRIBE(LeagueMetadataJson)
    MEMBER(ProfileColor)
END

}  // namespace SharedModel
