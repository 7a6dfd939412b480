#pragma once
#include "LocalServer/Player.h"

// What always holds of a world between two requests, for programs that try it out.
namespace LocalServer {

// A plain sentence for each thing that is broken; none where all is well.
using Flaws = std::vector<std::string>;

std::vector<Player*> AllPlayers(const Realm& realm);
// No room, thing or crew member is with two of them, and nobody has less than nothing.
Flaws FlawsAboard(const std::vector<Player*>& players);
// That, and what holds among everybody: devices, accounts and prizes have one owner each, fleets are led by one, and
// nothing is kept for longer than it should be. What is known of these players and of the world is what a server would
// read that begins anew.
Flaws FlawsOf(Realm& realm, const std::vector<Player*>& players);

}  // namespace LocalServer
