#pragma once
#include "Engine/Template.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace SharedModel {
struct ORVTask;
}

namespace Orvane2 {

class CharacterEntityUI;
class TimeStampView;

// How far something is on its way, as a pier: a lamp for each step, up to ten. The captain walks to the reward at its
// end, and a gull sits on the first one that is dark.
class Pier : public Engine::Component {
public:
    Engine::TemplateLink lampTemplate;  // with Lit and Out
    Engine::Handle<Engine::Object> lamps, gull, reward, rewardLight;
    Engine::Handle<CharacterEntityUI> walker;

    void Show(int done, int steps);
    COMPONENT
};

// One task, with all that it asks for and brings. A button shows how to go about it, or takes the reward.
class TaskDetailsPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "TaskDetailsPanel";
    enum class ButtonState { Guide = 0, Collect = 1 };

    // ---- Of the template ----
    Engine::Handle<Engine::Label> taskTitle, taskDescription, progressCount;
    Engine::Handle<Pier> progressBarFill;
    Engine::Handle<TimeStampView> timeView;  // hidden where the end is far away
    Engine::Handle<TenvoEngine::ResourcesCostUIController> rewardsCellController;
    Engine::Handle<Engine::Image> prize;  // the first of them, at the end of the pier
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> buttonStateController;  // by ButtonState

    // Before it starts. It opens beside the row.
    void AssignTask(std::shared_ptr<SharedModel::ORVTask> task, Engine::Handle<Engine::Object> row);

    void GuideCollectButtonPress();
    void OnStart() override;
    void LateUpdate() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    const std::shared_ptr<SharedModel::ORVTask>& CurrentTaskModel() const { return _currentTaskModel; }

private:
    void FitInto(Engine::Vector2 room);
    Engine::Routine TaskCollect();
    void TaskGuide();

    std::shared_ptr<SharedModel::ORVTask> _currentTaskModel;
    Engine::Handle<Engine::Object> _row;
    float _width = 0;  // for which the pier was built
};

}  // namespace Orvane2
