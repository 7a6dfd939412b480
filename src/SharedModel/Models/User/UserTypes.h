#pragma once
#include "Core/Enum.h"

// The kinds, ranks and flags of players.
namespace SharedModel {

ENUM(UserType, Unverified = 0, Verified = 1, Administrator = 2, Banned = 3, Backer = 4, Mission = 5, UserTypePaying = 6,
     UserTypeJailBroken = 7, UserTypeAlliance = 8, UserTypeModerator = 9, UserTypeTemplate = 10,
     UserTypeCommunityManager = 11, SyncUser = 12, UserTypeDesigner = 13, UserTypeLiveOps = 14, UserTypeTest = 15)
// Of players and crew. What they look like, that is: the races of ships are the Race designs.
ENUM(GenderType, Unknown = 0, Male = 1, Female = 2)
// What a person looks like; the races of ships are the Race designs.
ENUM(RaceType, Unknown = 0, Asian = 1, White = 2, Black = 3, Animal = 4, Alien = 5, Robot = 6)
// A rank in a fleet. Stored as its number, and higher ones may do more: a new one comes at the end.
ENUM(AllianceMembership, None = 0, Candidate = 1, Ensign = 2, Lieutenant = 3, Major = 4, Commander = 5, ViceAdmiral = 6,
     FleetAdmiral = 7, Starbase = 100)
ENUM(AuthenticationType, None = 0, Basic = 1, JWT = 2, SMS = 3)
ENUM(ORVEmailVerificationStatus, None = 0, IsEmailInvalid = 1, IsEmailValid = 2, IsEmailVerified = 3,
     ValidationServiceError = 4)
ENUM(LeagueType, Individual = 1, Fleet = 2)
ENUM(MatchingStatus, Unknown = 0, Excluded = 1, Inactive = 2, Active = 3)

// The bits of ORVUser::TutorialStatus, Flags, DailyRewardStatus and Status.
ENUM(TutorialStatus, None = 0, SetUsername = 1, SetGender = 2, SetCharacterLooks = 4, ChooseShip = 8,
     FirstPvPFinished = 16)
ENUM(DailyRewardStatus, Box = 1, CommonCrew = 2, HeroCrew = 4, Cargo1 = 8, Cargo2 = 16, Cargo3 = 32, Cargo4 = 64,
     StarbaseCash = 128, StarbaseRaid = 256)
ENUM(UserStatus, LikedFacebook = 1, FollowedTwitter = 2, ChangedUsername = 4, ManuallyBannedFromChat = 8,
     MutePublicChat = 16, MuteDonation = 32, DisableAds = 64, ActivateFirstScratchy = 128,
     DrawFirstCharacterWithKorrin = 256, DrawFirstCharacterInTutorial = 512, PurchasedTournamentBoxSmall = 1024,
     PurchasedTournamentBoxMedium = 2048, PurchasedTournamentBoxLarge = 4096, BTest = 8192,
     UnsubscribedFromMailingList = 16384, BannedFromMarket = 32768, PEvent = 65536, PEventSentToAppServices = 131072,
     DisableGalaxyMap = 262144, SubscriptionInGracePeriod = 524288, SubscriptionAccountOnHold = 1048576,
     SubscribeToAppServices = 2097152, AllowPublicTokenGeneration = 4194304)

// ---- Named, but read by nobody ----
ENUM(UserFlags, None = 0, AllowForceBTest = 1)

}  // namespace SharedModel
