#pragma once
#include "SharedModel/Models/ITaskListData.h"

namespace SharedModel {

struct AchievementDesign;

// A player's progress towards an achievement.
struct Achievement : BaseModel, ITaskListData {
    int AchievementDesignId = 0;
    int UserId = 0;
    int ProgressValue = 0;
    bool Collected = false;

    const SharedModel::AchievementDesign* AchievementDesign() const;
    // The goal of a rank is reached from above.
    bool IsAchieved() const;
    bool IsCollectable() const { return !Collected && IsAchieved(); }
    int GetModelHash() const;

    Text TaskTitle() const override;
    ParseObject TaskReward() const override;
    const BaseModel& VersionModel() const override { return *this; }
    bool MandatoryTask() const override { return false; }
    float TaskProgressValue() const override { return static_cast<float>(ProgressValue); }
    float TaskTargetValue() const override;
    void OnInProgressClick(SetInteractable button) const override;
    void OnCompleteClick(SetInteractable button, std::function<void()> collected) const override;
    RECORD
};

}  // namespace SharedModel
