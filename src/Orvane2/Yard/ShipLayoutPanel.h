#pragma once
#include "Engine/Canvas/Widgets.h"
#include "Orvane2/Effects/UltimateEffectController.h"
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace SharedModel {
struct ResearchDesign;
struct ShipLayout;
}  // namespace SharedModel

namespace Orvane2 {

// A layout, a free place for one, or a place that research opens.
struct ShipLayoutSlot {
    std::shared_ptr<SharedModel::ShipLayout> Layout;
    const SharedModel::ResearchDesign* Unlock = nullptr;
};

class ShipLayoutCellController : public TenvoEngine::GenericBasicDataDrivenCellController<ShipLayoutSlot> {
public:
    // ---- Of the template ----
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> uiStateController;  // free, a layout, locked, the present one
    Engine::Handle<Engine::TextField> advancedInputField;                     // the name
    Engine::Handle<Engine::Image> shipLayoutProfileImage;
    Engine::Handle<SelfUltimateEffectController> shipLayoutEffect;  // on the same picture
    Engine::Handle<Engine::Object> indicatorLoading;                // until the first picture is there
    Engine::Handle<TenvoEngine::ResourcesCostUIController> resourcesCostUI;
    Engine::Handle<Engine::Button> loadButton, saveButton, unlockButton;
    Engine::Handle<Engine::Object> addLayoutBtnGo, preloadLayoutGo;  // of a free place; while the ship is drawn on it

    Engine::Routine OnLoadLayoutClicked();
    Engine::Routine OnSaveLayoutClicked();
    Engine::Routine OnDeleteLayoutClicked();
    Engine::Routine OnBuyLayoutClicked();
    Engine::Routine OnUnlockClicked();
    void OnEditLayoutNameBegin();
    void OnEditLayoutNameEnd(const std::string& name);
    COMPONENT

protected:
    void UpdateUi(const ShipLayoutSlot& slot, int index) override;

private:
    Engine::Operation<bool> Save(std::shared_ptr<SharedModel::ShipLayout> layout);
    Engine::Routine CaptureShipLayoutImage(std::shared_ptr<SharedModel::ShipLayout> layout, int framesLater,
                                           bool isNew = false);
    void ShowPicture(const std::shared_ptr<Engine::Texture>& picture);  // or none
    void PlayRevealEffect();
    void PlaySaveEffect();
    int _shownId = 0;               // of the layout whose picture it has, or waits for
    std::optional<int> _drawnFrom;  // the id of the ship's layout that was saved over it
};

class ShipLayoutList : public TenvoEngine::GenericBasicDataDrivenController<ShipLayoutSlot> {
public:
    COMPONENT
};

// The saved arrangements of the ship: one of them can take the place of the present one.
class ShipLayoutMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "ShipLayoutMenuPanel";
    Engine::Handle<ShipLayoutList> layouts;
    void OnStart() override;
    void OnDestroy() override { _shown.Cleanup(); }
    COMPONENT

private:
    void UpdateUI();
    ModelUpdateTracker _shown{*this};
};

}  // namespace Orvane2
