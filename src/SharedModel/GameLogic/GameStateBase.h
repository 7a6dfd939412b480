#pragma once
#include "SharedModel/BaseModel.h"
#include "SharedModel/GameLogic/XorshiftRandom.h"

namespace SharedModel {

struct Battle;
struct ConditionType;

inline constexpr int FramesPerSecond = 40;

// What both kinds of battle share.
struct GameStateBase {
    std::shared_ptr<SharedModel::Battle> Battle;
    XorshiftRandom GameRand{1};
    int FrameNumber = 0;  // 0 before the first frame
    DateTime StartedAt;

    // Whether the current value stands to the other one as the condition asks.
    static bool CompareConditionParameter(const ConditionType& conditionType, double currentValue,
                                          int valueToCompareWith);

    // The battle's own time. Everything in a battle goes by it, so that a replay does not depend on the hour.
    DateTime Now() const { return StartedAt + TimeSpan{TimeSpan::TicksPerSecond / FramesPerSecond * FrameNumber}; }
};

}  // namespace SharedModel
