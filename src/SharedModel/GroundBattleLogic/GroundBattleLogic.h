#pragma once
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/GroundBattleLogic/GroundBattleState.h"

namespace SharedModel {

// One battle on the ground: crews that stand in rows and come in waves.
class GroundBattleLogic : public IGameLogic {
public:
    explicit GroundBattleLogic(std::unique_ptr<GroundBattleState> state) : _state(std::move(state)) {}
    // From the record of a battle and what its sides bring.
    GroundBattleLogic(std::shared_ptr<Battle> battle, const std::vector<std::shared_ptr<BattleShipDetail>>& details);

    void RunFrame() override;
    bool IsEnd() const override { return _state->IsEnd(); }
    GroundBattleState& State() override { return *_state; }
    bool GoOn(int frames, const std::function<void()>& afterFrame = {}) override;
    const GroundBattleState::PlayerGroup* Winners() const { return _state->Winners(); }

private:
    std::unique_ptr<GroundBattleState> _state;
};

}  // namespace SharedModel
