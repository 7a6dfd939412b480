#include "LocalServer/Speaker.h"

namespace LocalServer {

void Settle(Player&) {}

std::shared_ptr<ORVUser> Speaker::User() { return Current ? Current->SharedUser() : nullptr; }
std::shared_ptr<Ship> Speaker::Ship() { return Current ? Current->SharedShip() : nullptr; }

}  // namespace LocalServer
