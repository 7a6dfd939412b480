#pragma once
#include "Orvane2/Home/Drones.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Social/Loans.h"
#include "Orvane2/Widgets/PopUpUiController.h"
#include "SharedModel/Models/Ship/ShipCapacity.h"
#include "TenvoEngine/Widgets/Hint.h"

// What a tap on the display tells: how much there is, where it comes from, what waits, and what it costs to have it
// now. The pop-ups follow the player's records while they are open.
namespace Orvane2 {

class HudPopUp : public PopupPanelBase, public IMainSceneUIElement {
public:
    // It goes with its cell, as when another device stores the room that it is about.
    void UpdateUI() override { Cell->IsActiveSelf() ? UpdatePanelData() : CloseCurrentPopUpPanel(); }
    void OnClosePopupClick() { CloseCurrentPopUpPanel(); }
    static void CloseCurrentPopUpPanel();
    static const Core::RecordType& Type();
    void OwnTable() const {}
};

// ---- Where a capacity comes from ----

struct SourceCellData {
    const SharedModel::Asset* IconAsset = nullptr;
    std::string SourceNameLevel, SourceBonus;
};

class SourceListCell : public TenvoEngine::GenericBasicDataDrivenCellController<SourceCellData> {
public:
    Engine::Handle<Engine::Image> sourceIcon;
    Engine::Handle<Engine::Label> sourceNameLevelLabel, sourceBonusLabel;
    COMPONENT

protected:
    void UpdateUi(const SourceCellData& source, int index) override;
};

class SourcesListController : public TenvoEngine::GenericBasicDataDrivenController<SourceCellData> {
public:
    COMPONENT
};

class PopupPanelWithBarBase : public HudPopUp {
public:
    Engine::Handle<Engine::Label> popupPanelTitle, countCapacityLabel;
    Engine::Handle<Engine::Image> popupPanelBarFill;
    Engine::Handle<SourcesListController> sourceListController;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    void UpdateBar(double count, double capacity);
    // What the hull brings by itself stands first.
    void UpdateSources(const SharedModel::RoomAmounts& rooms, int ownCapacity = 0);
};

// ---- Resources ----

// Gas and minerals.
class PopupPanelResource : public PopupPanelWithBarBase {
public:
    static constexpr const char* TemplatePath = "PopupPanelResource";
    Engine::Handle<Engine::Image> resourceIcon;  // looks like that of the cell
    Engine::Handle<TenvoEngine::ResourcesCostUIController> collectRewardUIController, fillCostUIController;
    Engine::Handle<TenvoEngine::DisabledReason> collectButton;
    void UpdatePanelData() override;
    void OnCollectClick();
    void OnFillClick();
    COMPONENT
};

class PopupPanelResourceFtl : public PopupPanelWithBarBase {
public:
    static constexpr const char* TemplatePath = "PopupPanelResourceFtl";
    Engine::Handle<Engine::Label> barFillTxt;  // how long it still takes
    Engine::Handle<TenvoEngine::ResourcesCostUIController> fillCostUIController;
    void UpdatePanelData() override;
    void OnFillClick();
    COMPONENT
};

class PopupPanelCrew : public PopupPanelWithBarBase {
public:
    static constexpr const char* TemplatePath = "PopupPanelCrew";
    Engine::Handle<Engine::Object> faces;  // of all aboard; a tap opens their profile
    Engine::Handle<Engine::Label> away;    // who is lent to the fleet
    void UpdatePanelData() override;
    void OnRecruitClick() { OpenCharacterDraw(); }
    COMPONENT

private:
    void ShowFaces();
    std::vector<int> _shown;
};

class PopupPanelDrones : public HudPopUp {
public:
    static constexpr const char* TemplatePath = "PopupPanelDrones";
    Engine::Handle<DronePanelListController> droneListController;
    void UpdatePanelData() override;
    COMPONENT
};

class PopupPanelKorrin : public HudPopUp {
public:
    static constexpr const char* TemplatePath = "PopupPanelKorrin";
    Engine::Handle<Engine::Label> korrinDescription, currentKorrin;
    void UpdatePanelData() override;
    COMPONENT
};

// ---- The ship ----

class PopupPanelShipResource : public PopupPanelWithBarBase {
public:
    static constexpr const char* TemplatePath = "PopupPanelShipResource";
    StateType PanelStateType{};
    Engine::Handle<Engine::Image> stateIcon;
    Engine::Handle<Engine::Label> repairTimeText;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> restoreKorrinCostUIController;
    void UpdatePanelData() override;
    void OnRestoreClick();
    COMPONENT
};

class PopupPanelResearch : public HudPopUp {
public:
    static constexpr const char* TemplatePath = "PopupPanelResearch";
    Engine::Handle<Engine::Label> researchPointCountLabel, researchNameLabel, researchTimeRemainingLabel;
    Engine::Handle<Engine::Image> researchTimeBarFill;
    Engine::Handle<Engine::Object> running, idle;  // one of them shows
    Engine::Handle<TenvoEngine::ResourcesCostUIController> rushCostUIController;
    void UpdatePanelData() override;
    void OnSpeedupClick();
    void OnAllocateClick();
    COMPONENT
};

// ---- Crew that a fleet lends ----

class PopupPanelFleetDonation : public HudPopUp {
public:
    static constexpr const char* TemplatePath = "PopupPanelFleetDonation";
    Engine::Handle<Engine::Object> joinFleet, donation;  // one of them shows
    Engine::Handle<Engine::Label> donateCountTxt, borrowCountTxt;
    Engine::Handle<FleetPopupScrollController> donateScrollController, borrowScrollController;
    void UpdatePanelData() override;
    void OnClickJoinFleet();
    void OnProfileClicked();
    COMPONENT

private:
    void ShowWayIn();
};

}  // namespace Orvane2
