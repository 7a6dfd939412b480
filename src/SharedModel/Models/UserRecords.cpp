#include "SharedModel/Models/UserRecords.h"

#include "SharedModel/Models/User/UserTypes.h"

namespace SharedModel {

// ---- Named, but read by nobody ----

DESCRIBE(Blacklist, BaseModel)
    MEMBER(Identifier, Secret)
    MEMBERS(IdentifierType, Restrictions, StartDate, EndDate)
END

DESCRIBE(AbuseMessage, BaseModel)
    MEMBERS(ReporterUserId, MessageOwnerId, MessageId, ReportDate)
END

DESCRIBE(UserJournal, BaseModel)
    MEMBERS(Date, UserId, Trophy, AllianceId, AllianceScore, AllianceMembership, AllianceJoinDate, ChampionshipScore)
END

DESCRIBE(UserLog, BaseModel)
    MEMBERS(UserId, PseudoUserId, Platform, AppVersion, Country, DeviceBrand, DeviceMarketingName, OSVersion, EventName,
            Message, EventDate)
END

DESCRIBE(UserAnalysis, BaseModel)
    MEMBER(HashedUserId, NoJson)
    MEMBERS(CohortAge, Platform, Country, FacebookLogin, IsSubscribed, FirstDayDuration, LevelReached, Battles,
            Messages, CharacterDrawsUsedToday, Trophy, DailyOnlineTime, FreeKorrinReceivedToday, KorrinSpent,
            SpeedUpUsed, MissionsCompleted, CurrencyPurchased, IsPayer, ConversionRevenue, LastActiveDay, ActiveDays,
            LastOrderDay, OrderDays, AverageDailyRevenue, CreationDate, UserId, D30, LoginSessions, LimitAdTracking)
    MEMBER(OSVersion, NoJson)
    MEMBER(Locale, NoJson)
    MEMBER(DeviceName, NoJson)
    MEMBER(Build, NoJson)
END

}  // namespace SharedModel
