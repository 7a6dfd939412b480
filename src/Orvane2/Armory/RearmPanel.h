#pragma once
#include "Orvane2/Deeds/RearmModels.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace Engine {
class LayeredImage;
}

namespace Orvane2 {

// ---- One kind of ammunition in a row ----

class RearmAmmoCellController : public TenvoEngine::GenericBasicDataDrivenCellController<RearmAmmoDataModel> {
public:
    Engine::Handle<UiSelection> slot;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> ammoStateController;  // 0 lacks some, 1 is full
    COMPONENT

protected:
    void UpdateUi(const RearmAmmoDataModel& ammo, int index) override;
};

class RearmAmmoScrollViewController : public TenvoEngine::GenericBasicDataDrivenController<RearmAmmoDataModel> {
public:
    COMPONENT
};

// ---- A room ----

class RearmCellController : public TenvoEngine::GenericBasicDataDrivenCellController<RearmDataModel> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> stateController;  // 0 lacks some, 1 builds, 2 has all
    Engine::Handle<RearmAmmoScrollViewController> ammoScrollViewController;
    Engine::Handle<Engine::LayeredImage> roomImage;
    Engine::Handle<Engine::Label> roomAmmoTitle, durationTxt;
    Engine::Handle<Engine::Image> progressBar;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> resourcesCostUI, resourcesRushCostUIController;
    Engine::Handle<Engine::Object> editBtnGo;

    Engine::Routine RearmClicked();
    void RushClicked();
    void EditClicked();  // to its armory
    COMPONENT

protected:
    void UpdateUi(const RearmDataModel& row, int index) override;

private:
    int _shownRoomId = 0;
    double _readyBefore = 0;  // seconds of work that were done when the present one began, or came into view
};

class RearmScrollViewController : public TenvoEngine::GenericBasicDataDrivenController<RearmDataModel> {
public:
    COMPONENT
};

// Every room that fires or sends out something, with what it has used in battles. One tap fills all of them.
class RearmMenuPanel : public TenvoEngine::MenuPanel, public IMainSceneUIElement {
public:
    static constexpr const char* TemplatePath = "RearmMenuPanel";

    Engine::Handle<RearmScrollViewController> reamScrollViewController;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> rearmAllCostUi;
    Engine::Handle<Engine::Button> rearmAllBtn;

    void UpdateUI() override;
    Engine::Routine RearmAllClicked();
    void OnStart() override;
    COMPONENT

private:
    void SortRooms();
    Engine::Routine FollowTheWork();
    std::vector<int> _order;  // the ids of the rooms, as they stood when it opened, or all of them were rearmed
};

// The way there, at the edge of the display. It shows while something is to be ordered.
class RearmButtonController : public Engine::Component, public IMainSceneUIElement {
public:
    Engine::Handle<Engine::Object> button;
    Engine::Handle<Engine::Label> notification;  // how much is missing
    void UpdateUI() override;
    void OnClick();
    COMPONENT
};

}  // namespace Orvane2
