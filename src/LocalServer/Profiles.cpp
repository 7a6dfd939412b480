#include "LocalServer/Profiles.h"

namespace LocalServer {

ORVUser& WithFleet(const Realm& realm, const Player& player) {
    ORVUser& user = player.User();
    user.Alliance = user.AllianceId ? realm.Alliances.Get(*user.AllianceId) : nullptr;
    return user;
}

}  // namespace LocalServer
