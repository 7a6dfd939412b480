#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct MissionDesign;

ENUM(TaskCategory, None = 0, Standard = 1, Global = 2, BattlePassDaily = 3, BattlePassSeason = 4,
     BattlePassDailyTemplate = 5, BattlePassSeasonTemplate = 6, TaskContainer = 7, Tutorial = 8, Daily = 9,
     Mission = 10, MiningResource = 11)
// What tasks, achievements and challenges count.
ENUM(ObjectiveType, None = 0, Scan = 1, Train = 2, LevelUpCrew = 3, UpgradeRoomCount = 4, WinPVPBattles = 5,
     RecruitCrew = 6, TravelLength = 7, WinGroundBattles = 8, CollectFloatingKorrin = 9, CompleteMission = 10,
     WinChallengeEvent = 11, BlendCrew = 12, EjectItems = 13, PurchaseKorrin = 14, DonateCrew = 15,
     PrestigeCharacter = 16, CompleteDailyMission = 17, DestroyShipOfRace = 18, Doves = 19, SuccessfulSales = 21,
     DeployMiningDroneCount = 23, CraftItemCount = 24, SellItemCount = 25, RecycleItemCount = 26, UseItemCount = 27,
     ExploreSystemCount = 28, TravelSystemCount = 29, CollectGeneratedMineralCount = 30, CollectGeneratedGasCount = 31,
     DonateKorrinCount = 32, RevengeBattleCount = 33, UiOperation = 34, PurchaseRoomByRootDesignId = 35,
     PutRoomOnShip = 36, AssignCrewToRoom = 39, UpgradeShip = 40, BuyMarketSales = 42,
     WinAttackBattleWithoutManualCommand = 43, UpgradeRoomToLevel = 44, LeagueRank = 51, GlobalRank = 52,
     Collection = 53, Admiral = 54, CrewsOnShip = 55, Faction = 56, SupplyLoot = 57, DefensePVPBattles = 58,
     CreateOrJoinAllianceWithMemberCount = 59, BuyMissile = 60, DoResearch = 61, DodgeMissile = 62, SetupAI = 63,
     CreateOrJoinAlliance = 64, MaxShipPower = 66, CollectAchievementReward = 67, DroneDuration = 68)

// A task that the player advances by playing.
struct TaskDesign : DesignBaseModel<TaskDesign> {
    Text Name = "";
    Text Description = "";
    SharedModel::TaskCategory TaskCategory = SharedModel::TaskCategory::None;
    SharedModel::ObjectiveType ObjectiveType = SharedModel::ObjectiveType::None;
    Text ObjectiveArgument = "";  // the arguments that count, separated by commas; none for any
    int ObjectiveAmount = 0;
    Text RewardString;
    Text RewardDistributionString;
    DateTime AvailableFrom = Core::Clock::RecordTime();
    DateTime AvailableTo = Core::Clock::RecordTime();
    int Flags = 0;
    int GlobalProgress = 0;
    Text RequirementString;
    std::optional<int> SeasonDesignId;
    std::optional<int> PreviousTaskId;
    Text VisibleString;
    Text ProgressableString;
    bool RequireTouch = false;
    std::optional<int> ParentTaskId;
    std::optional<int> GuideMissionDesignId;
    std::optional<int> PreMissionDesignId;

    // Whether something that happened counts for the task.
    bool CanProgress(SharedModel::ObjectiveType objectiveType, std::string_view argument) const;
    // When a task of that time ends, and begins anew: with its day or month. None is done once.
    std::optional<DateTime> EndOfRound(DateTime at) const;
    const MissionDesign* GuideMissionDesign() const;
    const MissionDesign* PreMissionDesign() const;
    RECORD
};

}  // namespace SharedModel
