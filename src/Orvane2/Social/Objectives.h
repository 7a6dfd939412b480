#pragma once
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/AttributeMenuItem.h"
#include "TenvoEngine/Widgets/Costs.h"

// What there is to do, nailed to a board. A note brings its reward, or leads to what it asks for.
namespace SharedModel {
struct ORVTask;
}

namespace Orvane2 {

class TimeStampView;

ENUM(CardProgressState, Start = 0, Collectable = 1, Completed = 2)

struct ObjectiveCellData {
    std::shared_ptr<SharedModel::ORVTask> ObjectiveTaskModel;
    CardProgressState ObjectiveProgressState = CardProgressState::Start;
};

class LadderObjectiveCellController : public TenvoEngine::GenericBasicDataDrivenCellController<ObjectiveCellData> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> cardUIStateController;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> rewardItemContentController;
    Engine::Handle<TenvoEngine::AttributeMenuItem> progressBarUI;
    Engine::Handle<TimeStampView> taskTimeStamp;
    Engine::Handle<Engine::Label> taskTitle, taskDesc;
    Engine::Handle<Engine::Image> deed;
    Core::OrderedMap<std::string, std::string> deeds;  // drawings by what a task counts

    Engine::Routine OnClaimClicked();
    void OnGuideClicked();
    COMPONENT

protected:
    void UpdateUi(const ObjectiveCellData& objective, int index) override;

private:
    Engine::Routine FollowTheTime();
    Engine::Routine _clock;
    ModelUpdateTracker _changes{*this};
};

class LadderObjectiveScrollViewController : public TenvoEngine::GenericBasicDataDrivenController<ObjectiveCellData> {
public:
    COMPONENT
};

class LadderObjectiveController : public Engine::Component {
public:
    Engine::Handle<LadderObjectiveScrollViewController> objectiveScrollViewController;
    void OnEnable() override;
    COMPONENT
};

}  // namespace Orvane2
