#pragma once
#include "LocalServer/Player.h"

namespace LocalServer {

// Everybody who counts in rankings, the highest score first.
std::vector<const Player*> RankedBy(const Realm& realm, const std::function<int(const ORVUser&)>& score);
// From 1 on; 0 for somebody who has no rank.
int RankOf(const std::vector<const Player*>& ranked, int userId);
int TrophyRankOf(const Realm& realm, int userId);

}  // namespace LocalServer
