#include "LocalServer/Speaker.h"

#include "LocalServer/Economy.h"

namespace LocalServer {

std::shared_ptr<ORVUser> Speaker::User() { return Current ? Current->SharedUser() : nullptr; }
std::shared_ptr<Ship> Speaker::Ship() { return Current ? Current->SharedShip() : nullptr; }
std::shared_ptr<Ship> Speaker::GetShip(int shipId) {
    return Current && Current->Ship().Id == shipId ? Ship() : nullptr;
}

void Till::Consume(SharedModel::Ship&, const ParseObject& cost) { Pay(*Speaker::Current, cost); }
void Till::AddReward(SharedModel::Ship&, const ParseObject& reward) { Receive(*Speaker::Current, reward); }

}  // namespace LocalServer
