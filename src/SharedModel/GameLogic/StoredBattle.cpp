#include "SharedModel/GameLogic/StoredBattle.h"

#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(StoredBattle)
    MEMBERS(Battle, Ships)
END

std::unique_ptr<GameLogic> StoredBattle::Begin() const {
    if (!Battle || !Battle->BattleShips || !Ships) throw Core::FormatError("A stored battle needs Battle and Ships");
    const auto battle = Core::FromJson<SharedModel::Battle>(Battle->ToJson());
    return std::make_unique<GameLogic>(battle, BattleShipDetail::CreateShipBattleDetail(*battle->BattleShips, *Ships));
}

}  // namespace SharedModel
