#pragma once
#include "LocalServer/Player.h"

namespace LocalServer {

// Until then captains are new to battles: they meet whoever has built about as much, and nobody attacks them.
inline constexpr int FirstVictories = 5;

struct Wanted {
    std::optional<int> ShipDesignId;  // the hull
    bool IsNeighbour = false;
    bool HasBuiltAsMuch = false;  // in place of a hull and trophies like one's own
};

// Somebody else whose ship is about as good, and whom the player has not refused in this search while there are others.
// Refuses where there is nobody at all.
Player& FindEqual(Player& player, const Wanted& wanted = {});
// The same for a battle, but newcomers meet a pirate with a leaky hull until they have won.
Player& FindOpponent(Player& player);

}  // namespace LocalServer
