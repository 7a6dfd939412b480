#include "SharedModel/Models/Battle.h"

#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/User/UserTypes.h"

namespace SharedModel {

DESCRIBE(Battle, BaseModel)
    MEMBERS(RandomSeed, BattleDate, BattleEndDate, Commands, OutcomeType, UserMissionId, BattleEndFrame, AllianceWarId,
            BattleType, ChallengeDesignId, StationShipDesignId, StationRoomDesignIds, BattleUserIds)
    MEMBER(ClientResultString, NoJson)
    MEMBERS(BackgroundId, IsStarBattle, Situations, LeagueType, DefendingClientOutcomeType, FrameLimit, LeagueSeasonId,
            LeagueDesignId)
    MEMBER(BattleShips, NoCopy)
END

using enum ModuleType;
const std::set<ModuleType> Battle::ModuleTypesCanRepair{Trap, Sandbag, Turret};
const std::set<ModuleType> Battle::ModuleTypesCanExplode{Trap};
const std::set<ModuleType> Battle::ModuleTypesWithHp{Sandbag, Turret};
const std::set<ModuleType> Battle::ModuleTypesCanDefuse{Sandbag, Turret, Bomb};

}  // namespace SharedModel
