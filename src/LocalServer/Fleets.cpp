#include "LocalServer/Fleets.h"

#include "Core/Format.h"
#include "Core/Strings.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"

namespace LocalServer {

std::string NameInNotice(const Player& player) { return Core::ReplaceAll(player.User().UserNameOnly(), " ", "\u00A0"); }

std::vector<const Message*> NoticesOf(const Realm& realm, int fleetId, ActivityType activity) {
    std::vector<const Message*> notices;
    for (const Message* line : realm.ChatLines.Group(ChannelNameHelper::AllianceChannelName(fleetId)))
        if (line->ActivityType == activity) notices.push_back(line);
    std::ranges::reverse(notices);
    return notices;
}

void Lend(Call& call, int fleetId, Character& member) {
    Player& me = call.Me();
    me.Touch(member).DeploymentDate = Core::Clock::UtcNow();
    ++me.Touch(me.User()).CrewDonated;
    Progress(me, ObjectiveType::DonateCrew);
    TellFleet(call, fleetId, Core::FormatText("{0} lends {1} to the fleet.", NameInNotice(me), member.FullName()),
              ActivityType::Donated, me.Id());
}

bool IsLent(Player& owner, const Character& member) {
    return member.OwnerShipId == owner.Ship().Id && !member.DeploymentExpired() &&
           member.DeploymentDate >= owner.User().AllianceJoinDate;
}

std::vector<std::shared_ptr<Character>> CrewToBorrow(const Realm& realm, int fleetId) {
    std::vector<std::shared_ptr<Character>> lent;
    std::set<int> guests;
    for (Player* member : MembersOf(realm, fleetId))
        for (const std::shared_ptr<Character>& character : Each(member->Ship().Characters)) {
            if (IsLent(*member, *character)) lent.push_back(character);
            // Until their host comes back, they are aboard there for longer than they were lent.
            else if (character->OwnerShipId != member->Ship().Id && !character->DeploymentExpired())
                guests.insert(character->Id);
        }
    std::erase_if(lent, [&](const auto& character) { return guests.contains(character->Id); });
    return lent;
}

}  // namespace LocalServer
