#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Crew members that call a lift, ride in it and leave it.
namespace SharedModel {

struct Character;
struct Lift;

struct CharacterCallsLiftAction : CharacterStep {
    CharacterCallsLiftAction(GameState& state, Character& character, int column, int row)
        : CharacterStep(state, character), _column(column), _row(row) {}
    void Execute() override;

private:
    int _column;
    int _row;
};

struct CharacterWalkInLiftWhenLiftArrivalAction : CharacterStep {
    CharacterWalkInLiftWhenLiftArrivalAction(GameState& state, Character& character, bool shouldAddX)
        : CharacterStep(state, character), _shouldAddX(shouldAddX) {}
    void Execute() override;

private:
    bool _shouldAddX;
};

struct CharacterLeavesLiftAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct RemoveCharacterFromLiftAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

// Looks at its lift again after its path has changed.
struct ChangingCharacterWithLiftAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;

protected:
    void Replan();
    void KeepPlace(Lift& lift);
    void CallFrom(int column, int row);
};

// The same because somebody else gave up a place.
struct UpdateCharacterInLiftAction : ChangingCharacterWithLiftAction {
    using ChangingCharacterWithLiftAction::ChangingCharacterWithLiftAction;
    void Execute() override;
};

}  // namespace SharedModel
