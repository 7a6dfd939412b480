#pragma once
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/AttributeMenuItem.h"
#include "TenvoEngine/Widgets/Costs.h"

// Each achievement is a ship in a bottle that grows plank by plank. Whoever claims its reward raises the masts.
namespace SharedModel {
struct AchievementDesign;
}

namespace Orvane2 {

ENUM(LadderAchievementCellViewState, Progress = 0, Collectable = 1, Collected = 2)

class LadderAchievementCellViewController
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::AchievementDesign*> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> _achievementUIStateControllerEx;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> rewardItemContentController;
    Engine::Handle<TenvoEngine::AttributeMenuItem> achievementProgressUI;  // its bar is the hull
    Engine::Handle<Engine::Label> achievementTitle, achievementDesc;
    Engine::Handle<Engine::Object> collectButton, sails;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> kind;

    Engine::Routine OnClaimClicked();
    COMPONENT

protected:
    void UpdateUi(const SharedModel::AchievementDesign* const& design, int index) override;

private:
    void ShowProgress();
    ModelUpdateTracker _changes{*this};
};

class LadderAchievementScrollViewController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::AchievementDesign*> {
public:
    COMPONENT
};

class LadderAchievementController : public Engine::Component {
public:
    Engine::Handle<LadderAchievementScrollViewController> achievementScrollViewController;
    void OnEnable() override;
    COMPONENT
};

}  // namespace Orvane2
