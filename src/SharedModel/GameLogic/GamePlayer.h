#pragma once
#include "SharedModel/GameLogic/Command.h"

namespace SharedModel {

struct BattleShip;
struct Character;
struct CharacterLayout;
struct GameStateBase;
struct Item;
struct ORVUser;
struct Room;
struct Ship;
class BattleShipRoomComboHelper;

ENUM(ShipGroupType, Unknown = 0, Attacking = 1, Defending = 2)

// What one side brings into a battle: a ship, or the crew of a ground battle.
struct BattleShipDetail {
    std::shared_ptr<SharedModel::Ship> Ship;
    std::shared_ptr<SharedModel::BattleShip> BattleShip;
    std::shared_ptr<ORVUser> User;
    std::shared_ptr<std::vector<std::vector<std::shared_ptr<Character>>>> GroundBattleCharacters;  // in waves
    std::shared_ptr<OrderedMap<int, std::shared_ptr<CharacterLayout>>> GroundBattleCharacterLayouts;
    List<Item> AllItems;
    RECORD
};

// One side of a battle, of ships or of crews.
struct GamePlayerBase {
    ShipGroupType GroupType = ShipGroupType::Unknown;
    FrameCommands EscapeManualCommands;
    FrameCommands UseItemManualCommands;
    bool AnyManualCommand = false;
    std::shared_ptr<SharedModel::BattleShipDetail> BattleShipDetail;
    const GameStateBase* State = nullptr;  // the battle that the side stands in

    DateTime Now() const;  // the battle's time
};

// One side of a ship battle.
struct GamePlayer : GamePlayerBase {
    int EscapeAtFrame = 0;         // 0 when no escape is under way
    int NextGenerateObjectId = 0;  // for androids and bombs made during the battle
    bool NeedRebalanceOxygen = false;
    bool IsRoomPowerAIActive = false;
    std::shared_ptr<BattleShipRoomComboHelper> RoomComboHelper;

    SharedModel::Ship* Ship() const { return BattleShipDetail ? BattleShipDetail->Ship.get() : nullptr; }
    ORVUser* User() const { return BattleShipDetail ? BattleShipDetail->User.get() : nullptr; }
    bool IsProcessingEscape() const { return EscapeAtFrame > 0; }
};

}  // namespace SharedModel
