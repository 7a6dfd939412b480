#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// The crew as it enters a battle, and the bonuses of rooms.
namespace SharedModel {

struct Character;
struct CollectionDesign;
struct Room;

// From its layout the AI commands that choose a target, by their index. Its powers come by the player's command alone.
void TakeAICommands(Character& character);

struct GamePlayerInitializeCharacterAction : CharacterStep {
    GamePlayerInitializeCharacterAction(GameState& state, Character& character, GamePlayer& player, Room& room)
        : CharacterStep(state, character), _player(player), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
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

struct GamePlayerProcessCharacterCollectionAction : PlayerStep {
    GamePlayerProcessCharacterCollectionAction(GameState& state, GamePlayer& player, const CollectionDesign& design)
        : PlayerStep(state, player), _design(design) {}
    void Execute() override;

private:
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
