#pragma once
#include "LocalServer/Call.h"

namespace LocalServer {

// Games colour the first word of a notice: in it, a name is one.
std::string NameInNotice(const Player& player);
// Those that tell of an activity, the latest first.
std::vector<const Message*> NoticesOf(const Realm& realm, int fleetId, ActivityType activity);
// For a day, to whoever of the fleet asks first.
void Lend(Call& call, int fleetId, Character& member);
// The crew that members lend, without those who are with somebody already.
std::vector<std::shared_ptr<Character>> CrewToBorrow(const Realm& realm, int fleetId);

}  // namespace LocalServer
