#include "SharedModel/Models/BattleShip.h"

namespace SharedModel {

DESCRIBE(BattleShip, BaseModel)
    MEMBERS(BattleId, ShipId, UserId, UserName, GroupIndex, AllianceId, WinRewards, LoseRewards, AllianceName, Commands,
            GroundBattleCharacterIds, AllianceSpriteId, IsRewardDoubled)
END

}  // namespace SharedModel
