#pragma once
#include "SharedModel/Models/Story/StoryNode.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Costs.h"
#include "TenvoEngine/Widgets/Hint.h"

// The answers that a player can give in a story.
namespace Orvane2 {

// A button that shares its looks with another one: pointing at it is pointing at both.
class MissionButtonSelectController : public Engine::Button {
public:
    Engine::Handle<Engine::Object> frame;  // visible while somebody points at it
    void SetOtherButton(MissionButtonSelectController* button) { _otherButton = button; }
    COMPONENT

protected:
    void OnStateChanged(State state, bool atOnce) override;

private:
    Engine::Handle<MissionButtonSelectController> _otherButton;
};

// What an answer brings, costs and needs. One that cannot be given stays visible, dark, and says why.
class StoryDialogueOptionCell : public TenvoEngine::GenericBasicDataDrivenCellController<SharedModel::StoryLinkage> {
public:
    Engine::Handle<Engine::Label> optionText, optionCostLabel, requirementLabel;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> optionCostUI, optionRewardUI;
    Engine::Color textHighlightColour;
    Engine::Handle<Engine::Object> resourcesContainer;  // of the cost
    Engine::Handle<TenvoEngine::DisabledReason> optionCellButton;
    Engine::Handle<TenvoEngine::MultiUIStateController> looks;                  // 0 beside the others, 1 above them
    Engine::Handle<TenvoEngine::MultiUIStateController> cellRewardUIState;      // 0 without a reward, 1 with one
    Engine::Handle<TenvoEngine::MultiUIStateController> cellCostAffordUIState;  // 0 can be chosen, 1 not

    void ShowWhetherOpen();
    void OnRectangleChanged() override;
    COMPONENT

protected:
    void UpdateUi(const SharedModel::StoryLinkage& option, int index) override;
};

// All parts of a reward, as lists of costs show them.
TenvoEngine::ResourcesCostUIController::Costs GainsOf(std::string_view reward);

class StoryDialogueOptionController : public TenvoEngine::GenericBasicDataDrivenController<SharedModel::StoryLinkage> {
public:
    void AssignStoryLinks(std::vector<SharedModel::StoryLinkage> options);
    void CleanOptions() { AssignStoryLinks({}); }
    std::string WhyClosed(const SharedModel::StoryLinkage& option) const;  // "" where it is open
    void SelectFirstOption();
    void FreeOptions();  // the server has refused the one that was chosen
    std::vector<Engine::Handle<MissionButtonSelectController>> StoryOptionButtons() const {
        return Object().GetAllInChildren<MissionButtonSelectController>();
    }
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

}  // namespace Orvane2
