#include "Orvane2/Social/Objectives.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Numbers.h"
#include "Orvane2/Deeds/Flights.h"
#include "Orvane2/Helpers/TaskHelpers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Panels/MenuPanelController.h"

namespace Orvane2 {

using SharedModel::Translate;
using State = CardProgressState;

DESCRIBE_COMPONENT(LadderObjectiveCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(cardUIStateController, rewardItemContentController, progressBarUI, taskTimeStamp, taskTitle, taskDesc, deed,
            deeds)
    ACTION(OnClaimClicked)
    ACTION(OnGuideClicked)
END

DESCRIBE_COMPONENT(LadderObjectiveScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(LadderObjectiveController, Engine::Component)
    MEMBERS(objectiveScrollViewController)
END

static State StateOf(SharedModel::ORVTask& task) {
    return task.Collected() ? State::Completed : task.IsReadyForCollectReward() ? State::Collectable : State::Start;
}

// Of a drone that digs, the clock counts the minutes.
static int ProgressOf(const SharedModel::ORVTask& task, const SharedModel::TaskDesign& design) {
    if (design.TaskCategory != SharedModel::TaskCategory::MiningResource) return task.ProgressValue;
    const double minutes = (SharedModel::SharedManager::CurrentTime() - task.AcceptDate).TotalSeconds() / 60;
    return Core::FloorToInt(std::clamp(minutes, 0.0, static_cast<double>(design.ObjectiveAmount)));
}

void LadderObjectiveCellController::UpdateUi(const ObjectiveCellData& objective, int) {
    const SharedModel::ORVTask& task = *objective.ObjectiveTaskModel;
    const SharedModel::TaskDesign& design = SharedModel::OrBlank(task.TaskDesign());
    taskTitle->SetText(Translate(design.Name));
    taskDesc->SetText(Translate(design.Description));
    const std::string* const drawing = deeds.Find(Core::EnumName(design.ObjectiveType));
    deed->SetPicture(drawing ? *drawing : "DeedBuild");
    const auto rewards = task.TaskReward().GetAllCostRewards();  // a drone brings its own
    rewardItemContentController->Object().Parent()->SetActive(!rewards.empty());
    rewardItemContentController->UpdateRewards(rewards);
    _clock.Stop();
    _clock = FollowTheTime();
    cardUIStateController->UpdateUIState(static_cast<int>(objective.ObjectiveProgressState), true);
    // Whoever looks elsewhere may be back before the server has answered.
    _changes.Cleanup();
    _changes.AddTracker(objective.ObjectiveTaskModel, [this] {
        CurData.ObjectiveProgressState = StateOf(*CurData.ObjectiveTaskModel);
        UpdateUi(CurData, 0);
    });
}

Engine::Routine LadderObjectiveCellController::FollowTheTime() {
    for (;; co_await Engine::Wait(1)) {
        const SharedModel::ORVTask& task = *CurData.ObjectiveTaskModel;
        const SharedModel::TaskDesign& design = SharedModel::OrBlank(task.TaskDesign());
        const auto end = TaskGuideCollectHelper::EndOf(task);
        taskTimeStamp->Object().SetActive(end.has_value());
        if (end)
            taskTimeStamp->UpdateRemainTime(
                std::max((*end - SharedModel::SharedManager::CurrentTime()).TotalSeconds(), 0.0));
        const int done = ProgressOf(task, design), goal = design.ObjectiveAmount;
        progressBarUI->barText->SetText(fmt::format("{}/{}", done, goal));
        progressBarUI->SetCurrentBarProgress(
            std::clamp(static_cast<float>(done) / static_cast<float>(std::max(goal, 1)), 0.0f, 1.0f));
    }
}

Engine::Routine LadderObjectiveCellController::OnClaimClicked() {
    const SharedModel::ParseObject reward = CurData.ObjectiveTaskModel->TaskReward();
    if (!co_await TaskGuideCollectHelper::AskAndCollect(CurData.ObjectiveTaskModel->Id)) co_return;
    Deeds::FlyToStores(reward, rewardItemContentController->Object().WorldPosition());
    CurData.ObjectiveProgressState = State::Completed;
    UpdateUi(CurData, 0);
}

void LadderObjectiveCellController::OnGuideClicked() {
    TaskGuideCollectHelper::TaskGuide(CurData.ObjectiveTaskModel->TaskDesignId,
                                      [] { TenvoEngine::MenuPanelController::CloseAllMenuPanels(); });
}

// Each time the player comes: an answer may have come while they looked elsewhere.
void LadderObjectiveController::OnEnable() {
    std::vector<ObjectiveCellData> objectives;
    for (const auto& [id, task] : PlayersShip().UserTasks)
        if (task->ShouldShowFromVisualString()) objectives.push_back({task, StateOf(*task)});
    std::ranges::stable_partition(
        objectives, [](const ObjectiveCellData& objective) { return !objective.ObjectiveTaskModel->IsCompleted(); });
    objectiveScrollViewController->UpdateData(std::move(objectives));
}

}  // namespace Orvane2
