#pragma once
#include "LocalServer/Player.h"

// Leagues are run in seasons, one after the other. A player stands in one season at most.
namespace LocalServer {

// Those that run now. Seasons that are over have handed out their prizes by then, and new ones have begun.
std::vector<std::shared_ptr<LeagueSeason>> OpenSeasons(Realm& realm);
// The player's place in the season that it is in; null where there is none.
UserLeague* StandingOf(const Realm& realm, int userId);
UserLeague& Enter(Player& player, LeagueSeason& season);
// Into the best league that takes the player by itself.
void EnterAny(Player& player);
void CountBattle(Player& player, bool isWon, bool isLost, int trophies);
// What the mail with a prize says.
std::string PrizeText(const LeagueDesign& design, int rank);
// What the player's league adds to the spoils.
ParseObject VictoryBonus(const Player& player);
// Neighbours fight among themselves, too. Only the league hears of it: their trophies tell how strong their ships are.
void LetNeighboursRace(Realm& realm);

}  // namespace LocalServer
