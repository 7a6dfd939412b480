#include "SharedModel/Models/Alliance.h"

namespace SharedModel {

DESCRIBE(Alliance, BaseModel)
    MEMBERS(AllianceName, MinTrophyRequired, RequiresApproval, ChannelId, Trophy, AllianceCountryCode,
            AllianceDescription, EnableWars, Credits, Score, DivisionDesignId, ChampionshipScore, QualifyMemberCount,
            AllianceSpriteId, MaxMemberCount)
END

// ---- Named, but read by nobody ----

DESCRIBE(AllianceJournal, BaseModel)
    MEMBERS(AllianceId, Date, AllianceName, MinTrophyRequired, RequiresApproval, Trophy, EnableWars, Credits, Score,
            DivisionDesignId, ChampionshipScore, QualifyMemberCount)
END

DESCRIBE(AllianceWar, BaseModel)
    MEMBERS(AllianceWarDate, AllianceWarStatus, WinMineralReward, WinGasReward, WinDarkMatterReward, LoseMineralReward,
            LoseGasReward, LoseDarkMatterReward, PointsReward, AttackingAllianceId, DefendingAllianceId, RandomSeed,
            AttackingAllianceReward, DefendingAllianceReward)
END

DESCRIBE(AllianceWarMember, BaseModel)
    MEMBERS(AllianceWarId, Trophy, Status, AllianceId, ShipHp, ShipId, ShipXml, Contribution)
END

}  // namespace SharedModel
