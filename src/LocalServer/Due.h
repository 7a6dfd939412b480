#pragma once
#include "LocalServer/Connections.h"
#include "LocalServer/Player.h"

// What is due at a date is done before the next request is answered, whoever asks.
namespace LocalServer {

// For everybody: the ends of seasons and months, the neighbours' races, and the daily copy of the world.
void DoWhatIsDue(Realm& realm, Connections& connections);
// For a player who is here: a league to play in, and the tasks of the day.
void DoWhatIsDue(Player& player);

}  // namespace LocalServer
