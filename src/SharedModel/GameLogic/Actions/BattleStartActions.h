#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

namespace SharedModel {

// The first step of a battle: orders the sides, places the ships, and files the recorded commands.
struct GameStartAction : AtomActionBase {
    using AtomActionBase::AtomActionBase;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

// Files the recorded commands of one side.
struct SetupManualCommandsAction : PlayerStep {
    SetupManualCommandsAction(GameState& state, GamePlayer& player, const std::vector<Command>& commands)
        : PlayerStep(state, player), _commands(commands) {}
    void Execute() override;

private:
    const std::vector<Command>& _commands;
};

}  // namespace SharedModel
