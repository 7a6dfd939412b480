#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

class GameLogic;
class GroundBattleLogic;
struct Battle;
struct BattleShipDetail;
struct Ship;

// Everything that decides a battle: its record with seed, sides and commands, the ships, or on the ground what each
// side brings, and the designs of it all. Fought twice, it takes the same course.
struct StoredBattle {
    std::shared_ptr<SharedModel::Battle> Battle;
    List<Ship> Ships;
    List<BattleShipDetail> BattleShipDetails = {};
    Text Designs = "";  // the folder of its designs, seen from its file; the game's own world where it names none

    // Reads a file and installs its designs.
    static std::shared_ptr<StoredBattle> Load(const std::string& file);
    static std::shared_ptr<StoredBattle> Read(std::string_view text);

    bool IsOnGround() const;
    // With copies of their own. A battle that lacks a side, or what a side needs, throws.
    std::unique_ptr<GameLogic> Begin() const;
    std::unique_ptr<GroundBattleLogic> BeginOnGround() const;
    RECORD
};

}  // namespace SharedModel
