#pragma once
#include "Orvane2/Cameras/CameraControllerTarget.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Widgets/Requirements.h"
#include "TenvoEngine/Layout/CollapsiblePanel.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/Widgets/Costs.h"

// Panels at the edge of the screen, around a ship that stands in the world: another hull, or another paint.
namespace SharedModel {
struct ShipDesign;
struct ShipSkinDesign;
}  // namespace SharedModel

namespace Orvane2 {

class ShipOverlayMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    Engine::TemplateLink targetCamera;          // what it shows above the sheet, the player can turn
    Engine::Handle<Engine::CanvasGroup> sheet;  // all that can be touched

    void Update() override;
    void OnDestroy() override;
    COMPONENT

protected:
    void LookAt(ShipBaseEntity& ship);
    Engine::Handle<CameraControllerTarget> _camera;
};

// ---- The ship yard: the hulls that the ship can move to ----

// A value of a hull, and how much more or less it is than that of the present one.
class HullStat : public Engine::Component {
public:
    Engine::Handle<Engine::Label> value, difference;
    void Show(int now, int then);
    COMPONENT
};

// All that is told of the hull. Folded, it leaves the first row, with the button to buy, and the ship has the room.
class ShipYardInfoPanel : public TenvoEngine::BottomExpandablePanelUI, public Engine::ILayoutItem {
public:
    float minimumExpandHeight = 50;           // while it is folded
    float maximumExpandHeightPercent = 0.5f;  // of the screen's; what is higher scrolls

    Engine::Room RoomFor(Engine::Axis axis) const override;
    COMPONENT

protected:
    void UpdateExtraUI() override;

private:
    float _openPart = 1;
    Engine::Tween _expanding;
};

class ShipYardMenuPanel : public ShipOverlayMenuPanel {
public:
    static constexpr const char* TemplatePath = "ShipYardMenuPanel";

    Engine::TemplateLink entityTemplate;
    Engine::Handle<Engine::Object> previous, next;
    Engine::Handle<Engine::Label> title, level, description, upgradeTime, reason, requirementTitle;
    Engine::Handle<HullStat> hp, mineral, gas, type1Cells, type2Cells;
    Engine::Handle<RequirementsPanel> requirements;
    Engine::Handle<Engine::Object> timeContainer, owned;  // the second one stands in place of the button
    Engine::Handle<Engine::Button> buyButton;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> cost;

    void ShowOther(int step);
    void InteriorClicked();  // opens the hull, or closes it
    Engine::Routine UpgradeClicked();

    void OnStart() override;
    void OnDestroy() override;
    COMPONENT

private:
    const SharedModel::ShipDesign& Shown() const;
    void ShowOffers();
    void ShowShip();
    void ShowInfo();
    void ShowRequirements(const std::vector<SharedModel::OVRequirementSet>& sets);

    std::vector<const SharedModel::ShipDesign*> _shopShips;
    int _currentShopShip = 0;
    bool _isOrdering = false;
    Engine::Handle<ShipBaseEntity> _ship;
    ModelUpdateTracker _shipChanges{*this};
};

// ---- The paint shop ----

class PaintShopSkinCellController
    : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::ShipSkinDesign*> {
public:
    Engine::Handle<Engine::Image> profileImage;
    Engine::Handle<Engine::Label> title;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> cost;  // of those that the player does not have
    Engine::Handle<Engine::Object> worn, frame;
    COMPONENT

protected:
    void EnableSelectionUi(bool selected) override { frame->SetActive(selected); }
    void UpdateUi(const SharedModel::ShipSkinDesign* const& skin, int) override;
};

class PaintShopSkinScrollController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::ShipSkinDesign*> {
public:
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

class PaintShopMenuPanel : public ShipOverlayMenuPanel {
public:
    static constexpr const char* TemplatePath = "PaintShopMenuPanel";

    Engine::Handle<PaintShopSkinScrollController> skins;
    Engine::Handle<Engine::Button> saveButton;

    // The ship tries on what the player has. The rest can be bought.
    Engine::Routine Choose(const SharedModel::ShipSkinDesign& skin);
    Engine::Routine OnSaveClick();

    void OnStart() override;
    void CloseMenu() override;
    COMPONENT

private:
    Engine::Routine OfferSkins();
    const SharedModel::ShipSkinDesign* _selected = nullptr;
};

}  // namespace Orvane2
