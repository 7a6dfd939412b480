#pragma once
#include "SharedModel/GameLogic/BattleLayoutHelper.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/GameLogic/GameStateBase.h"
#include "SharedModel/Models/Point.h"

namespace SharedModel {

class BattleView;
struct Craft;
struct Door;
struct Lift;
struct Missile;
struct ShipDesign;
enum class RoomType : int;

// Counters of what happened to one ship in a battle.
struct InBattleEventRecord {
    int RoomEvadeMissileCount = 0;
};

// The whole state of a battle of ships. Only actions change it.
struct GameState : GameStateBase {
    using PlayerGroup = std::vector<std::shared_ptr<GamePlayer>>;

    GameState();
    // The sides bring copies of their own: the battle changes them.
    GameState(std::shared_ptr<SharedModel::Battle> battle, PlayerGroup attackers, PlayerGroup defenders, int gameSeed);
    ~GameState();

    bool IsEscape = false;
    std::string BattleResult;
    // In the order of their making. Those that are gone stay in memory, since rooms and crafts still point at them.
    std::vector<Missile*> Missiles;
    std::vector<Craft*> Crafts;
    std::vector<PlayerGroup> PlayersInGroup;  // the attackers by the id of their ships, then the defenders as given
    // Every side, in the order in which all steps of a frame go through them: an attacker, a defender, and so on.
    OrderedMap<int, std::shared_ptr<GamePlayer>> GamePlayers;
    PlayerGroup AttackingPlayers;  // as given
    PlayerGroup DefendingPlayers;  // by the id of their ships
    SharedModel::BattleLayoutHelper BattleLayoutHelper;
    OrderedMap<int, std::vector<Command>> UserCommands;  // the recorded ones by ship
    OrderedMap<int, Room*> AllRooms;
    BattleView* View = nullptr;  // null in a headless battle

    // What a hit leaves over for the next step of the same frame; never below 0.
    double RoomDamageLeft() const { return _roomDamageLeft > 0 ? _roomDamageLeft : 0; }
    void SetRoomDamageLeft(double damage) { _roomDamageLeft = damage; }

    Missile& NewMissile();
    Craft& NewCraft();
    Item& NewItem();  // a bomb, or a module in its place

    bool IsEnd() const;
    bool AttackingGroupAllDead() const { return AreAllDead(AttackingPlayers); }
    bool DefendingGroupAllDead() const { return AreAllDead(DefendingPlayers); }
    const PlayerGroup* Winners() const;  // null for a draw and before the end
    // Whether this side's jump has ended the battle. The other one may have been counting down as well.
    bool HasFled(const GamePlayer& side) const;
    bool ShouldAddXpToDeadCharacters() const;

    bool HasHazard() const;
    // Whether the hazard of the place can strike in this frame.
    bool IsHazardFrame() const;

    static bool AreAllDead(const PlayerGroup& players);
    static std::string GroupName(const PlayerGroup& players);  // the players' names

    Room* GetRoom(int roomId) const { return AllRooms.Get(roomId); }
    Room* GetTargetRoom(const Character& character) const;
    Ship* GetShipById(int shipId) const;
    Room* GetTeleportRoomOfShip(int shipId) const;
    // The first group without that ship, or null.
    const PlayerGroup* GetOpponentGroup(int shipId) const;
    GamePlayer* GetOpponentPlayerToAttack(const GamePlayer& player) const;
    GamePlayer* GetPlayerToAttackFromGroup(ShipGroupType group) const;
    static std::optional<Point> TargetPointPhase1OfPlayer(const GamePlayer& player);
    static Lift* GetLiftThatHasCharacter(const Character& character);
    static Lift* GetLiftBasedOnPickupTarget(const Character& character, int x, int y);
    static bool CheckCharacterVerticallyInCenterGrid(const Character& character);
    // The place of the crew member on its path, or -1.
    int DetermineCurrentAndNextGridRoom(Character& character);
    using GameStateBase::AreInTheSameSide;
    bool AreInTheSameSide(int room1Id, int room2Id) const;

    // Arms the traps of a room in which enemies stand, wherever it is about to be considered. Gives back the room.
    Room* ArmTraps(Room* room) const;
    static bool IsOpenForCharacterLeaving(const Room& currentRoom, const Room& nextRoom, const Character& character);
    // The others of its side who head for the room or stay there. Each takes one of its columns.
    static int CountComrades(const Character& character, const Room& room);
    static bool IsFullFor(const Character& character, const Room& room);
    static bool IsOfTypeAndHasHp(const Room& room, RoomType roomType);
    static RoomList ListSameRoomTypeHaveHp(const Ship& ship, RoomType roomType);

    int GetRandomInt(int maxNumber) { return GameRand.Next(maxNumber); }
    using GameStateBase::CalculateCharacterDamageTo;
    // What a crew member does to a room: always one draw.
    int CalculateCharacterDamageTo(const Character& attacker, const Room& targetRoom);

    // ---- Named, but read by nobody ----
    const PlayerGroup* Losers() const;
    // The share of the attackers in all piloting, for a ship that has at least a third of its power left.
    double SuccessEscapePercentage(const Ship& ship) const;
    bool CanShipSurrender(const Ship& ship);
    static int MaxShipColumn(const PlayerGroup& players);
    static int MaxShipRow(const PlayerGroup& players);
    static bool AnyHaveCloak(const PlayerGroup& players);

private:
    void Enter(const PlayerGroup& group, ShipGroupType type);

    double _roomDamageLeft = 0;
    std::vector<std::unique_ptr<Missile>> _allMissiles;
    std::vector<std::unique_ptr<Craft>> _allCrafts;
    std::vector<std::unique_ptr<Item>> _allItems;
};

}  // namespace SharedModel
