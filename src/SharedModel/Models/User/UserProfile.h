#pragma once
#include <set>

#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct AlliancePermissions;
struct Character;
struct Item;
struct ORVUser;
enum class MatchingStatus : int;

// A player as others see it, and what it may do.
struct UserProfile {
    // Without the sequence; "(Unknown)" for a player without a name.
    std::string UserNameOnly() const;
    // Whether opponents are looked for: not for fleets and banned players, nor after 30 days of silence.
    SharedModel::MatchingStatus MatchingStatus() const;
    // The copy that battles and other players get: no contact, token or key is in it.
    std::shared_ptr<ORVUser> HideSensitiveInfo() const;
    std::string ProfileImageFullUrl() const;
    std::shared_ptr<Character> GetCaptainCharacter() const;
    std::set<int> GetPreloadAssetIdSet() const;

    int RankMemberId() const;
    bool IsValidForRank() const;
    double RankScore() const;

    bool IsAllianceFounder() const;
    bool CanUpdateAllianceInfo() const;
    SharedModel::AlliancePermissions AlliancePermissions() const;
    // Staff accounts may switch to mission accounts.
    bool CanAccessMissionAccounts() const;

    // The signed-in player's korrin.
    static std::shared_ptr<Item> Korrin();
    // Always 0 on a ship; a station has none to tell of.
    static int Supplies();
    static void SetSupplies(int supplies);
};

}  // namespace SharedModel
