/*
 * Declares the steps of a crew member's frame: the reset, the passive effects, the run through
 * orders, walking and work, and the change of movement status.
 */
#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Character/CharacterBattle.h"

// What each crew member does in a frame.
namespace SharedModel {

struct Character;

struct RunPlayerCharacterActionsAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;

private:
    void RunCharacter(Character& character);
    void Walk(Character& character);

    // Looked up once, when the step is made. The base is built before this member, so gameState
    // and _player are ready.
    const GamePlayer* const _opponent = gameState.GetOpponentPlayerToAttack(_player);
};

struct CharacterResetEveryFrameAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterPassiveActionsAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterRunMovementStatusUpdateLogicAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct UpdateCharacterMovementStatusAction : CharacterStep {
    UpdateCharacterMovementStatusAction(GameState& state, Character& character, CharacterMovementStatus status)
        : CharacterStep(state, character), _status(status) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    // Execute may replace it by Die, and ActionEnd then shows that.
    CharacterMovementStatus _status;
    // Carries the result from Execute to ActionEnd.
    bool _changed = false;
};

}  // namespace SharedModel
