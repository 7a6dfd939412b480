#pragma once
#include "SharedModel/GroundBattleLogic/GroundBattleAction.h"

// Places on the stage. The crew stands in a row, 0 in front, and moves by changing places with a neighbour.
namespace SharedModel {

// Follows the command of this frame.
struct GBCharacterMoveCommandsAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;
};

struct GBCharacterSwapPositionAction : AtomGroundBattleActionBase {
    GBCharacterSwapPositionAction(GroundBattleState& state, Character& character1, Character& character2)
        : AtomGroundBattleActionBase(state), _character1(character1), _character2(character2) {}
    void Execute() override;

private:
    Character &_character1, &_character2;
};

struct GBCharacterChangePositionAction : GBCharacterActionBase {
    GBCharacterChangePositionAction(GroundBattleState& state, Character& character, int newPosition)
        : GBCharacterActionBase(state, character), _newPosition(newPosition) {
        EndAniDuration = ShortAnimation;
    }
    void Execute() override;
    void ActionEnd(GroundBattleView& view) override;

private:
    int _newPosition;
    bool _isChanged = false;
};

// Only to be seen: the attacker runs up to its target, or shoots at it.
struct GBAttackerMoveForwardAction : AtomGroundBattleActionBase {
    GBAttackerMoveForwardAction(GroundBattleState& state, const Character& attacker, const Character& target)
        : AtomGroundBattleActionBase(state), _attacker(attacker), _target(target) {
        EndAniDuration = ShortAnimation;
    }
    void Execute() override {}
    void ActionEnd(GroundBattleView& view) override;

private:
    const Character &_attacker, &_target;
};

struct GBUpdateCharacterMovementStatusAction : GBCharacterActionBase {
    GBUpdateCharacterMovementStatusAction(GroundBattleState& state, Character& character,
                                          CharacterMovementStatus newStatus)
        : GBCharacterActionBase(state, character), _newStatus(newStatus) {
        EndAniDuration = ShortAnimation;
    }
    void Execute() override;
    void ActionEnd(GroundBattleView& view) override;

private:
    CharacterMovementStatus _newStatus;
    bool _isChanged = false;
};

struct GBCharacterAddRushLoadAction : GBCharacterActionBase {
    GBCharacterAddRushLoadAction(GroundBattleState& state, Character& character, int lastSeconds)
        : GBCharacterActionBase(state, character), _lastSeconds(lastSeconds) {}
    void Execute() override;

private:
    int _lastSeconds;
};

}  // namespace SharedModel
