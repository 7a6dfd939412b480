#pragma once
#include "LocalServer/Call.h"

namespace LocalServer {

// A new player who begins with the account in a file of `content/accounts`, under ids of its own. Who begins anew keeps
// the old one.
Player& AddPlayer(Realm& realm, const std::string& accountFile, int oldId = 0);
// The same for whoever asks for an account, if not too many strangers have done so lately.
Player& Welcome(Call& call, const std::string& accountFile);
// Who has looked in long ago, but never had a ship nor an address.
void ForgetPassersBy(Realm& realm, Connections& connections);
// Who was ashore until now has the ship of that account, but in this hull, at the home port of its people and with the
// own captain.
void MoveAboard(Player& player, const std::string& accountFile, const ShipDesign& hull);
// Rooms, crew, items, research and layouts are gone.
void ClearShip(Player& player);
// An account of the designs, such as the ship that a mission fights, keeps its ids. A world that knows it gets its ship
// anew.
void AddFixedAccount(Realm& realm, const std::string& accountFile);

}  // namespace LocalServer
