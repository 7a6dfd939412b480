#pragma once
#include "SharedModel/BaseModel.h"

// What a server that many people share keeps about them beside their game.
namespace SharedModel {

enum class AllianceMembership : int;

ENUM(IdentifierType, DeviceKey = 0, IPAddress = 1, UserId = 2, SteamId = 3)

// ---- Named, but read by nobody ----
// The bits of Blacklist::Restrictions.
ENUM(RestrictionType, DeviceKey = 1, IPAddress = 2, ClientBattle = 4, CollectKorrin = 8, IAP = 16)

// A restriction on a device, an address or a player.
struct Blacklist : BaseModel {
    Text Identifier = "";
    SharedModel::IdentifierType IdentifierType = SharedModel::IdentifierType::DeviceKey;
    int Restrictions = 0;
    DateTime StartDate = Core::Clock::RecordTime();
    DateTime EndDate = Core::Clock::RecordTime();
    RECORD
};

// A player's report of another's message.
struct AbuseMessage : BaseModel {
    int ReporterUserId = 0;
    int MessageOwnerId = 0;
    int MessageId = 0;
    DateTime ReportDate = Core::Clock::RecordTime();
    RECORD
};

// A player's standing on one day.
struct UserJournal : BaseModel {
    DateTime Date = Core::Clock::RecordTime();
    int UserId = 0;
    int Trophy = 0;
    std::optional<int> AllianceId;
    int AllianceScore = 0;
    SharedModel::AllianceMembership AllianceMembership{};
    DateTime AllianceJoinDate = Core::Clock::RecordTime();
    int ChampionshipScore = 0;
    RECORD
};

// One event that a client reported, with its device.
struct UserLog : BaseModel {
    std::optional<int> UserId;
    Text PseudoUserId;
    Text Platform, AppVersion, Country;
    Text DeviceBrand, DeviceMarketingName, OSVersion;
    Text EventName = "";
    Text Message;
    std::optional<DateTime> EventDate;
    RECORD
};

// Figures of one player's activity, spending and device.
struct UserAnalysis : BaseModel {
    Text HashedUserId = "";
    int CohortAge = 0;
    Text Platform = "";
    Text Country = "";
    bool FacebookLogin = false;
    bool IsSubscribed = false;
    int FirstDayDuration = 0, LevelReached = 0;
    int Battles = 0, Messages = 0, CharacterDrawsUsedToday = 0, Trophy = 0, DailyOnlineTime = 0;
    int FreeKorrinReceivedToday = 0, KorrinSpent = 0, SpeedUpUsed = 0, MissionsCompleted = 0, CurrencyPurchased = 0;
    bool IsPayer = false;
    int ConversionRevenue = 0;
    DateTime LastActiveDay = Core::Clock::RecordTime();
    int ActiveDays = 0;
    DateTime LastOrderDay = Core::Clock::RecordTime();
    int OrderDays = 0;
    int AverageDailyRevenue = 0;
    DateTime CreationDate = Core::Clock::RecordTime();
    int UserId = 0;
    int D30 = 0;
    int LoginSessions = 0;
    bool LimitAdTracking = false;
    Text OSVersion = "", Locale = "", DeviceName = "", Build = "";
    RECORD
};

}  // namespace SharedModel
