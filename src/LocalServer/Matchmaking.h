#pragma once
#include "LocalServer/Player.h"

namespace LocalServer {

// Somebody else whose ship is about as good. Refuses where there is nobody at all.
Player& FindEqual(Player& player);
// The same for a battle, but newcomers meet a pirate with a leaky hull until they have won.
Player& FindOpponent(Player& player);

}  // namespace LocalServer
