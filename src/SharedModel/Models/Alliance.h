#pragma once
#include "SharedModel/BaseModel.h"

// Fleets, which the players see under that name, their days and their wars.
namespace SharedModel {

ENUM(AllianceWarStatus, Playing = 0, AttackingAllianceWin = 1, DefendingAllianceWin = 2, Draw = 3)
ENUM(AllianceWarMemberStatus, Alive = 0, Destroyed = 1)

struct Alliance : BaseModel {
    Text AllianceName = "";
    int MinTrophyRequired = 0;
    bool RequiresApproval = false;
    std::optional<int> ChannelId;
    int Trophy = 0;
    Text AllianceCountryCode = "";
    Text AllianceDescription = "";
    bool EnableWars = false;
    int Credits = 0;
    int Score = 0;
    std::optional<int> DivisionDesignId;
    int ChampionshipScore = 0;
    int QualifyMemberCount = 0;
    int AllianceSpriteId = 0;
    int MaxMemberCount = 0;

    int RankMemberId() const { return Id; }
    bool IsValidForRank() const { return true; }
    double RankScore() const { return Score; }
    RECORD
};

// ---- Named, but read by nobody ----

// A fleet's values at one date.
struct AllianceJournal : BaseModel {
    std::optional<int> AllianceId;
    DateTime Date = Core::Clock::RecordTime();
    Text AllianceName = "";
    int MinTrophyRequired = 0;
    bool RequiresApproval = false;
    int Trophy = 0;
    bool EnableWars = false;
    int Credits = 0;
    int Score = 0;
    std::optional<int> DivisionDesignId;
    int ChampionshipScore = 0;
    int QualifyMemberCount = 0;
    RECORD
};

struct AllianceWar : BaseModel {
    DateTime AllianceWarDate = Core::Clock::RecordTime();
    SharedModel::AllianceWarStatus AllianceWarStatus = SharedModel::AllianceWarStatus::Playing;
    int WinMineralReward = 0, WinGasReward = 0, WinDarkMatterReward = 0;
    int LoseMineralReward = 0, LoseGasReward = 0, LoseDarkMatterReward = 0;
    int PointsReward = 0;
    std::optional<int> AttackingAllianceId, DefendingAllianceId;
    int RandomSeed = 0;
    int AttackingAllianceReward = 0, DefendingAllianceReward = 0;
    RECORD
};

// One ship's part in a war.
struct AllianceWarMember : BaseModel {
    int AllianceWarId = 0;
    int Trophy = 0;
    AllianceWarMemberStatus Status = AllianceWarMemberStatus::Alive;
    std::optional<int> AllianceId;
    int ShipHp = 0;
    int ShipId = 0;
    Text ShipXml = "";
    int Contribution = 0;
    RECORD
};

}  // namespace SharedModel
