#pragma once
#include "SharedModel/BaseModel.h"

// Leagues, seasons and situations: what runs for a time and then ends.
namespace SharedModel {

struct LeagueDesign;

ENUM(PurchaseVIPStatus, None = 0, VIP = 1)
ENUM(SituationCategory, Global = 0, User = 1)

struct LeagueSeason : BaseModel {
    int LeagueDesignId = 0;
    DateTime StartDate = Core::Clock::RecordTime();
    DateTime EndDate = Core::Clock::RecordTime();
    bool IsFinalized = false;
    int UserCount = 0;
    int Seq = 0;

    const SharedModel::LeagueDesign* LeagueDesign() const;
    // The league's name without its last word, and that word: a title and its subtitle.
    std::pair<std::string, std::string> SeparateDisplayName() const;
    RECORD
};

// A player's standing in a season of a league.
struct UserLeague : BaseModel {
    int UserId = 0;
    int LeagueSeasonId = 0;
    int Score = 0;
    bool IsFinalized = false;
    int LeagueDesignId = 0;
    std::optional<DateTime> EndDate;
    int Win = 0;
    int Lose = 0;

    const SharedModel::LeagueDesign* LeagueDesign() const;
    RECORD
};

// A player's progress in a season pass.
struct UserSeason : BaseModel {
    int UserId = 0;
    int SeasonDesignId = 0;
    SharedModel::PurchaseVIPStatus PurchaseVIPStatus = SharedModel::PurchaseVIPStatus::None;
    DateTime PurchaseVIPDate = Core::Clock::RecordTime();
    int Points = 0;
    Text UnlockedRewardDesignIds = "";

    // Takes everything but the id, and tells nobody.
    void MapFrom(const UserSeason& other);
    RECORD

    // ---- Named, but read by nobody ----
    std::vector<int> UnlockedRewardDesignIdsList() const;
    void SetUnlockedRewardDesignIdsList(const std::vector<int>& ids);
};

// Something in force for everybody, or for one player, for a time.
struct Situation : BaseModel {
    int UserId = 0;
    int SituationDesignId = 0;
    SharedModel::SituationCategory SituationCategory = SharedModel::SituationCategory::Global;
    DateTime FromDate = Core::Clock::RecordTime();
    DateTime EndDate = Core::Clock::RecordTime();
    int RemainingCount = 0;
    DateTime ResetDate = Core::Clock::RecordTime();

    // Takes everything but the reset date, and tells nobody.
    void MapFrom(const Situation& other);
    RECORD
};

// How many ships and fleets a division has.
struct Division : BaseModel {
    int TotalShips = 0, OnlineShips = 0, ImmuneShips = 0, AvailableShips = 0;
    int NumberOfAlliances = 0;
    RECORD
};

// ---- Named, but read by nobody ----

struct LeagueMetadataJson {
    Text ProfileColor;
    RECORD
};

}  // namespace SharedModel
