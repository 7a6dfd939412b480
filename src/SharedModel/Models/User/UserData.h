#pragma once
#include "SharedModel/BaseModel.h"
#include "SharedModel/Models/User/UserTypes.h"

namespace SharedModel {

struct Alliance;
struct Character;
struct Ship;

// What is stored of a player.
struct UserData : BaseModel {
    // identity and profile
    Text UserName;  // ends with "#" and the sequence where there is one
    std::optional<int> UserNameSequence;
    Text TenvoId;
    std::optional<int> OwnerUserId;
    SharedModel::UserType UserType = SharedModel::UserType::Unverified;
    int Status = 0;  // bits of UserStatus
    int Flags = 0;   // bits of UserFlags
    Text ProfileImageUrl = "";
    SharedModel::GenderType GenderType = SharedModel::GenderType::Unknown;
    SharedModel::RaceType RaceType = SharedModel::RaceType::Unknown;
    Text LanguageKey = "";
    int Alignment = 0;
    int ChatAppearance = 0;
    Text Notes = "";
    std::optional<int> CurrentShipDesignId;
    int CaptainCharacterDesignId = 0;

    // linked platform accounts
    Text GameCenterId, GameCenterName = "";
    int GameCenterFriendCount = 0;
    Text FacebookId = "", FacebookUsername = "", FacebookToken = "";
    DateTime FacebookTokenExpiryDate = Core::Clock::RecordTime();
    int FacebookFriendCount = 0;
    Text TwitterId = "", TwitterUsername = "", TwitterToken = "";
    Text GooglePlayName = "", GooglePlayIdToken = "", GooglePlayAuthCode = "";
    Text SteamId, OwnerSteamId;
    bool VacBanned = false;
    bool PublisherBanned = false;
    DateTime SteamRecurringDate = Core::Clock::RecordTime();

    // sign-in, security and contact
    Text Email;
    ORVEmailVerificationStatus EmailVerificationStatus = ORVEmailVerificationStatus::None;
    Text Password = "";
    SharedModel::AuthenticationType AuthenticationType = SharedModel::AuthenticationType::Basic;
    Text TOTPKey = "";
    Text PhoneNumber = "";
    Text LastIP = "";
    Text LastDeviceKey = "";
    int LoginAttempts = 0;
    DateTime BlockAuthAttemptsUntilDate = Core::Clock::RecordTime();
    int SuccessfulCaptchaCount = 0;
    int FailedCaptchaCount = 0;
    DateTime LastCaptchaDate = Core::Clock::RecordTime();
    DateTime ChatBanUntilDate = Core::Clock::RecordTime();

    // notifications
    bool IsPushNotificationEnabled = false;
    bool IsFacebookNotificationEnabled = true;
    bool IsTwitterNotificationEnabled = true;
    bool IsEmailNotificationEnabled = true;
    int BadgeCount = 0;
    Text ImmunityNotificationKey = "";

    // activity and connection
    DateTime CreationDate = Core::Clock::RecordTime();
    DateTime LastLoginDate = Core::Clock::RecordTime();
    DateTime LastAlertDate = Core::Clock::RecordTime();
    DateTime LastHeartBeatDate = Core::Clock::RecordTime();
    DateTime UpdateDate = Core::Clock::RecordTime();
    DateTime CooldownExpiry = Core::Clock::RecordTime();
    int DailyHeartbeatSeconds = 0;
    int TotalPlayMinutes = 0;
    int LoadingPercentage = 0;
    int Ping = 0;
    int Pong = 0;
    DateTime LastPingDate = Core::Clock::RecordTime();
    int PingParameter = 0;
    int TotalUnsyncBattles = 0;

    // progress; lists of ids are joined by ","
    int PlayerLevel = 1;
    int PlayerExperience = 0;
    Text CompletedMissionDesigns = "";
    Text CompletedMissionEventIds = "";
    Text DailyMissionsAttempted = "";
    int TutorialStatus = 0;  // bits of SharedModel::TutorialStatus
    int TipStatus = 0;
    Text UnlockedShipDesignIds = "";
    Text UnlockedCharacterDesignIds = "";
    Text UnlockedShipSkinIds;
    Text UnlockedRoomSkinIds;
    Text ExploredStarSystemIds = "";
    int SituationOccurrencesToday = 0;
    Text SituationOccurrences;
    int TaskRerollCount = 0;
    int OwnedConstructionDrone = 0;
    std::optional<int> ChallengeDesignId;
    std::optional<int> LastChallengeDesignId;
    int ChallengeWins = 0;
    int ChallengeLosses = 0;
    int DailyChallengeWinStreak = 0;

    // VIP, purchases, rewards and boosts
    std::optional<int> VipDesignId;
    DateTime VipExpiryDate = Core::Clock::RecordTime();
    DateTime LastVipClaimDate = Core::Clock::RecordTime();
    int PurchaseRewardPoints = 0;
    int UsedRewardPoints = 0;
    std::optional<DateTime> LastPurchaseDate;
    DateTime LastCatalogPurchaseDate = Core::Clock::RecordTime();
    Text ActivatedPromotions = "";  // promotion ids, each alone or as "idxcount"
    Text OriginalTransactionKey;
    int SpendingBalance = 0;
    DateTime LastCollectedKorrinDate = Core::Clock::RecordTime();
    int FreeKorrinReceivedToday = 0;
    DateTime LastRewardActionDate = Core::Clock::RecordTime();
    int DailyRewardStatus = 0;  // bits of SharedModel::DailyRewardStatus
    int HeroBonusChance = 0;
    int ScratchyBonusChance = 0;
    int DrawsUsedToday = 0;
    int PassPoints = 0;
    DateTime BoostEndDate = Core::Clock::RecordTime();
    DateTime LastBoostDate = Core::Clock::RecordTime();
    int BoostAmount = 0;

    // fleet
    std::optional<int> AllianceId;
    SharedModel::AllianceMembership AllianceMembership = SharedModel::AllianceMembership::None;
    DateTime AllianceJoinDate = Core::Clock::RecordTime();
    int CrewDonated = 0;
    int CrewReceived = 0;
    int AllianceSupplyDonation = 0;  // to the present fleet
    int TotalSupplyDonation = 0;
    int AllianceScore = 0;
    int AllianceScoreAtStartOfDay = 0;
    std::optional<int> AllianceQualifyDivisionDesignId;
    Text RecentFleets = "";

    // battles against players, leagues and tournaments
    int Trophy = 1000;
    int HighestTrophy = 0;
    int FairTrophy = 1000;
    int PVPAttackWins = 0, PVPAttackLosses = 0, PVPAttackDraws = 0;
    int PVPDefenceWins = 0, PVPDefenceLosses = 0, PVPDefenceDraws = 0;
    int DailyPVPAttacks = 0;
    int WinStreak = 0;
    bool WinStreakPrizeSent = false;
    std::optional<SharedModel::LeagueType> LeagueType;
    int TournamentRewardPoints = 0;
    int TournamentBonusScore = 0;
    DateTime TournamentResetDate = Core::Clock::RecordTime();
    int ChampionshipScore = 0;

    // what a response carries with the player, and what the client attaches
    std::shared_ptr<SharedModel::Ship> Ship;
    std::shared_ptr<Character> CaptainCharacter;
    std::shared_ptr<SharedModel::Alliance> Alliance;
};

}  // namespace SharedModel
