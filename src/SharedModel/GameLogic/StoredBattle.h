#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

class GameLogic;
struct Battle;
struct Ship;

// Everything that decides a battle of ships: its record with seed, sides and commands, and the ships. Fought twice, it
// takes the same course.
struct StoredBattle {
    std::shared_ptr<SharedModel::Battle> Battle;
    List<Ship> Ships;

    // With copies of its own. A battle without its ships throws.
    std::unique_ptr<GameLogic> Begin() const;
    RECORD
};

}  // namespace SharedModel
