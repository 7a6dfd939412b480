#pragma once
#include "SharedModel/GroundBattleLogic/GroundBattleAction.h"

// Waves and the end of the battle.
namespace SharedModel {

// Ends the battle when a player gave it up for this frame.
struct GBTryEscapeAction : GBPlayerActionBase {
    using GBPlayerActionBase::GBPlayerActionBase;
    void Execute() override;
};

struct GBUpdateAfterEachFrameAction : AtomGroundBattleActionBase {
    using AtomGroundBattleActionBase::AtomGroundBattleActionBase;
    void Execute() override;
};

// Brings the next wave, ready to fight, where nobody on stage is left alive.
struct GBWaveEndCheckAction : AtomGroundBattleActionBase {
    using AtomGroundBattleActionBase::AtomGroundBattleActionBase;
    void Execute() override;

private:
    void BringNextWave(GroundBattlePlayer& player);
};

struct GBNextWaveAction : GBPlayerActionBase {
    using GBPlayerActionBase::GBPlayerActionBase;
    void Execute() override;
    void ActionEnd(GroundBattleView& view) override;

private:
    bool _hasCome = false;
};

// Decides the outcome, once.
struct GBGameEndCheckAction : AtomGroundBattleActionBase {
    using AtomGroundBattleActionBase::AtomGroundBattleActionBase;
    void Execute() override;
};

// The last words of a headless battle.
struct GBGameEndAction : AtomGroundBattleActionBase {
    GBGameEndAction(GroundBattleState& state, const GroundBattleState::PlayerGroup* winners)
        : AtomGroundBattleActionBase(state), _winners(winners) {}
    void Execute() override;

private:
    const GroundBattleState::PlayerGroup* _winners;
};

}  // namespace SharedModel
