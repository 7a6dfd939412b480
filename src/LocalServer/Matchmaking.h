#pragma once
#include "LocalServer/Player.h"

namespace LocalServer {

// Somebody else whose ship is about as good; with a hull only among those who sail one like it. Refuses where there is
// nobody at all.
Player& FindEqual(Player& player, std::optional<int> shipDesignId = {});
// The same for a battle, but newcomers meet a pirate with a leaky hull until they have won.
Player& FindOpponent(Player& player);

}  // namespace LocalServer
