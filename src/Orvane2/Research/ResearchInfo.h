#pragma once
#include "Orvane2/Research/ResearchTree.h"
#include "Orvane2/Widgets/AttributeUIController.h"

namespace Orvane2 {

// Everything about one research, beside the tree: what it brings, what it costs, or what it needs first.
class ResearchInfoPanel : public TenvoEngine::MenuPanel, public IMainSceneUIElement {
public:
    static constexpr const char* TemplatePath = "ResearchInfoPanel";

    // ---- Of the template ----
    Engine::Handle<ResearchPlan> plan;
    Engine::Handle<Engine::Label> researchName, researchLevel, researchDesc, itemName, durationText, remainingText,
        missingText;
    Engine::Handle<AttributeUIController> ammoAttributeUIController;
    Engine::Handle<Engine::Image> progressBar;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> researchUIController, rushCostUIController;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> uiStateController;  // by ResearchCellState

    // In the place of the one that is open.
    static void Open(const SharedModel::ResearchDesign& design);
    // The tree, with this one beside it, if there is one.
    static void ShowInTree(const SharedModel::ResearchDesign* design);
    static const SharedModel::ResearchDesign* Shown();

    void UpdateUI() override;
    void OnUpgradeClicked();
    void OnRushClicked();
    void OnStart() override { FollowTheTime(); }
    void CloseMenu() override;
    COMPONENT

private:
    void Initialise(const SharedModel::ResearchDesign& design);
    void ShowStats(ResearchCellState state);
    std::string Missing() const;
    Engine::Routine FollowTheTime();

    const SharedModel::ResearchDesign* _researchDesign = nullptr;
};

}  // namespace Orvane2
