#include "Orvane2/Home/QuickList.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Numbers.h"
#include "Engine/Tween.h"
#include "Orvane2/Deeds/Flights.h"
#include "Orvane2/Helpers/GuideRequireObject.h"
#include "Orvane2/Helpers/TaskHelpers.h"
#include "Orvane2/Home/TaskDetails.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/IdleController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Designs/TaskDesign.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::ORVTask, SharedModel::TaskCategory;

DESCRIBE_COMPONENT(QuickListCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(taskDescription, taskUIController, reward)
    ACTION(OpenDetails)
END

DESCRIBE_COMPONENT(QuickListController, TenvoEngine::BasicDataDrivenPanel)
    MEMBERS(collapsibleControllerButton, count)
    ACTION(ToggleClicked)
END

static bool IsDone(const SharedModel::ITaskListData& task) {
    return task.TaskProgressValue() >= task.TaskTargetValue();
}

void QuickListCell::UpdateUi(const TaskListEntry& task, int) {
    const bool isDone = IsDone(*task);
    std::string text = task->TaskTitle().Value();
    if (!isDone)
        text += fmt::format(" <color=Fog>{}/{}</color>", Core::ShortestFloat(task->TaskProgressValue()),
                            Core::ShortestFloat(task->TaskTargetValue()));
    taskDescription->SetText(text);
    const SharedModel::ParseObject gain = task->TaskReward();
    reward->Object().SetActive(!gain.Items.empty());
    reward->UpdateRewards(gain.GetAllCostRewards());
    const TaskCellState state = isDone                  ? TaskCellState::Complete
                                : task->MandatoryTask() ? TaskCellState::Mandatory
                                                        : TaskCellState::Optional;
    taskUIController->UpdateUIState(static_cast<int>(state), true);
    if (!isDone || std::exchange(task->TaskCompletedEffectPlayed, true)) return;
    Engine::Tween::Pulse(Object(), 1.06f, 0.3);
    if (auto* const sounds = SoundManager::Instance()) sounds->PlayTaskCompletedSound();
}

void QuickListCell::OnEnable() { PulseWhileIdle(); }

Engine::Routine QuickListCell::PulseWhileIdle() {
    for (;;) {
        co_await Engine::Wait(1.2);
        const auto* const task = dynamic_cast<const ORVTask*>(Data().get());
        if (IdleController::IsPlayerIdle() && task && task->TaskDesign() &&
            task->TaskDesign()->TaskCategory == TaskCategory::Tutorial)
            Engine::Tween::Pulse(Object(), 1.03f, 0.8);
    }
}

// The guide ends at the row of its task, once that brings something, and goes on from the next one.
static bool IsForGuide(const TaskListEntry& entry) {
    const auto* const task = dynamic_cast<const ORVTask*>(entry.get());
    const SharedModel::TaskDesign* const design = task ? task->TaskDesign() : nullptr;
    return design && design->TaskCategory == TaskCategory::Tutorial &&
           PlayersShip().UserTasks.Get(task->Id) &&  // its reward may be taken already
           (IsDone(*task) || design->GuideMissionDesign() != Others().Guide->CurrentGuide());
}

void QuickListCell::Update() { Object().Get<GuideRequireObject>()->SetEnabled(IsForGuide(Data())); }

// What was done before the guide asked for it is no end: he leads on from there.
static bool GoesOnFromEarlyTask(const SharedModel::ITaskListData& paid) {
    const auto* const task = dynamic_cast<const ORVTask*>(&paid);
    const SharedModel::TaskDesign* const design = task ? task->TaskDesign() : nullptr;
    const SharedModel::MissionDesign* const guide = design ? design->GuideMissionDesign() : nullptr;
    const bool isEarly = guide && design->TaskCategory == TaskCategory::Tutorial && Others().Guide->RunningGuide() &&
                         Others().Guide->CurrentGuide() != guide;
    if (isEarly) Others().Guide->StartGuide(*guide);
    return isEarly;
}

void QuickListCell::CellClicked() {
    GenericBasicDataDrivenCellController::CellClicked();
    const auto enable = [button = Engine::Handle<Engine::Button>(Object().Get<Engine::Button>())](bool isEnabled) {
        if (button) button->SetInteractable(isEnabled);
    };
    const TaskListEntry task = Data();
    const auto tellGuide = [isMarked = Object().Get<GuideRequireObject>()->IsEnabled()] {
        if (isMarked) Others().Guide->PlayerActionIn(TutorialGuideActionType::QuickTaskCell);
    };
    if (IsDone(*task))
        return task->OnCompleteClick(enable, [=, reward = task->TaskReward(), place = Object().WorldPosition()] {
            Deeds::FlyToStores(reward, place);
            if (!GoesOnFromEarlyTask(*task)) tellGuide();
        });
    tellGuide();
    task->OnInProgressClick(enable);
}

void QuickListCell::OpenDetails() {
    const auto task = std::dynamic_pointer_cast<ORVTask>(Data());
    // An achievement has none. Where the guide lights a row, he means all of it.
    if (!task || Others().Guide->GuideShowing()) return CellClicked();
    GameScreen::Current()->OpenMenuPanel<TaskDetailsPanel>(
        [&](TaskDetailsPanel& panel) { panel.AssignTask(task, &Object()); });
}

// What the tutorial asks for, else the first achievement that it leads to; then one thing for today, and one mission.
static std::vector<TaskListEntry> ListTasks(const SharedModel::Ship& ship) {
    std::vector<std::shared_ptr<ORVTask>> open;
    for (const auto& [id, task] : ship.UserTasks)
        if (task->TaskDesign() && !task->IsCompleted() && task->ShouldShowFromVisualString()) open.push_back(task);
    std::ranges::stable_sort(open, std::ranges::greater(), &ORVTask::TaskStatus);
    std::vector<TaskListEntry> tasks;
    const auto addFirst = [&](TaskCategory category) {
        const auto found =
            std::ranges::find(open, category, [](const auto& task) { return task->TaskDesign()->TaskCategory; });
        if (found != open.end()) tasks.push_back(*found);
    };
    addFirst(TaskCategory::Tutorial);
    if (tasks.empty())
        if (const auto achievements = AchievementHelper::GetAchievementTasks(); !achievements.empty())
            tasks.push_back(achievements.front());
    addFirst(TaskCategory::Daily);
    addFirst(TaskCategory::Mission);
    return tasks;
}

void QuickListController::OnWake() {
    GenericBasicDataDrivenController::OnWake();
    Unfold();
    _picked = Selection::Follow(*this, [this] {
        if (!Selection::Picked() || !_tasks || !IsOnPhone()) return;
        _isOpen = false;
        Show();
    });
}

bool QuickListController::IsOnPhone() {
    constexpr float LeastHeight = 600;
    return Object().Parent()->Rectangle().Height < LeastHeight;
}

void QuickListController::Unfold() {
    _isOnPhone = IsOnPhone();
    _isOpen = _isWanted && !_isOnPhone;
}

void QuickListController::UpdateUI() {
    std::vector<TaskListEntry> tasks = ListTasks(PlayersShip());
    const bool isInTheWay = IsOnPhone() && (!_tasks || Selection::Picked());
    if (tasks.size() > (_tasks ? _tasks->size() : 0) && !isInTheWay) _isWanted = _isOpen = true;
    _tasks = std::move(tasks);
    Show();
}

void QuickListController::Update() {
    if (_tasks && _isOnPhone != IsOnPhone()) {
        Unfold();
        Show();
    }
    // The guide can only light what is there.
    const SharedModel::TaskGuideBlock* const step = Others().Guide->CurrentTaskGuideBlock();
    if (!_isOpen && _tasks && step && step->GuideActionType == TutorialGuideActionType::QuickTaskCell &&
        std::ranges::any_of(*_tasks, IsForGuide))
        Toggle();
}

void QuickListController::ToggleClicked() {
    TenvoEngine::Theme::PlaySound("RoomSelection");
    Toggle();
}

void QuickListController::Toggle() {
    if (!_isOpen && IsOnPhone()) Selection::Pick(nullptr);  // it would lie under the rows
    _isWanted = _isOpen = !_isOpen;
    Show();
}

void QuickListController::Show() {
    contentContainer->SetActive(_isOpen);
    UpdateData(*_tasks);  // what is done is heard also while they are folded
    collapsibleControllerButton->SetActive(_tasks->size() > (_isOpen ? 1u : 0u));  // a single one needs no folding
    count->SetText(std::to_string(_tasks->size()));
}

}  // namespace Orvane2
