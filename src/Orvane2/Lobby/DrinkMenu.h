#pragma once
#include "Orvane2/Session/ModelUpdateTracker.h"
#include "Orvane2/Widgets/RarityUIController.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace SharedModel {
struct DrawDesign;
}

// What the bar serves: each drink brings people of its own kind.
namespace Orvane2 {

class DrinkMenuScrollCell : public TenvoEngine::GenericBasicDataDrivenCellController<const SharedModel::DrawDesign*> {
public:
    Engine::Handle<Engine::Label> drawTitle, drawDescription, drawStarCount;
    Engine::Handle<RarityUIController> drawRarityController;  // of the plainest guests
    Engine::Handle<TenvoEngine::ResourcesCostUIController> drawCostController;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> buttonLockUIState;        // 0 open, 1 locked
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> costStripesUIController;  // which glass, by OrderIndex
    Engine::Handle<Engine::Object> glass;
    Engine::Handle<Engine::Image> backgroundGradient;  // glows where only rare guests come
    COMPONENT

protected:
    void UpdateUi(const SharedModel::DrawDesign* const& draw, int) override;

private:
    void ShowLock();
    ModelUpdateTracker _ship{*this};  // while the drink is locked
};

// The drinks stand side by side, or two by two where there is less room than that.
class DrinkMenuScrollPanelController
    : public TenvoEngine::GenericBasicDataDrivenController<const SharedModel::DrawDesign*> {
public:
    Engine::Handle<Engine::GridLayout> gridLayoutGroup;
    float leastWidth = 1000;
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    void OnStart() override;
    void OnRectangleChanged() override;
    COMPONENT

private:
    Engine::Routine Order(Engine::Handle<DrinkMenuScrollCell> cell);
    void UpdateButtonsInteractable(bool interactable);
    Engine::Routine _order;
};

class CharacterDrawDrinkMenuPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "DrinksMenuPanel";
    void HandleClose() override;  // leaves the bar
    void OnInfoButtonClick();
    COMPONENT
};

}  // namespace Orvane2
