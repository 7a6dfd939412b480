#include "SharedModel/GameLogic/GamePlayer.h"

#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

DESCRIBE(BattleShipDetail)
    MEMBERS(Ship, BattleShip, User, GroundBattleCharacters)
    MEMBER(GroundBattleCharacterLayouts, Key("gbCharacterLayouts"))
    MEMBERS(AllItems)
END

DateTime GamePlayerBase::Now() const { return State ? State->Now() : Core::Clock::UtcNow(); }

}  // namespace SharedModel
