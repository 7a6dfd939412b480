#include "SharedModel/GameLogic/StoredBattle.h"

#include <algorithm>

#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GroundBattleLogic/GroundBattleLogic.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(StoredBattle)
    MEMBERS(Battle, Ships, BattleShipDetails)
END

bool StoredBattle::IsOnGround() const { return Battle && Battle->BattleType == BattleType::GroundBattle; }

std::unique_ptr<GameLogic> StoredBattle::Begin() const {
    if (!Battle || !Battle->BattleShips || !Ships) throw Core::FormatError("A stored battle needs Battle and Ships");
    const auto battle = Core::FromJson<SharedModel::Battle>(Battle->ToJson());
    return std::make_unique<GameLogic>(battle, BattleShipDetail::CreateShipBattleDetail(*battle->BattleShips, *Ships));
}

std::unique_ptr<GroundBattleLogic> StoredBattle::BeginOnGround() const {
    const auto isEnough = [](const auto& detail) { return detail && detail->IsDataEnough(BattleType::GroundBattle); };
    if (!Battle || !BattleShipDetails || !std::ranges::all_of(*BattleShipDetails, isEnough))
        throw Core::FormatError("A stored battle on the ground needs Battle and BattleShipDetails with their crews");
    const auto copy = Core::FromJson<StoredBattle>(ToJson());
    return std::make_unique<GroundBattleLogic>(copy->Battle, *copy->BattleShipDetails);
}

}  // namespace SharedModel
