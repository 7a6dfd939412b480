#pragma once
#include "Core/Event.h"
#include "SharedModel/GameLogic/GameLogic.h"

namespace Orvane2 {

// Steps a battle in real time: forty frames for each second, times the speed.
class BattleFrameHandler {
public:
    explicit BattleFrameHandler(SharedModel::IGameLogic& battle) : _battle(battle) {}

    float Speed = 1;  // 0 or less: the battle stands still
    // For a battle that others see at the same time: the frame that its clock asks for, which it follows in small
    // steps.
    std::function<int()> FrameByClock;
    Core::Event<float> OnBattleTimerUpdated;  // the seconds that are left, after each frame

    int CurrentFrame() const { return _battle.State().FrameNumber + 1; }  // that runs next
    float BattleTimer() const;
    void Step();  // once for each fixed step of the world

private:
    SharedModel::IGameLogic& _battle;
    int _due = 0;  // parts of frames, of which SharedModel::FramesPerSecond make one
};

}  // namespace Orvane2
