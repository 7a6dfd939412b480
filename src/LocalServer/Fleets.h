#pragma once
#include "LocalServer/Call.h"

namespace LocalServer {

// Games colour the first word of a notice: in it, a name is one.
std::string NameInNotice(const Player& player);
// Those that tell of an activity, the latest first.
std::vector<const Message*> NoticesOf(const Realm& realm, int fleetId, ActivityType activity);
// For a day, to whoever of the fleet asks first.
void Lend(Call& call, int fleetId, Character& member);
// To the present fleet of their owner: whoever was lent to another one may still be aboard there.
bool IsLent(Player& owner, const Character& member);
// The crew that members lend, without those who are with somebody already.
std::vector<std::shared_ptr<Character>> CrewToBorrow(const Realm& realm, int fleetId);

}  // namespace LocalServer
