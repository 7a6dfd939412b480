#include "SharedModel/Models/UserMatchInfo.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

DESCRIBE(UserMatchInfo)
    MEMBERS(UserId, ShipId, PowerScore, FairTrophy, MinFairTrophy, MaxFairTrophy, ShipLevel, LastHeartBeatEpoch,
            ImmunityDateEpoch, MatchingStatus, WinLossCountOfThisAttacker, AllianceId, AllianceMembership,
            DivisionDesignId)
    MEMBER(MatchRound, Key("mr"))
    MEMBER(WinStreak, NoJson)
END

DESCRIBE(UserLeagueMatchInfo)
    MEMBERS(UserLeagueId, UserId, ShipId, PowerScore, Score, ShipLevel, LastHeartBeatEpoch, ImmunityDateEpoch,
            LeagueSeasonId, UpdateEpoch)
    MEMBER(WinStreak, NoJson)
END

std::pair<double, double> UserMatchInfo::SlidingScaleOfWinStreak() const {
    switch (std::clamp(WinStreak, -3, 3)) {
        case -3: return {0.8, 0.9};
        case -2: return {0.85, 0.95};
        case -1: return {0.9, 1.0};
        case 0: return {0.95, 1.05};
        case 1: return {1.0, 1.1};
        case 2: return {1.05, 1.05};
        default: return {1.1, 1.2};
    }
}

std::pair<int, int> UserMatchInfo::MatchShipLevelRange() const {
    const int min = ShipLevel - Core::FloorToInt(ShipLevel * 0.4);
    return {std::max(min, 1), ShipLevel < 7 ? ShipLevel : ShipLevel + 2};
}

static std::pair<int, int> Scaled(std::pair<double, double> scale, int value) {
    return {Core::FloorToInt(scale.first * value), Core::FloorToInt(scale.second * value)};
}

std::pair<int, int> UserMatchInfo::MatchTrophyRange() const { return Scaled(SlidingScaleOfWinStreak(), FairTrophy); }

UserLeagueMatchInfo::UserLeagueMatchInfo(const Ship& ship, const UserLeague& userLeague)
    : UserLeagueId(CreateUserLeagueId(userLeague.LeagueDesignId, ship.UserId.value())),
      UserId(*ship.UserId),
      ShipId(ship.Id),
      PowerScore(ship.PowerScore),
      Score(userLeague.Score),
      ShipLevel(OrBlank(ship.ShipDesign()).ShipLevel),
      LastHeartBeatEpoch(DateTimeHelper::ToEpoch(ship.User->LastHeartBeatDate)),
      ImmunityDateEpoch(DateTimeHelper::ToEpoch(ship.ImmunityDate)),
      LeagueSeasonId(userLeague.Id),
      UpdateEpoch(DateTimeHelper::ToEpoch(Core::Clock::UtcNow())),
      WinStreak(ship.User->WinStreak) {}

std::string UserLeagueMatchInfo::CreateUserLeagueId(int leagueDesignId, int userId) {
    return std::to_string(leagueDesignId) + "-" + std::to_string(userId);
}

// ---- Named, but read by nobody ----

std::pair<int, int> UserMatchInfo::MatchPowerScoreRange() const {
    return Scaled(SlidingScaleOfWinStreak(), PowerScore);
}

}  // namespace SharedModel
