#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace LocalServer {

using Board = std::vector<std::shared_ptr<LeaderboardUserData>>;

// The rows of a board, the highest score first. The argument is a month, or the season of a league. Of players they
// only tell the ids: most rows are not looked at.
Board BoardOf(Realm& realm, LeaderBoardType type, int argument);
// A row with what others see of the player.
std::shared_ptr<LeaderboardUserData> Described(Realm& realm, std::shared_ptr<LeaderboardUserData> row);
std::vector<std::shared_ptr<UserLeague>> RankedInSeason(const Realm& realm, int leagueSeasonId);
// From 1 on; 0 for somebody who has no rank.
int TrophyRankOf(const Realm& realm, int userId);
// The boards of the last months live on what is noted at their ends.
inline constexpr int MonthsKept = 12;
void CloseMonths(Realm& realm);
// A new world has boards of its past, too.
void RememberMonths(Realm& realm);

}  // namespace LocalServer
