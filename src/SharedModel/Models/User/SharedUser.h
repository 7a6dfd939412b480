#pragma once
#include "SharedModel/BaseModel.h"
#include "SharedModel/Models/User/IUserProfile.h"
#include "SharedModel/Models/User/UserTypes.h"

// Short public summaries of players: in chat lines, rankings, friend lists and on the galaxy map.
namespace SharedModel {

struct CharacterLookJson;
struct Friend;
struct ORVUser;

struct PvPStats {
    PvPStats() = default;
    explicit PvPStats(const ORVUser* user);

    int PVPAttackWins = 0, PVPAttackLosses = 0, PVPAttackDraws = 0;
    int PVPDefenceWins = 0, PVPDefenceLosses = 0, PVPDefenceDraws = 0;
    RECORD
};

struct ORVSharedUserBase {
    ORVSharedUserBase() = default;
    explicit ORVSharedUserBase(const ORVUser& user) { SetUser(user); }

    int UserId = 0;
    Text UserName;
    Text UserNameOnly;  // without the sequence
    std::optional<int> AllianceId, AllianceSpriteId;
    Text AllianceName;
    SharedModel::AllianceMembership AllianceMembership = SharedModel::AllianceMembership::None;
    int AllianceScore = 0;
    Text ProfileFilename;
    int ShipDesignId = 0;
    int Trophy = 0;
    SharedModel::GenderType GenderType = SharedModel::GenderType::Unknown;
    std::optional<SharedModel::PvPStats> PvPStats;
    int LeagueDesignId = 0;
    int64_t Rank = 0;
    std::shared_ptr<Character> CharacterModel;  // attached by the client

    // Takes the player's public values; fleet score, league and rank stay.
    void SetUser(const ORVUser& user);
    // Of the ship; 1 without one.
    int Level() const;
    std::string ProfileImageFullUrl() const;
    RECORD
};

struct ORVSharedUser : ORVSharedUserBase {
    using ORVSharedUserBase::ORVSharedUserBase;
    std::shared_ptr<SharedModel::CharacterLookJson> CharacterLookJson;
    RECORD
};

// A row of a ranking. A player stands in it once.
struct LeaderboardUserData : ORVSharedUserBase {
    int64_t Rank = 0;
    int64_t Score = 0;
    int64_t PreRank = 0, PreScore = 0;  // of the period before
    std::optional<int> Win, Lose;

    bool operator==(const LeaderboardUserData& other) const { return UserId == other.UserId; }
    RECORD
};

// Another player's ship in the star system.
struct StarSystemUserData : ORVSharedUserBase {
    StarSystemUserData() = default;
    StarSystemUserData(const ORVUser& user, const Ship& ship);

    int FromPlanetId = 0;
    int CurrentPlanetId = 0;
    DateTime ArrivePlanetDate;
    RECORD
};

// An entry of the friend list. Its Id is that of the link.
struct FriendUserData : ORVSharedUser, BaseModel {
    std::shared_ptr<SharedModel::Friend> Friend;

    void CopyFrom(const FriendUserData* other);
    int GetModelHash() const;
    void AfterRead();
    RECORD
};

}  // namespace SharedModel
