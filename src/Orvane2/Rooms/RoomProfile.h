#pragma once
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Rooms/RoomInfo.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "Orvane2/Widgets/Requirements.h"
#include "Orvane2/Widgets/RoomBonusCells.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/Costs.h"
#include "TenvoEngine/Widgets/Hint.h"

// A room of the player's ship, large, with all that is known of it, and beside it what it can become.
namespace Orvane2 {

ENUM(RoomUpgradeState, Upgrade = 0, Switch = 1, Locked = 2)

struct RoomOffer {
    const SharedModel::RoomDesign* Design;
    RoomUpgradeState State;
    bool operator==(const RoomOffer&) const = default;
};
// Higher levels first, then other kinds of the same level. One that the player cannot have yet tells what is ahead.
std::vector<RoomOffer> OffersFor(const SharedModel::RoomDesign& present);

// One of them.
class RoomUpgradeUiCellView : public Engine::Component {
public:
    Engine::Handle<RoomUI> roomUi;
    Engine::Handle<RoomAttributeUIController> roomAttributeUiController;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> resourcesCostUiController;
    Engine::Handle<Engine::Button> purchaseBtn;
    Engine::Handle<RequirementsPanel> requirements;  // while it is locked
    Engine::Handle<Engine::Label> buildTime;
    Engine::Handle<Engine::Object> deal;  // what it takes: the best offer's stands at the foot of the page

    void UpdateUi(const SharedModel::Room& room, const RoomOffer& offer);
    Engine::Routine PurchaseBtnClicked();
    void RoomInfoBtnClicked();
    COMPONENT

private:
    int _roomId = 0;
    const SharedModel::RoomDesign* _from = nullptr;
    RoomOffer _offer{};
};

class RoomProfileMenuPanel : public TenvoEngine::MenuPanelFullScreen, public IDropdownEntity {
public:
    static constexpr const char* TemplatePath = "RoomProfileMenuPanel";

    // ---- Of the template ----
    Engine::Handle<DropdownEntityController> dropdownEntityController;
    Engine::Handle<RoomInfoUiController> roomInfo;
    Engine::Handle<RoomBonusCellsController> roomBonusCellsController;
    Engine::Handle<Engine::Object> capacity, offers, deal, maxLevelSection, constructionSection;
    Engine::Handle<Engine::Label> capacityText, maxLevelAdvice;
    Engine::Handle<Engine::Image> capacityBar;
    Engine::TemplateLink roomUITemplate;

    void Show(int roomId);
    void UpdateSelectionItem(const DropdownDataModel& chosen) override;
    void OnWake() override;
    void OnStart() override { FollowTheWork(); }
    void OnDestroy() override { _shipChanges.Cleanup(); }
    COMPONENT

private:
    void UpdateUI();
    Engine::Routine FollowTheWork();
    void ShowCapacity(const SharedModel::Room& room);
    void ShowOffers(const SharedModel::Room& room);

    int _roomId = 0;
    std::vector<RoomOffer> _offers;
    std::vector<Engine::Handle<RoomUpgradeUiCellView>> _cards;  // one for each
    ModelUpdateTracker _shipChanges{*this};
};

// What an offer would change, in full.
class RoomProfileInfoMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "RoomProfileInfoMenuPanel";
    Engine::Handle<RoomInfoUiController> roomInfoUiController;
    COMPONENT
};

}  // namespace Orvane2
