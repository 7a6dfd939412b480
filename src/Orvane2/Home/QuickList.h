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
    Engine::Handle<TenvoEngine::ResourcesCostUI> reward;
    void CellClicked() override;
    COMPONENT

protected:
    void UpdateUi(const TaskListEntry& task, int index) override;
};

// The player can fold it to its first entry. Something new unfolds it.
class QuickListController : public TenvoEngine::GenericBasicDataDrivenController<TaskListEntry>,
                            public IMainSceneUIElement {
public:
    static constexpr TenvoEngine::Stored<bool> IsOpen{TenvoEngine::SaveManager::Saves, "QuickListOpen", true};
    Engine::Handle<Engine::Object> collapsibleControllerButton;

    void UpdateUI() override;
    void ToggleClicked();
    COMPONENT

private:
    void Show();
    std::optional<std::vector<TaskListEntry>> _tasks;  // none before the first look
};

}  // namespace Orvane2
