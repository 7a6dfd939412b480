#pragma once
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct Character;
struct Ship;
enum class ShipGroupType : int;

// One ship's entry in a battle: who takes part, on which side, and for what.
struct BattleShip : BaseModel {
    BattleShip() = default;
    BattleShip(const Ship& ship, ShipGroupType group);
    // With the crew of a ground battle, wave by wave.
    BattleShip(const Ship& ship, const std::vector<std::vector<std::shared_ptr<Character>>>& waves,
               ShipGroupType group);

    int BattleId = 0;
    int ShipId = 0;
    std::optional<int> UserId;
    Text UserName;
    int GroupIndex = 0;  // the side, a ShipGroupType
    std::optional<int> AllianceId;
    Text WinRewards, LoseRewards;
    Text AllianceName;
    Text Commands;
    Text GroundBattleCharacterIds;
    std::optional<int> AllianceSpriteId;
    bool IsRewardDoubled = false;

    std::optional<ParseObject> WinParseObject, LoseParseObject;
    RECORD
};

}  // namespace SharedModel
