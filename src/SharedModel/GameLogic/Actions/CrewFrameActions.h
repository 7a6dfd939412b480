#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Character/CharacterBattle.h"

// What each crew member does in a frame.
namespace SharedModel {

struct Character;

struct RunPlayerCharacterActionsAction : AtomActionBase {
    RunPlayerCharacterActionsAction(GameState& state, GamePlayer& player) : AtomActionBase(state), _player(player) {}
    void Execute() override;

private:
    GamePlayer& _player;
    void RunCharacter(Character& character);
    void Walk(Character& character);
};

struct CharacterResetEveryFrameAction : AtomActionBase {
    CharacterResetEveryFrameAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct CharacterPassiveActionsAction : AtomActionBase {
    CharacterPassiveActionsAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct CharacterRunMovementStatusUpdateLogicAction : AtomActionBase {
    CharacterRunMovementStatusUpdateLogicAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct UpdateCharacterMovementStatusAction : AtomActionBase {
    UpdateCharacterMovementStatusAction(GameState& state, Character& character, CharacterMovementStatus status)
        : AtomActionBase(state), _character(character), _status(status) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Character& _character;
    CharacterMovementStatus _status;
    bool _changed = false;
};

}  // namespace SharedModel
