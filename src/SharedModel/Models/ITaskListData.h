#pragma once
#include <functional>

#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

// One entry of a list of things to do: a task or an achievement.
struct ITaskListData {
    // Switches the clicked button on and off.
    using SetInteractable = std::function<void(bool)>;

    virtual ~ITaskListData() = default;
    virtual Text TaskTitle() const = 0;
    virtual ParseObject TaskReward() const = 0;
    virtual const BaseModel& VersionModel() const = 0;  // changes when the entry does
    virtual bool MandatoryTask() const = 0;
    virtual float TaskProgressValue() const = 0;
    virtual float TaskTargetValue() const = 0;
    virtual void OnInProgressClick(SetInteractable button) const = 0;
    // Takes the reward; `collected` is called when the server has given it.
    virtual void OnCompleteClick(SetInteractable button, std::function<void()> collected) const = 0;

    bool TaskCompletedEffectPlayed = false;  // by the list that shows the entry
};

}  // namespace SharedModel
