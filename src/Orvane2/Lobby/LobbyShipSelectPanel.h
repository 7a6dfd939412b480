#pragma once
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

// A first ship from near: whose it is, and the paints that it can be had in.
namespace SharedModel {
struct Race;
struct ShipSkinDesign;
}  // namespace SharedModel

namespace Orvane2 {

class ShipBaseEntity;

class ShipSelectSkinPanelCell
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::ShipSkinDesign*> {
public:
    Engine::Handle<Engine::Image> shipSkinIcon;
    Engine::Handle<Engine::Label> shipSkinName;
    Engine::Handle<Engine::Object> frame;
    COMPONENT

protected:
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }
    void UpdateUi(const SharedModel::ShipSkinDesign* const& skin, int) override;
};

class ShipSelectSkinController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::ShipSkinDesign*> {
public:
    std::function<void(const SharedModel::ShipSkinDesign&)> ShipSkinUpdateDelegate;  // with each one that is chosen

    void AssignShipData(const SharedModel::Race& people);  // and chooses its first paint
    const SharedModel::ShipSkinDesign* SelectedShipSkinDesign() const;
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

class LobbyShipSelectPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "LobbyShipSelectPanel";

    Engine::Handle<Engine::Label> shipFactionTitle, shipFactionDescription;
    Engine::Handle<Engine::Image> shipFactionIcon;
    Engine::Handle<ShipSelectSkinController> skinScrollController;
    // What lies over the world: a side of its own, or where that has no room, two bars.
    Engine::Handle<Engine::Object> side, top, bottom;

    std::function<void()> ShipSelectDelegate, CancelDelegate;

    void SetShipSelected(ShipBaseEntity& ship);
    const SharedModel::ShipSkinDesign* SelectedShipSkinDesign() const;

    void OnShipConfirmClick() { ShipSelectDelegate(); }
    void HandleClose() override;  // back to the hall
    void Update() override;
    COMPONENT
};

}  // namespace Orvane2
