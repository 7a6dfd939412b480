#pragma once
#include "SharedModel/Models/ITaskListData.h"

namespace SharedModel {

struct TaskDesign;

ENUM(TaskStatus, None = 0, OnGoing = 1, Finished = 2, RewardCollected = 3, Expired = 4)

// An objective that a player has taken on, with the progress made.
struct ORVTask : BaseModel, ITaskListData {
    int TaskDesignId = 0;
    int UserId = 0;
    int ProgressValue = 0;
    std::optional<int> ParentTaskId;  // the container's record
    SharedModel::TaskStatus TaskStatus = SharedModel::TaskStatus::None;
    DateTime AcceptDate = Core::Clock::RecordTime();
    std::optional<int> Argument;

    const SharedModel::TaskDesign* TaskDesign() const;
    bool IsExpired() const;
    bool Collected() const { return TaskStatus == SharedModel::TaskStatus::RewardCollected; }
    bool IsCompleted() const { return IsExpired() || Collected(); }
    // Raises the progress of a mining task to its goal once its time is over.
    bool IsReadyForCollectReward();
    // Those of the signed-in player that belong to this one.
    std::vector<std::shared_ptr<ORVTask>> SubTasks() const;
    bool ShouldShowFromVisualString() const;

    Text TaskTitle() const override;
    ParseObject TaskReward() const override;
    const BaseModel& VersionModel() const override { return *this; }
    bool MandatoryTask() const override;
    float TaskProgressValue() const override { return static_cast<float>(ProgressValue); }
    float TaskTargetValue() const override;
    void OnInProgressClick(SetInteractable button) const override;
    void OnCompleteClick(SetInteractable button, std::function<void()> collected) const override;
    RECORD
};

}  // namespace SharedModel
