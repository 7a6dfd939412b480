#pragma once
#include "SharedModel/BaseModel.h"
#include "SharedModel/Models/User/IUserProfile.h"

namespace SharedModel {

class AssetIdSet;
struct AlliancePermissions;
struct Item;
struct ORVUser;
enum class MatchingStatus : int;

// A player as others see it, and what it may do.
struct UserProfile : IUserProfile {
    // Without the sequence; "(Unknown)" for a player without a name.
    std::string UserNameOnly() const;
    // Whether opponents are looked for: not for fleets and banned players, nor after 30 days of silence.
    SharedModel::MatchingStatus MatchingStatus() const;
    // The copy that battles and other players get: no contact, token or key is in it.
    std::shared_ptr<ORVUser> HideSensitiveInfo() const;
    std::string ProfileImageFullUrl() const;
    AssetIdSet GetPreloadAssetIdSet() const;

    int RankMemberId() const;
    bool IsValidForRank() const;
    double RankScore() const;

    SharedModel::AlliancePermissions AlliancePermissions() const;
    // Staff accounts may switch to mission accounts.
    bool CanAccessMissionAccounts() const;

    // The signed-in player's korrin, or null.
    static std::shared_ptr<Item> Korrin();
    // Always 0 on a ship; a station has none to tell of.
    static int Supplies();

    Text GetUserName() const override;
    int GetTrophy() const override;
    int GetRank() const override { return GetTrophy(); }
    int GetUserLevel() const override;
    int GetPvpAttackWins() const override;
    int GetPvpAttackLosses() const override;
    int GetPvpAttackDraws() const override;
    int GetPvpDefenceWins() const override;
    int GetPvpDefenceLosses() const override;
    int GetPvpDefenceDraws() const override;
    std::optional<int> GetAllianceId() const override;
    Text GetAllianceName() const override;
    std::optional<int> GetAllianceSpriteId() const override;
    SharedModel::AllianceMembership GetAllianceMembership() const override;
    Text GetTenvoId() const override;
    Text GetProfileImageUrl() const override { return ProfileImageFullUrl(); }
    Character* GetCaptainCharacter() const override;
    SharedModel::Ship* GetShip() const override;
    // Its owner's id, where there is one.
    std::optional<int> GetUserId() const override;

    // ---- Named, but read by nobody ----
    bool IsAllianceFounder() const;
    bool CanUpdateAllianceInfo() const;
    static void SetSupplies(int supplies);
    static std::string GetLanguage();
    TOPIC_OF(ORVUser)
};

}  // namespace SharedModel
