#include "SharedModel/Models/League.h"

#include "SharedModel/Helpers/IdList.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"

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

const SharedModel::LeagueDesign* LeagueSeason::LeagueDesign() const {
    return SharedModel::LeagueDesign::FindById(LeagueDesignId);
}

std::pair<std::string, std::string> LeagueSeason::SeparateDisplayName() const {
    const std::string& name = OrBlank(LeagueDesign()).Name.Value();
    const size_t lastWord = name.rfind(' ') + 1;
    if (lastWord == 0 || lastWord == name.size()) return {name, ""};
    return {name.substr(0, lastWord), name.substr(lastWord)};
}

const SharedModel::LeagueDesign* UserLeague::LeagueDesign() const {
    return SharedModel::LeagueDesign::FindById(LeagueDesignId);
}

void UserSeason::MapFrom(const UserSeason& other) {
    UserId = other.UserId;
    SeasonDesignId = other.SeasonDesignId;
    Points = other.Points;
    PurchaseVIPStatus = other.PurchaseVIPStatus;
    PurchaseVIPDate = other.PurchaseVIPDate;
    UnlockedRewardDesignIds = other.UnlockedRewardDesignIds;
}

void Situation::MapFrom(const Situation& other) {
    Id = other.Id;
    SituationDesignId = other.SituationDesignId;
    UserId = other.UserId;
    EndDate = other.EndDate;
    FromDate = other.FromDate;
    SituationCategory = other.SituationCategory;
    RemainingCount = other.RemainingCount;
}

// ---- Named, but read by nobody ----

std::vector<int> UserSeason::UnlockedRewardDesignIdsList() const { return ParseIds(UnlockedRewardDesignIds); }

void UserSeason::SetUnlockedRewardDesignIdsList(const std::vector<int>& ids) { UnlockedRewardDesignIds = JoinIds(ids); }

DESCRIBE(LeagueMetadataJson)
    MEMBER(ProfileColor)
END

}  // namespace SharedModel
