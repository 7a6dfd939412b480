#include "Orvane2/Battle/BattleFrameHandler.h"

#include <algorithm>

#include "Engine/World.h"

namespace Orvane2 {

static_assert(Engine::World::FixedStep * SharedModel::FramesPerSecond == 1);

float BattleFrameHandler::BattleTimer() const {
    const SharedModel::GameStateBase& state = _battle.State();
    return static_cast<float>(state.MaxFrameLimit() - state.FrameNumber) / SharedModel::FramesPerSecond;
}

void BattleFrameHandler::Step() {
    if (Speed <= 0) return;
    _due += std::max(static_cast<int>(Speed * SharedModel::FramesPerSecond), 1);
    if (FrameByClock) {
        constexpr int Slack = 2;
        const int behind = FrameByClock() - _battle.State().FrameNumber;
        if (std::abs(behind) > Slack) _due += behind > 0 ? SharedModel::FramesPerSecond : -SharedModel::FramesPerSecond;
    }
    for (; _due >= SharedModel::FramesPerSecond && !_battle.IsEnd(); _due -= SharedModel::FramesPerSecond) {
        _battle.RunFrame();
        OnBattleTimerUpdated(BattleTimer());
    }
}

}  // namespace Orvane2
