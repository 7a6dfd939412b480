#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Ships as they enter a battle.
namespace SharedModel {

struct LayoutShipsAction : AtomActionBase {
    using AtomActionBase::AtomActionBase;
    void Execute() override;
};

struct InitializeBattleAction : AtomActionBase {
    using AtomActionBase::AtomActionBase;
    void Execute() override;
};

struct GamePlayerSetupShipObjectsAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct GamePlayerSetPowerToMaxAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;
};

}  // namespace SharedModel
