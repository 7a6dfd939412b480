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

struct GamePlayerSetupShipObjectsAction : AtomActionBase {
    GamePlayerSetupShipObjectsAction(GameState& state, GamePlayer& player) : AtomActionBase(state), _player(player) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    GamePlayer& _player;
};

struct GamePlayerSetPowerToMaxAction : AtomActionBase {
    GamePlayerSetPowerToMaxAction(GameState& state, GamePlayer& player) : AtomActionBase(state), _player(player) {}
    void Execute() override;

private:
    GamePlayer& _player;
};

}  // namespace SharedModel
