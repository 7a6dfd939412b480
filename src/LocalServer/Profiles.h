#pragma once
#include "LocalServer/Player.h"
#include "SharedModel/Models/User/SharedUser.h"

// Players as others see them.
namespace LocalServer {

inline constexpr int MostFleetMembers = 50;

// An applicant has the id of the fleet, but no part in it yet.
inline bool IsMember(const ORVUser& user) {
    return user.AllianceId && user.AllianceMembership > AllianceMembership::Candidate;
}

// The player's record with its fleet beside it, as others know them: applicants do not bear its name yet.
ORVUser& WithFleet(const Player& player);

// Who commands, and then everybody in the order in which they would take over: people before neighbours, and the
// highest in rank first.
std::vector<Player*> MembersOf(const Realm& realm, int fleetId, bool withApplicants = false);
// Gives each fleet the number and the trophies of its members as they are now.
void CountFleets(const Realm& realm);
// One fleet after that.
std::shared_ptr<Alliance> Counted(const Realm& realm, const std::shared_ptr<Alliance>& fleet);

// As the player's own game takes it over: with the ship and everything on it.
std::shared_ptr<ORVUser> CompleteUserOf(Player& player);

// That of the player and of the captain, who comes with the first choice.
Character& SetGender(Player& player, GenderType gender);
// Those of the captain.
void SetLooks(Player& player, GenderType gender, const std::shared_ptr<CharacterLookJson>& looks);

Friend* LinkTo(Player& player, int userId);  // null where there is none

template <class T = ORVSharedUser>
std::shared_ptr<T> ProfileOf(const Player& player) {
    auto profile = std::make_shared<T>();
    profile->SetUser(WithFleet(player));
    return profile;
}
void ShowCaptain(ORVSharedUserBase& profile, Player& player);
// With the looks of its captain.
template <class T = ORVSharedUser>
std::shared_ptr<T> FigureOf(Player& player) {
    const std::shared_ptr<T> profile = ProfileOf<T>(player);
    ShowCaptain(*profile, player);
    return profile;
}

// What a captain or a fleet wants to be called, as it is kept. Refuses what nobody could read.
std::string NameFrom(const Text& wanted);
// Tells of other names whether readers would take them for this one.
std::function<bool(const Text&)> LooksLike(const Text& name);

// An entry of a friend list, with the other player's summary; null where that one is gone.
std::shared_ptr<FriendUserData> EntryOf(const Realm& realm, const Friend& link);

}  // namespace LocalServer
