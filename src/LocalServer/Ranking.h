#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace LocalServer {

using Board = std::vector<std::shared_ptr<LeaderboardUserData>>;

// The rows of a board, the highest score first. The argument is a month, or the season of a league.
Board BoardOf(Realm& realm, LeaderBoardType type, int argument);
std::vector<std::shared_ptr<UserLeague>> RankedInSeason(const Realm& realm, int leagueSeasonId);
// From 1 on; 0 for somebody who has no rank.
int TrophyRankOf(const Realm& realm, int userId);
// The boards of past months live on what is noted at their ends. The first to come in a month has it done.
void CloseLastMonth(Realm& realm);

}  // namespace LocalServer
