#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

class GameLogic;
class GroundBattleLogic;
struct Battle;
struct BattleShipDetail;
struct Ship;

// Everything that decides a battle: its record with seed, sides and commands, and the ships, or on the ground what each
// side brings. Fought twice, it takes the same course.
struct StoredBattle {
    std::shared_ptr<SharedModel::Battle> Battle;
    List<Ship> Ships;
    List<BattleShipDetail> BattleShipDetails = {};

    bool IsOnGround() const;
    // With copies of their own. A battle without its sides throws.
    std::unique_ptr<GameLogic> Begin() const;
    std::unique_ptr<GroundBattleLogic> BeginOnGround() const;
    RECORD
};

}  // namespace SharedModel
