#pragma once
#include "SharedModel/Models/ITaskListData.h"

namespace SharedModel {

struct AchievementDesign;

// A player's progress towards an achievement.
struct Achievement : BaseModel {
    int AchievementDesignId = 0;
    int UserId = 0;
    int ProgressValue = 0;
    bool Collected = false;
    bool TaskCompletedEffectPlayed = false;

    const SharedModel::AchievementDesign* AchievementDesign() const;
    // The goal of a rank is reached from above.
    bool IsAchieved() const;
    bool IsCollectable() const { return !Collected && IsAchieved(); }
    int GetModelHash() const;
    RECORD
};

}  // namespace SharedModel
