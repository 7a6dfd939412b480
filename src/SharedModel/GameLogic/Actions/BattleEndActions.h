#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

namespace SharedModel {

enum class OutcomeType : int;

// The last step of every frame: decides the outcome, once, and clears what counts for one frame only.
struct UpdateAfterEachFrameAction : AtomActionBase {
    using AtomActionBase::AtomActionBase;
    void Execute() override;

private:
    void Decide(OutcomeType outcome, const char* result);
};

struct GameStateResetEveryFrameAction : AtomActionBase {
    using AtomActionBase::AtomActionBase;
    void Execute() override;
};

// Starts an escape on command, and keeps the systems of an escaping ship without power. Without a hyperspace room the
// ship is given up.
struct TryStartEscapeSequenceAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    bool MayStart() const;
    bool _isEscapeSequenceStarted = false;
    int _escapeRemainingTime = 0;
};

// Counts an escape down, second by second, to the end of the battle.
struct EscapeTimeCountDownAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    int _secondsLeft = 0;
};

// Closes a battle without a client: crafts return to the ammunition, hit points to whole ones.
struct GameEndAction : AtomActionBase {
    using AtomActionBase::AtomActionBase;
    void Execute() override;

private:
    static void GiveBackCrafts(const GamePlayer& player);
};

}  // namespace SharedModel
