#pragma once
#include "LocalServer/Player.h"

namespace LocalServer {

// A new player who begins with the account in a file of `content/accounts`, under ids of its own.
Player& AddPlayer(Realm& realm, const std::string& accountFile);

}  // namespace LocalServer
