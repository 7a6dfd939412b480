#pragma once
#include "LocalServer/Call.h"

namespace LocalServer {

// Whoever comes back after a long absence may find that a neighbour has attacked meanwhile: by the rules of all
// battles, once for each absence, and never before the ship's immunity has ended. Newcomers are left alone.
void RaidWhoWasAway(Call& call);

}  // namespace LocalServer
