#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// The crew as it enters a battle, and the bonuses of rooms.
namespace SharedModel {

struct Character;
struct CollectionDesign;
struct Room;
enum class BonusType : int;

// Its AI commands from its layout, by their index.
void TakeAICommands(Character& character);

struct GamePlayerInitializeCharacterAction : AtomActionBase {
    GamePlayerInitializeCharacterAction(GameState& state, Character& character, GamePlayer& player, Room& room)
        : AtomActionBase(state), _character(character), _player(player), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Character& _character;
    GamePlayer& _player;
    Room& _room;
};

struct GamePlayerAddRoomCharacterXPositionAction : AtomActionBase {
    GamePlayerAddRoomCharacterXPositionAction(GameState& state, GamePlayer& player)
        : AtomActionBase(state), _player(player) {}
    void Execute() override;

private:
    GamePlayer& _player;
};

struct InitialiseCollectionDesignsForCharactersAction : AtomActionBase {
    using AtomActionBase::AtomActionBase;
    void Execute() override;
};

struct GamePlayerProcessCharacterCollectionAction : AtomActionBase {
    GamePlayerProcessCharacterCollectionAction(GameState& state, GamePlayer& player, const CollectionDesign& design)
        : AtomActionBase(state), _player(player), _design(design) {}
    void Execute() override;

private:
    GamePlayer& _player;
    const CollectionDesign& _design;
};

struct RoomComboBonusChangedAction : AtomActionBase {
    RoomComboBonusChangedAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    OrderedMap<BonusType, double> _shares;
};

struct RoomCharacterBonusChangedAction : AtomActionBase {
    RoomCharacterBonusChangedAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    OrderedMap<BonusType, double> _shares;
};

}  // namespace SharedModel
