#pragma once
#include <set>

#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct Background;
struct BattleShip;
struct Room;
enum class LeagueType : int;
enum class ModuleType : int;

ENUM(OutcomeType, Playing = 0, AttackerWon = 1, DefenderWon = 2, AttackerRetreated = 3, Draw = 4, Waiting = 5,
     Processing = 6, WaitingForResultToFinalse = 7, Reviewing = 8, DefenderRetreated = 9, Error = 999)
ENUM(BattleType, Unknown = 0, PVP = 1, PVPRevenge = 2, Mission = 4, Alliance = 5, Friendly = 6, Raid = 7, OnlinePVP = 8,
     GroundBattle = 9, PVPLocked = 31)

// One battle as the server hands it out and as the simulations read and update it.
struct Battle : BaseModel {
    int RandomSeed = 0;
    DateTime BattleDate = Core::Clock::RecordTime();
    DateTime BattleEndDate = Core::Clock::RecordTime();
    Text Commands = "";  // JSON: a ship's id to the list of its stored commands
    SharedModel::OutcomeType OutcomeType = SharedModel::OutcomeType::Playing;
    std::optional<int> UserMissionId;
    int BattleEndFrame = 0;
    std::optional<int> AllianceWarId;
    SharedModel::BattleType BattleType = SharedModel::BattleType::Unknown;
    std::optional<int> ChallengeDesignId;
    std::optional<int> StationShipDesignId;
    Text StationRoomDesignIds = "";
    Text BattleUserIds = "";
    Text ClientResultString = "";
    std::optional<int> BackgroundId;
    bool IsStarBattle = false;
    Text Situations;
    std::optional<SharedModel::LeagueType> LeagueType;
    SharedModel::OutcomeType DefendingClientOutcomeType = SharedModel::OutcomeType::Playing;
    int FrameLimit = 0;
    int RulesOfBattle = 0;  // by which it was fought to its end
    std::optional<int> LeagueSeasonId;
    std::optional<int> LeagueDesignId;
    List<BattleShip> BattleShips;

    // Filled by the simulations.
    int HazardIntervalFrame = 0;
    const SharedModel::Background* Background = nullptr;
    int FrameNumberBattleEnds = 0;  // 0 until the end is decided
    int CurrentMissileId = 0, CurrentCraftId = 0, CurrentStationMissileId = 0;

    inline static int DefaultMaxFrameLimit = 7200;  // three minutes

    bool IsFinalized() const;
    int EffectiveFrameLimit() const { return FrameLimit >= 1 ? FrameLimit : DefaultMaxFrameLimit; }
    // Made of StationRoomDesignIds on first use.
    const List<Room>& StationShipRooms();
    // The simulations report the end of a challenge battle here.
    void UpdateChallengeBattleResult(int endFrameNumber, SharedModel::OutcomeType serverOutcomeType);
    // Settles the outcome by what the defending side's client reported.
    void DetermineChallengeBattleResult();

    static const std::set<ModuleType> ModuleTypesCanRepair, ModuleTypesCanExplode, ModuleTypesWithHp,
        ModuleTypesCanDefuse;

    // time
    static constexpr int FramesPerSecond = 40, TrapModuleExploreDelay = 40, DelayWhenPhysicalDamageInFrame = 40,
                         DEFAULT_FREEZE_FRAME = 20;
    // places
    static constexpr double CenterOfTeleportRoom = 37.5, GridWidth = 25.0, HalfGridWidth = 12.5,
                            CharacterDistanceToDoorWhenClose = 0.5;
    // damage, fire and air; hit points are kept times TIMES
    static constexpr int CharacterRoomRepairPerAction = 100;
    static constexpr double FireValueToDamageRate = 0.1, FreezeReducePerSecond = 50.0, EMPReducePerSecond = 100.0,
                            BioReducePerSecond = 50.0;
    RECORD

    // ---- Named, but read by nobody ----
    static constexpr float ScreenWidth = 10240, ScreenHeight = 2048;
    static constexpr int ManualCommandDelayBufferInFrame = 80, ManualCommandBackwardBufferInSeconds = 2,
                         DefaultFrameCharactersAttack = 120, ImmunityMinutes = 20, ImmunityHours = 8,
                         SEARCH_OPPONENT_IMMUNITY = 2, ACCEPT_BATTLE_IMMUNITY = 5, CANNOT_CREATE_BATTLE_HEART_BEAT = 10;
    static constexpr double DoorOpenCheckDistance = 2.0;
    static constexpr int DIGITS = 3, CLOAKING_VALUE = -3, DefaultMissionCrewXp = 50,
                         CharacterConsumeOxygenPerSecond = 1;
    static constexpr double CloseToZero = 0.001, MISSILE_DEFAULT_LUCK = 0.0, TIMES = 100.0,
                            TAKE_CLIENTS_RESULT_THRESHOLD = 0.1, CharacterFightFireEngineeringModifier = 0.1,
                            FireOxygenConsumePerUnit = 0.01, InMainSceneLowOxygenCharacterDamagePerSecond = 1.0,
                            InBattleLowOxygenCharacterDamagePerSecond = 100.0, OxygenPerGrid = 15.0;
    // 0 to 3.
    int CalculateBattleStarRank() const;

private:
    List<Room> _stationShipRooms;
};

}  // namespace SharedModel
