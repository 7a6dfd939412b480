#pragma once
#include "Core/Record.h"
#include "SharedModel/Models/User/UserTypes.h"

// Players as candidates of match-making.
namespace SharedModel {

struct Ship;
struct UserLeague;

// A candidate of the ordinary opponent search. Epochs are seconds since 1970.
struct UserMatchInfo {
    int UserId = 0;
    int ShipId = 0;
    int PowerScore = 0;
    int FairTrophy = 0, MinFairTrophy = 0, MaxFairTrophy = 0;
    int ShipLevel = 0;
    int64_t LastHeartBeatEpoch = 0;
    int64_t ImmunityDateEpoch = 0;
    SharedModel::MatchingStatus MatchingStatus = SharedModel::MatchingStatus::Unknown;
    int WinLossCountOfThisAttacker = 0;
    int AllianceId = 0;
    SharedModel::AllianceMembership AllianceMembership = SharedModel::AllianceMembership::None;
    int DivisionDesignId = 0;
    int MatchRound = 0;
    int WinStreak = 0;  // below 0 after losses

    // The factors of the smallest and the largest opponent: winners meet stronger ones.
    std::pair<double, double> SlidingScaleOfWinStreak() const;
    std::pair<int, int> MatchShipLevelRange() const;
    std::pair<int, int> MatchTrophyRange() const;
    RECORD

    // ---- Named, but read by nobody ----
    std::pair<int, int> MatchPowerScoreRange() const;
};

// A candidate of a league battle.
struct UserLeagueMatchInfo {
    UserLeagueMatchInfo() = default;
    UserLeagueMatchInfo(const Ship& ship, const UserLeague& userLeague);

    Core::Text UserLeagueId;
    int UserId = 0;
    int ShipId = 0;
    int PowerScore = 0;
    int Score = 0;
    int ShipLevel = 0;
    int64_t LastHeartBeatEpoch = 0;
    int64_t ImmunityDateEpoch = 0;
    int LeagueSeasonId = 0;  // the id of the player's standing
    int64_t UpdateEpoch = 0;
    int WinStreak = 0;

    static std::string CreateUserLeagueId(int leagueDesignId, int userId);
    RECORD
};

}  // namespace SharedModel
