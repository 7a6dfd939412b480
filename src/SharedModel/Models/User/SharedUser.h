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
    explicit PvPStats(const ORVUser& user);

    int PVPAttackWins = 0, PVPAttackLosses = 0, PVPAttackDraws = 0;
    int PVPDefenceWins = 0, PVPDefenceLosses = 0, PVPDefenceDraws = 0;
    RECORD
};

struct ORVSharedUserBase : IUserProfile {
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
    std::shared_ptr<SharedModel::CharacterLookJson> CharacterLookJson;  // of the captain, whose face others see
    int CaptainDesignId = 0;
    // Attached by the client.
    std::shared_ptr<Character> CharacterModel;
    std::shared_ptr<Ship> ShipModel;

    // Takes the player's public values; fleet score, league and rank stay.
    void SetUser(const ORVUser& user);
    // Of the ship; 1 without one.
    int Level() const;
    std::string ProfileImageFullUrl() const;

    Text GetUserName() const override { return UserName; }
    int GetTrophy() const override { return Trophy; }
    int GetRank() const override { return static_cast<int>(Rank); }
    int GetUserLevel() const override { return Level(); }
    int GetPvpAttackWins() const override { return Stats().PVPAttackWins; }
    int GetPvpAttackLosses() const override { return Stats().PVPAttackLosses; }
    int GetPvpAttackDraws() const override { return Stats().PVPAttackDraws; }
    int GetPvpDefenceWins() const override { return Stats().PVPDefenceWins; }
    int GetPvpDefenceLosses() const override { return Stats().PVPDefenceLosses; }
    int GetPvpDefenceDraws() const override { return Stats().PVPDefenceDraws; }
    std::optional<int> GetAllianceId() const override { return AllianceId; }
    Text GetAllianceName() const override { return AllianceName; }
    std::optional<int> GetAllianceSpriteId() const override { return AllianceSpriteId; }
    SharedModel::AllianceMembership GetAllianceMembership() const override { return AllianceMembership; }
    Text GetProfileImageUrl() const override { return ProfileImageFullUrl(); }
    Character* GetCaptainCharacter() const override { return CharacterModel.get(); }
    Ship* GetShip() const override { return ShipModel.get(); }
    std::optional<int> GetUserId() const override { return UserId; }
    RECORD

private:
    SharedModel::PvPStats Stats() const { return PvPStats.value_or(SharedModel::PvPStats()); }
};

struct ORVSharedUser : ORVSharedUserBase {
    using ORVSharedUserBase::ORVSharedUserBase;
    RECORD
};

ENUM(LeaderBoardType, GlobalAllTime = 0, GlobalMonthly = 2, AllianceGlobalAllTime = 3, AllianceDivision = 4,
     LeagueSeason = 5)

// A row of a ranking. A player stands in it once.
struct LeaderboardUserData : ORVSharedUserBase {
    int64_t Rank = 0;
    int64_t Score = 0;
    int64_t PreRank = 0, PreScore = 0;  // of the period before
    std::optional<int> Win, Lose;

    bool operator==(const LeaderboardUserData& other) const { return UserId == other.UserId; }

    int GetTrophy() const override { return static_cast<int>(Score); }
    int GetPreTrophy() const override { return static_cast<int>(PreScore); }
    int GetRank() const override { return static_cast<int>(Rank); }
    int GetPreRank() const override { return static_cast<int>(PreRank); }
    RECORD
};

// Another player's ship in the star system.
struct StarSystemUserData : ORVSharedUserBase {
    StarSystemUserData() = default;
    StarSystemUserData(const ORVUser& user, const Ship& ship);

    int FromPlanetId = 0;
    int CurrentPlanetId = 0;
    DateTime ArrivePlanetDate;

    // The latest to be seen comes first.
    int RankMemberId() const { return UserId; }
    bool IsValidForRank() const { return true; }
    double RankScore() const;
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
