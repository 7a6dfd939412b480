#pragma once
#include "LocalServer/Player.h"

namespace LocalServer {

// Who has won few battles meets neighbours alone, and is attacked by nobody.
bool IsNewcomer(const ORVUser& user);
// An attack of the last week, by which the next rule goes.
bool IsFreshAttack(const BattleBook& book);
// Whether more attacks on somebody's ship have succeeded than failed in the last week: then nobody is sent there.
bool HasLostEnough(const Player& player);

struct Wanted {
    std::optional<int> ShipDesignId;  // the hull
    bool IsNeighbour = false;
};

// Somebody else who is about as good: a captain with such a hull and as many trophies, or a neighbour. All are as good
// as their FairTrophy tells: that of players is what they have proved against others, whatever they have built. Whom
// the player has met lately or refused in this search, and captains who are left alone, have lost enough or may fight
// somebody else in a moment, come only where there is nobody else. Refuses where there is nobody at all.
Player& FindEqual(Player& player, const Wanted& wanted = {});
// The same for a battle, but newcomers meet a pirate with a leaky hull until they have won.
Player& FindOpponent(Player& player);
// What an attack has proved of who attacked. Neighbours stay as good as they were made, or whoever fights often would
// draw them all to one strength.
void LearnFrom(ORVUser& attacker, const ORVUser& defender, bool isWon);

}  // namespace LocalServer
