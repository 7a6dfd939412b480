#pragma once
#include "Orvane2/Opponents/BattleLog.h"

// What whoever comes home on a new day finds: the news, the ship if it has grown, and the battles since the
// last sign-in.
namespace SharedModel {
struct NewsDesign;
}

namespace Orvane2 {

class AlertScrollCell : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::NewsDesign*> {
public:
    Engine::Handle<Engine::Label> alertTitle, alertContent;
    Engine::Handle<Engine::Image> woodcut;
    COMPONENT

protected:
    void UpdateUi(const SharedModel::NewsDesign* const& news, int index) override;
};

class NewsAlertScrollController : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::NewsDesign*> {
public:
    COMPONENT
};

class LaunchWelcomeMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "LaunchWelcomeMenuPanel";

    Engine::Handle<NewsAlertScrollController> newsAlertScrollController;
    Engine::Handle<LadderStarlogScrollviewController> battleNoticeScrollController;
    Engine::Handle<Engine::Object> battles;  // hidden where there were none, and no new ship
    Engine::Handle<Engine::Object> newShip;
    Engine::Handle<Engine::LayeredImage> newShipPicture;
    Engine::Handle<Engine::Label> newShipName;
    void OnStart() override;
    COMPONENT

private:
    void ShowNewShip();
    Engine::Routine ShowBattles();
};

}  // namespace Orvane2
