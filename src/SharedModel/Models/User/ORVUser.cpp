/*
 * Describes the player's record field by field and unties the player from its ship on destruction.
 * The description decides, through the flags beside a field, how that field is treated when the
 * record is written or merged. Ship and player refer to each other, which is why the ship needs
 * care both in copying and at the end of the player's life.
 */
#include "SharedModel/Models/User/ORVUser.h"

#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

// Only UserData is named as the base record, although ORVUser also inherits from UserPromotions,
// UserUnlocks and UserProfile; check this list when a field is added to one of those. The flags
// are independent of each other: FacebookId is only NoJson, FacebookToken only Secret, and
// TwitterToken both, so a new credential needs each flag considered. NoCopy on the last three
// keeps a merge from replacing the ship and captain already attached to the player.
DESCRIBE(ORVUser, UserData)
    MEMBERS(UserName, GameCenterId)
    MEMBER(FacebookId, NoJson)
    MEMBER(FacebookUsername, NoJson)
    MEMBER(FacebookToken, Secret)
    MEMBER(TwitterId, NoJson)
    MEMBER(TwitterUsername, NoJson)
    MEMBER(TwitterToken, NoJson, Secret)
    MEMBER(PlayerLevel, NoJson)
    MEMBER(PlayerExperience, NoJson)
    MEMBERS(VipDesignId, CreationDate, LastLoginDate, LastAlertDate, ProfileImageUrl)
    MEMBER(Email, Secret)
    MEMBER(Password, NoJson, Secret)
    MEMBER(BadgeCount, NoJson)
    MEMBER(LastIP, Secret)
    MEMBER(UserType)
    MEMBER(IsPushNotificationEnabled, NoJson)
    MEMBER(IsFacebookNotificationEnabled, NoJson)
    MEMBER(IsTwitterNotificationEnabled, NoJson)
    MEMBER(FacebookTokenExpiryDate)
    MEMBER(FacebookFriendCount, NoJson)
    MEMBERS(CooldownExpiry, GenderType, RaceType, Trophy, GameCenterName, LastHeartBeatDate, CompletedMissionDesigns,
            TutorialStatus, LastCollectedKorrinDate, LanguageKey, TipStatus, AllianceId, AllianceMembership,
            CrewDonated, CrewReceived, LastRewardActionDate, FreeKorrinReceivedToday, DailyRewardStatus,
            HeroBonusChance, GameCenterFriendCount, CompletedMissionEventIds, LastPurchaseDate, UnlockedShipDesignIds,
            UnlockedCharacterDesignIds, Status, LastCatalogPurchaseDate)
    MEMBER(LastDeviceKey, Secret)
    MEMBERS(VipExpiryDate, ChallengeDesignId, ChallengeWins, ChallengeLosses, LoadingPercentage, AllianceJoinDate,
            LastChallengeDesignId)
    MEMBER(ImmunityNotificationKey, Secret)
    MEMBERS(OwnerUserId, AllianceSupplyDonation, TotalSupplyDonation, DailyMissionsAttempted, UsedRewardPoints,
            GooglePlayName)
    MEMBER(GooglePlayIdToken, Secret)
    MEMBER(GooglePlayAuthCode, Secret)
    MEMBERS(TournamentRewardPoints, AllianceScore, ChampionshipScore, PurchaseRewardPoints, DailyHeartbeatSeconds,
            DailyChallengeWinStreak, ScratchyBonusChance, LastVipClaimDate, DrawsUsedToday)
    MEMBER(PhoneNumber, Secret)
    MEMBERS(Alignment, ActivatedPromotions, PVPAttackWins, PVPAttackLosses, PVPAttackDraws, PVPDefenceWins,
            PVPDefenceLosses, PVPDefenceDraws, HighestTrophy, ChatAppearance, FairTrophy,
            AllianceQualifyDivisionDesignId, AuthenticationType, DailyPVPAttacks, SuccessfulCaptchaCount,
            FailedCaptchaCount, LastCaptchaDate, BlockAuthAttemptsUntilDate, LoginAttempts, ExploredStarSystemIds,
            ChatBanUntilDate, TournamentBonusScore, SituationOccurrencesToday, EmailVerificationStatus)
    MEMBER(IsEmailNotificationEnabled, NoJson)
    MEMBERS(Flags, RecentFleets, TotalUnsyncBattles, SteamId, OwnerSteamId, VacBanned, PublisherBanned, BoostEndDate,
            SteamRecurringDate, Ping, Pong)
    MEMBER(OriginalTransactionKey, Secret)
    MEMBERS(LastPingDate, PingParameter, LastBoostDate, BoostAmount)
    MEMBER(TOTPKey, Secret)
    MEMBERS(SituationOccurrences, UpdateDate, PassPoints, TournamentResetDate, SpendingBalance,
            AllianceScoreAtStartOfDay, Notes, TaskRerollCount, TenvoId, LeagueType, UnlockedShipSkinIds,
            UnlockedRoomSkinIds, CurrentShipDesignId, UserNameSequence, TotalPlayMinutes, OwnedConstructionDrone,
            WinStreak, WinStreakPrizeSent)
    MEMBER(CaptainCharacterDesignId, NoCopy)
    MEMBER(Ship, NoCopy)
    MEMBER(CaptainCharacter, NoCopy)
END

ORVUser::~ORVUser() {
    // The ship can outlive the player if something else still holds it, and its User would then
    // point at a destroyed object. The comparison spares a ship that has since been given to
    // another player. Ship can still be used here, because members are destroyed only after the
    // destructor's body has run.
    if (Ship && Ship->User == this) Ship->User = nullptr;
}

}  // namespace SharedModel
