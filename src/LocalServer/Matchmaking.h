#pragma once
#include "LocalServer/Player.h"

namespace LocalServer {

// Somebody else whose ship is about as good. Refuses where there is nobody at all.
Player& FindOpponent(Player& player);

}  // namespace LocalServer
