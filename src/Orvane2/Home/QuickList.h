#pragma once
#include "Orvane2/Home/MainScene.h"
#include "SharedModel/Models/ITaskListData.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Widgets/Costs.h"

// The few things to do next, in a corner of the home screen.
namespace Orvane2 {

using TaskListEntry = std::shared_ptr<SharedModel::ITaskListData>;  // a task or an achievement

ENUM(TaskCellState, Mandatory = 0, Optional = 1, Complete = 2)

// A tap leads to the task, or takes its reward.
class QuickListCell : public TenvoEngine::GenericBasicDataDrivenCellController<TaskListEntry> {
public:
    Engine::Handle<Engine::Label> taskDescription;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> taskUIController;  // by TaskCellState
    Engine::Handle<TenvoEngine::ResourcesCostUIController> reward;
    void CellClicked() override;
    void OpenDetails();  // a tap on the reward
    void OnEnable() override;
    void Update() override;
    COMPONENT

protected:
    void UpdateUi(const TaskListEntry& task, int index) override;

private:
    Engine::Routine PulseWhileIdle();  // a step of the tutorial, when the player seems lost
};

// The player can fold it to their number. Something new unfolds it, and so does coming home. A phone that lies on its
// side folds it at first, and when something is picked: there it would cover the ship.
class QuickListController : public TenvoEngine::GenericBasicDataDrivenController<TaskListEntry>,
                            public IMainSceneUIElement {
public:
    Engine::Handle<Engine::Object> collapsibleControllerButton;
    Engine::Handle<Engine::Label> count;

    void UpdateUI() override;
    void ToggleClicked();
    void OnWake() override;
    void Update() override;
    COMPONENT

private:
    bool IsOnPhone();
    void Unfold();  // where there is room
    void Toggle();
    void Show();
    std::optional<std::vector<TaskListEntry>> _tasks;  // none before the first look
    bool _isOpen = true, _isOnPhone = false;
    bool _isWanted = true;  // open, where there is room
    Core::Subscription _picked;
};

}  // namespace Orvane2
