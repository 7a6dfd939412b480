#pragma once
#include "SharedModel/GameLogic/Command.h"
#include "SharedModel/Models/Room/BattleLists.h"

namespace SharedModel {

struct ActionType;
struct BattleShip;
struct Character;
struct CharacterLayout;
struct GameStateBase;
struct Item;
struct ORVUser;
struct Room;
struct Ship;
class BattleShipRoomComboHelper;
enum class BattleType : int;

ENUM(ShipGroupType, Unknown = 0, Attacking = 1, Defending = 2)

// What one side brings into a battle: a ship, or the crew of a ground battle.
struct BattleShipDetail {
    std::shared_ptr<SharedModel::Ship> Ship;
    std::shared_ptr<SharedModel::BattleShip> BattleShip;
    std::shared_ptr<ORVUser> User;
    std::shared_ptr<std::vector<std::vector<std::shared_ptr<Character>>>> GroundBattleCharacters;  // in waves
    std::shared_ptr<OrderedMap<int, std::shared_ptr<CharacterLayout>>> GroundBattleCharacterLayouts;
    List<Item> AllItems;

    // With battle copies of the ships, and the AI commands that count in this battle. A battle ship without its ship
    // throws.
    static std::vector<std::shared_ptr<BattleShipDetail>> CreateShipBattleDetail(
        const std::vector<std::shared_ptr<SharedModel::BattleShip>>& battleShips,
        const std::vector<std::shared_ptr<SharedModel::Ship>>& ships);
    static std::shared_ptr<BattleShipDetail> CreateGroundBattleDetail(
        std::shared_ptr<SharedModel::BattleShip> battleShip, const SharedModel::Ship& ship,
        std::vector<std::vector<std::shared_ptr<Character>>> waves);
    bool IsDataEnough(BattleType battleType) const;
    RECORD

    // ---- Named, but read by nobody ----
    // Whether the command names something that exists on this side.
    bool IsValidCommand(const Command& command) const;
};

// One side of a battle, of ships or of crews.
struct GamePlayerBase {
    virtual ~GamePlayerBase() = default;

    ShipGroupType GroupType = ShipGroupType::Unknown;
    FrameCommands EscapeManualCommands;
    FrameCommands UseItemManualCommands;
    std::shared_ptr<SharedModel::BattleShipDetail> BattleShipDetail;
    const GameStateBase* State = nullptr;  // the battle that the side stands in

    DateTime Now() const;  // the battle's time
    Text UserName() const;
    virtual Room* TryGetRoom(int roomId) const = 0;
    virtual Character* TryGetCharacter(int characterId) const = 0;
    // Takes what the player orders now, and gives back what the server is to be told and the record to keep: an order
    // holds from the next frame on at the earliest, and a move on the ground waits for its crew member's turn.
    Command AddCommand(Command command);
    // Puts an order, live or from the record of a battle, where its frame will find it. What the side does not have is
    // left out.
    void File(const Command& command);
};

// One side of a ship battle.
struct GamePlayer : GamePlayerBase {
    GamePlayer() = default;
    // Keeps the rooms of the active layout, in its order, and tells rooms and crew their places.
    GamePlayer(std::shared_ptr<SharedModel::BattleShipDetail> detail, ShipGroupType group);

    int EscapeAtFrame = 0;         // 0 when no escape is under way
    int NextGenerateObjectId = 0;  // for androids and bombs made during the battle
    bool NeedRebalanceOxygen = false;
    bool IsRoomPowerAIActive = false;
    std::shared_ptr<BattleShipRoomComboHelper> RoomComboHelper;

    SharedModel::Ship* Ship() const { return BattleShipDetail ? BattleShipDetail->Ship.get() : nullptr; }
    ORVUser* User() const { return BattleShipDetail ? BattleShipDetail->User.get() : nullptr; }
    // What the reactors have left, kept until the power of a room changes.
    int PowerLeft() const;
    void PowerChanged() { _powerLeft.reset(); }
    // The rooms where an action finds a place for one more boarder. To find them costs as much as the rest of a frame,
    // so they are kept until a room falls or stands again, or until boarders choose other rooms.
    const RoomList& RoomsForBoarders(const ActionType& action) const;
    // Whether crew of the other side is in one of the rooms.
    bool IsBoarded() const;
    void BoardingChanged() { _roomsForBoarders.clear(), _isBoarded.reset(); }
    // The crew as it stands now, for those who go through it while some may die. Good until the next call.
    const std::vector<Character*>& CrewNow();
    bool IsProcessingEscape() const { return EscapeAtFrame > 0; }
    // Also remembers the place, about which the ship then sways.
    void SetCenterPoint(double x, double y);

    Room* TryGetRoom(int roomId) const override;
    Character* TryGetCharacter(int characterId) const override;
    Item* TryGetItem(int itemId) const;
    std::string ToString() const;

private:
    std::vector<Character*> _crewNow;
    mutable std::optional<int> _powerLeft;
    mutable std::optional<bool> _isBoarded;
    mutable OrderedMap<const ActionType*, RoomList> _roomsForBoarders;
};

}  // namespace SharedModel
