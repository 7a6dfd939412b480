/*
 * Fills the short summaries of players and lists their fields for the records, largely under
 * abbreviated keys. SetUser copies the public values out of a full ORVUser, and the constructors
 * that take a player go through it. Level and picture address are not stored but worked out on
 * request from the ship design and the file name. A friend entry also carries a Friend, which
 * AfterRead makes sure of and CopyFrom merges separately.
 */
#include "SharedModel/Models/User/SharedUser.h"

#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

// LeaderboardUserData has a Rank of its own, "r", beside the inherited "rk"; its GetRank returns
// the former. FriendUserData lists inherited fields again only to mark them NoCopy.
DESCRIBE(PvPStats)
    MEMBERS(PVPAttackWins, PVPAttackLosses, PVPAttackDraws, PVPDefenceWins, PVPDefenceLosses, PVPDefenceDraws)
END

DESCRIBE(ORVSharedUserBase)
    MEMBERS(UserId, UserName, UserNameOnly)
    MEMBER(AllianceId, Key("aid"))
    MEMBER(AllianceSpriteId, Key("asid"))
    MEMBER(AllianceName, Key("aname"))
    MEMBER(AllianceMembership, Key("ams"))
    MEMBER(AllianceScore, Key("ascore"))
    MEMBER(ProfileFilename, Key("pfn"))
    MEMBER(ShipDesignId, Key("sdid"))
    MEMBERS(Trophy, GenderType)
    MEMBER(PvPStats, Key("pvp"))
    MEMBER(LeagueDesignId, Key("lid"))
    MEMBER(Rank, Key("rk"))
    MEMBER(CharacterLookJson)
    MEMBER(CaptainDesignId, Key("cdid"))
    // Unlisted: CharacterModel, ShipModel
END

DESCRIBE(ORVSharedUser, ORVSharedUserBase)
END

DESCRIBE(LeaderboardUserData, ORVSharedUserBase)
    MEMBER(Rank, Key("r"))
    MEMBER(Score, Key("s"))
    MEMBER(PreRank, Key("pr"))
    MEMBER(PreScore, Key("ps"))
    MEMBER(Win, Key("w"))
    MEMBER(Lose, Key("l"))
END

DESCRIBE(StarSystemUserData, ORVSharedUserBase)
    MEMBER(FromPlanetId, Key("fplanet"))
    MEMBER(CurrentPlanetId, Key("cplanet"))
    MEMBER(ArrivePlanetDate, Key("parrtime"))
END

// A merge keeps what only the full summary of a player tells.
DESCRIBE(FriendUserData, ORVSharedUser, BaseModel)
    MEMBER(AllianceSpriteId, Key("asid"), NoCopy)
    MEMBER(AllianceName, Key("aname"), NoCopy)
    MEMBER(AllianceScore, Key("ascore"), NoCopy)
    MEMBER(LeagueDesignId, Key("lid"), NoCopy)
    MEMBER(Rank, Key("rk"), NoCopy)
    MEMBER(CharacterLookJson, NoCopy)
    MEMBER(CaptainDesignId, Key("cdid"), NoCopy)
    MEMBER(Friend, NoCopy)
    MEMBER(ImpactActionType, NoCopy)
END

PvPStats::PvPStats(const ORVUser& user)
    : PVPAttackWins(user.PVPAttackWins),
      PVPAttackLosses(user.PVPAttackLosses),
      PVPAttackDraws(user.PVPAttackDraws),
      PVPDefenceWins(user.PVPDefenceWins),
      PVPDefenceLosses(user.PVPDefenceLosses),
      PVPDefenceDraws(user.PVPDefenceDraws) {}

void ORVSharedUserBase::SetUser(const ORVUser& user) {
    UserId = user.Id;
    UserName = user.UserName;
    UserNameOnly = user.UserNameOnly();
    // Without a current ship the design is 0.
    ShipDesignId = user.CurrentShipDesignId.value_or(0);
    AllianceId = user.AllianceId;
    // AllianceId is copied in any case, but name and sprite need the Alliance object; without it,
    // values from an earlier call are cleared.
    AllianceName = user.Alliance ? user.Alliance->AllianceName : nullptr;
    AllianceSpriteId = user.Alliance ? std::optional(user.Alliance->AllianceSpriteId) : std::nullopt;
    ProfileFilename = user.ProfileImageUrl;
    Trophy = user.Trophy;
    GenderType = user.GenderType;
    AllianceMembership = user.AllianceMembership;
    // Replaces earlier tallies as a whole; until this has run or a record has brought them, the
    // getters report 0.
    PvPStats.emplace(user);
}

int ORVSharedUserBase::Level() const {
    const ShipDesign* design = ShipDesign::FindById(ShipDesignId);
    return design ? design->ShipLevel : 1;
}

std::string ORVSharedUserBase::ProfileImageFullUrl() const {
    return Services().Assets->ProfilePictureUrl(ProfileFilename);
}

StarSystemUserData::StarSystemUserData(const ORVUser& user, const Ship& ship)
    : ORVSharedUserBase(user),
      FromPlanetId(ship.FromPlanetId),
      CurrentPlanetId(ship.CurrentPlanetId),
      ArrivePlanetDate(ship.CurrentPlanetArrivalDate) {}

double StarSystemUserData::RankScore() const {
    // The score is the moment of the call, not a property of the player, so asking again later
    // gives a higher one.
    return static_cast<double>(DateTimeHelper::ToEpoch(Core::Clock::UtcNow()));
}

void FriendUserData::CopyFrom(const FriendUserData* other) {
    if (!other) return;
    // Skips the NoCopy fields, Friend among them, which is therefore merged below.
    Core::CopyRecord(Type(), this, other);
    if (other->Friend) {
        // An existing Friend is updated in place, so whoever shares it sees the new values.
        if (!Friend) Friend = std::make_shared<SharedModel::Friend>();
        Friend->CopyFrom(other->Friend.get());
    }
    RaiseVersion();
}

// The other player's id, not the Id of the link.
int FriendUserData::GetModelHash() const { return Friend ? Friend->FriendUserId : 0; }

void FriendUserData::AfterRead() {
    if (!Friend) Friend = std::make_shared<SharedModel::Friend>();
    // Entry and Friend end up with the same Id: the entry's own wins if it is set, otherwise the
    // Friend's is taken over. An entry with 12 sets its Friend to 12; one with none and a Friend
    // of 7 becomes 7.
    if (Id) Friend->Id = Id;
    else Id = Friend->Id;
}

}  // namespace SharedModel
