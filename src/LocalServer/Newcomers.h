#pragma once
#include "LocalServer/Player.h"

namespace LocalServer {

// A new player who begins with the account in a file of `content/accounts`, under ids of its own.
Player& AddPlayer(Realm& realm, const std::string& accountFile);
// An account of the designs, such as the ship that a mission fights, keeps its ids.
void AddFixedAccount(Realm& realm, const std::string& accountFile);

}  // namespace LocalServer
