#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// The crew as it enters a battle, and the bonuses of rooms.
namespace SharedModel {

struct Character;
struct CollectionDesign;
struct Room;

// From its layout the AI commands that choose a target, by their index. Its powers come by the player's command alone.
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

struct GamePlayerAddRoomCharacterXPositionAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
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

struct RoomComboBonusChangedAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct RoomCharacterBonusChangedAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

}  // namespace SharedModel
