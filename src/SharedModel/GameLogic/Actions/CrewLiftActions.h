#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Crew members that call a lift, ride in it and leave it.
namespace SharedModel {

struct Character;

struct CharacterCallsLiftAction : AtomActionBase {
    CharacterCallsLiftAction(GameState& state, Character& character, int column, int row)
        : AtomActionBase(state), _character(character), _column(column), _row(row) {}
    void Execute() override;

private:
    Character& _character;
    int _column;
    int _row;
};

struct CharacterWalkInLiftWhenLiftArrivalAction : AtomActionBase {
    CharacterWalkInLiftWhenLiftArrivalAction(GameState& state, Character& character, bool shouldAddX)
        : AtomActionBase(state), _character(character), _shouldAddX(shouldAddX) {}
    void Execute() override;

private:
    Character& _character;
    bool _shouldAddX;
};

struct CharacterLeavesLiftAction : AtomActionBase {
    CharacterLeavesLiftAction(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct RemoveCharacterFromLiftAction : AtomActionBase {
    RemoveCharacterFromLiftAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct ChangingCharacterWithLiftAction : AtomActionBase {
    ChangingCharacterWithLiftAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct UpdateCharacterInLiftAction : AtomActionBase {
    UpdateCharacterInLiftAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

}  // namespace SharedModel
