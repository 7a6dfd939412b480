#include "SharedModel/Models/Battle.h"

#include "SharedModel/Helpers/IdList.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/User/UserTypes.h"

namespace SharedModel {

DESCRIBE(Battle, BaseModel)
    MEMBERS(RandomSeed, BattleDate, BattleEndDate, Commands, OutcomeType, UserMissionId, BattleEndFrame, AllianceWarId,
            BattleType, ChallengeDesignId, StationShipDesignId, StationRoomDesignIds, BattleUserIds)
    MEMBER(ClientResultString, NoJson)
    MEMBERS(BackgroundId, IsStarBattle, Situations, LeagueType, DefendingClientOutcomeType, FrameLimit, RulesOfBattle,
            LeagueSeasonId, LeagueDesignId)
    MEMBER(BattleShips, NoCopy)
    // Unlisted: HazardIntervalFrame, Background, FrameNumberBattleEnds, CurrentMissileId, CurrentCraftId,
    // CurrentStationMissileId, _stationShipRooms
END

const std::set<ModuleType> Battle::ModuleTypesCanRepair{ModuleType::Trap, ModuleType::Sandbag, ModuleType::Turret};
const std::set<ModuleType> Battle::ModuleTypesCanExplode{ModuleType::Trap};
const std::set<ModuleType> Battle::ModuleTypesWithHp{ModuleType::Sandbag, ModuleType::Turret};
const std::set<ModuleType> Battle::ModuleTypesCanDefuse{ModuleType::Bomb};

bool Battle::IsFinalized() const {
    using enum SharedModel::OutcomeType;
    switch (OutcomeType) {
        case AttackerWon:
        case DefenderWon:
        case AttackerRetreated:
        case Draw:
        case DefenderRetreated:
        case Error: return true;
        default: return false;
    }
}

const List<Room>& Battle::StationShipRooms() {
    if (_stationShipRooms) return _stationShipRooms;
    _stationShipRooms = MakeList<Room>();
    for (int id : ParseIds(StationRoomDesignIds)) {
        const RoomDesign* design = RoomDesign::FindById(id);
        if (!design) continue;
        auto room = std::make_shared<Room>();
        room->RoomDesignId = id;
        room->ShipId = 1;
        room->RandomSeed = 2;
        room->MissileDesignId = design->MissileDesignId;
        room->RoomLayout = std::make_shared<RoomLayout>();
        _stationShipRooms->push_back(std::move(room));
    }
    return _stationShipRooms;
}

void Battle::UpdateChallengeBattleResult(int endFrameNumber, SharedModel::OutcomeType serverOutcomeType) {
    FrameNumberBattleEnds = endFrameNumber;
    OutcomeType = serverOutcomeType;
    DetermineChallengeBattleResult();
    if (Core::Clock::UtcNow() > BattleDate.AddMinutes(3)) OutcomeType = serverOutcomeType;
}

void Battle::DetermineChallengeBattleResult() {
    using enum SharedModel::OutcomeType;
    const auto isReported = [](SharedModel::OutcomeType outcome) {
        return outcome != Playing && outcome != Waiting && outcome != Processing;
    };
    if (isReported(OutcomeType) || !isReported(DefendingClientOutcomeType)) return;
    // A client is believed at once only where it speaks against its own side.
    OutcomeType = DefendingClientOutcomeType == AttackerWon ? AttackerWon : WaitingForResultToFinalse;
}

// ---- Named, but read by nobody ----

int Battle::CalculateBattleStarRank() const {
    const int left = EffectiveFrameLimit() - BattleEndFrame;
    return left < 2440 ? 3 : left < 4840 ? 2 : left < 6040 ? 1 : 0;
}

}  // namespace SharedModel
