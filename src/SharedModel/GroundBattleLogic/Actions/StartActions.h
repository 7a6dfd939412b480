#pragma once
#include "SharedModel/GroundBattleLogic/GroundBattleAction.h"

namespace SharedModel {

// The first step of a battle: orders the sides, brings their first waves on stage, and files the recorded commands.
struct GBGameStartAction : AtomGroundBattleActionBase {
    using AtomGroundBattleActionBase::AtomGroundBattleActionBase;
    void Execute() override;
};

struct GBGamePlayerSetupShipObjectsAction : GBPlayerActionBase {
    using GBPlayerActionBase::GBPlayerActionBase;
    void Execute() override;
};

struct GBGamePlayerInitializeCharacterAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;
    void ActionEnd(GroundBattleView& view) override;
};

// Files the recorded commands of one side.
struct GBSetupManualCommandsAction : GBPlayerActionBase {
    GBSetupManualCommandsAction(GroundBattleState& state, GroundBattlePlayer& player,
                                const std::vector<Command>& commands)
        : GBPlayerActionBase(state, player), _commands(commands) {}
    void Execute() override;

private:
    const std::vector<Command>& _commands;
};

}  // namespace SharedModel
