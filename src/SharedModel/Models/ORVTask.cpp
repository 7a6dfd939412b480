#include "SharedModel/Models/ORVTask.h"

#include <set>

#include "SharedModel/BLLs/DigBLL.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(ORVTask, BaseModel)
    MEMBERS(TaskDesignId, UserId, ProgressValue, ParentTaskId, TaskStatus, AcceptDate, Argument)
    MEMBER(TaskCompletedEffectPlayed, NoCopy)
END

// The signed-in player's tasks.
static std::vector<std::shared_ptr<ORVTask>> AllTasks() {
    std::vector<std::shared_ptr<ORVTask>> tasks;
    if (const std::shared_ptr<Ship> ship = Services().Client->Ship())
        for (const auto& [id, task] : ship->UserTasks) tasks.push_back(task);
    return tasks;
}

const SharedModel::TaskDesign* ORVTask::TaskDesign() const { return SharedModel::TaskDesign::FindById(TaskDesignId); }

bool ORVTask::IsExpired() const {
    const SharedModel::TaskDesign* design = TaskDesign();
    return design && design->AvailableTo < DateTimeHelper::UtcNow();
}

std::vector<std::shared_ptr<ORVTask>> ORVTask::SubTasks() const {
    std::vector<std::shared_ptr<ORVTask>> tasks = AllTasks();
    std::erase_if(tasks, [this](const std::shared_ptr<ORVTask>& task) { return task->ParentTaskId != Id; });
    return tasks;
}

// Containers may hold each other by a fault in the data: `containers` are those that the walk stands in.
static bool IsReady(ORVTask& task, std::set<int>& containers) {
    const TaskDesign* design = task.TaskDesign();
    if (task.Collected() || !design) return false;
    if (design->TaskCategory == TaskCategory::TaskContainer) {
        if (!containers.insert(task.Id).second) return false;
        for (const std::shared_ptr<ORVTask>& part : task.SubTasks())
            if (!IsReady(*part, containers)) return false;
        containers.erase(task.Id);
        return true;
    }
    if (design->TaskCategory == TaskCategory::MiningResource) {
        if (!DigBLL::IsOver(task)) return false;
        task.ProgressValue = design->ObjectiveAmount;
    }
    return task.ProgressValue >= design->ObjectiveAmount;
}

bool ORVTask::IsReadyForCollectReward() {
    std::set<int> containers;
    return IsReady(*this, containers);
}

// A player without a record of the previous task does not need it. The chain may lead back to itself.
static bool PreviousTasksFinished(const TaskDesign* design) {
    const std::vector<std::shared_ptr<ORVTask>> tasks = AllTasks();
    std::set<int> seen;
    while (design && design->PreviousTaskId && seen.insert(*design->PreviousTaskId).second) {
        const auto previous = std::find_if(tasks.begin(), tasks.end(), [&](const std::shared_ptr<ORVTask>& task) {
            return task->TaskDesignId == design->PreviousTaskId;
        });
        if (previous == tasks.end()) return true;
        if ((*previous)->TaskStatus != TaskStatus::Finished && !(*previous)->Collected()) return false;
        design = (*previous)->TaskDesign();
    }
    return true;
}

bool ORVTask::ShouldShowFromVisualString() const {
    const SharedModel::TaskDesign* design = TaskDesign();
    const std::shared_ptr<Ship> ship = Services().Client->Ship();
    return design && ship && ship->IsMeetRequirement(design->VisibleString) && PreviousTasksFinished(design);
}

Text ORVTask::TaskTitle() const { return OrBlank(TaskDesign()).Name; }

ParseObject ORVTask::TaskReward() const { return ParseObject::Parse(OrBlank(TaskDesign()).RewardString); }

bool ORVTask::MandatoryTask() const {
    const TaskCategory category = OrBlank(TaskDesign()).TaskCategory;
    return category == TaskCategory::Tutorial || category == TaskCategory::Mission;
}

float ORVTask::TaskTargetValue() const { return static_cast<float>(OrBlank(TaskDesign()).ObjectiveAmount); }

void ORVTask::OnInProgressClick(SetInteractable button) const {
    button(false);
    Services().Requests->StartGuide(TaskDesignId, [button] {
        Services().Requests->CloseMenus();
        button(true);
    });
}

void ORVTask::OnCompleteClick(SetInteractable button, std::function<void()> collected) const {
    button(false);
    Services().Requests->CollectTask(Id, [button, collected](bool isGiven) {
        button(true);
        if (isGiven) collected();
    });
}

}  // namespace SharedModel
