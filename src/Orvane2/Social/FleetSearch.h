#pragma once
#include "Engine/Canvas/Widgets.h"
#include "TenvoEngine/Lists/GenericDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace SharedModel {
struct Alliance;
}

namespace Orvane2 {

class CharacterEntityUI;
class FleetProfileView;

using FoundFleet = std::shared_ptr<SharedModel::Alliance>;

class FleetSearchScrollCellController : public TenvoEngine::GenericDataDrivenCellController<FoundFleet> {
public:
    Engine::Handle<FleetProfileView> profile;
    Engine::Handle<Engine::Label> termsText;                             // why one may move in, or not
    Engine::Handle<TenvoEngine::MultiUIStateController> selectionState;  // 1 while selected
    COMPONENT

protected:
    void EnableSelectionUi(bool selected) override { selectionState->UpdateUIState(selected); }
    void UpdateUi(const FoundFleet& fleet) override;
};

class FleetSearchScrollViewController : public TenvoEngine::GenericDataDrivenController<FoundFleet> {
public:
    COMPONENT
};

// Each fleet is a house on the quay.
class FleetSearchMenuPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "FleetSearchMenuPanel";

    Engine::Handle<Engine::Label> ownTrophies;
    Engine::Handle<Engine::TextField> searchInput;
    Engine::Handle<FleetSearchScrollViewController> resultList;
    Engine::Handle<Engine::Object> details;      // of the chosen fleet
    Engine::Handle<CharacterEntityUI> newcomer;  // the player, with their armchair
    Engine::Handle<FleetProfileView> profile;
    Engine::Handle<Engine::Button> joinButton;
    Engine::Handle<Engine::Label> joinText, fullText;  // where the button would be stands why there is none
    Engine::Handle<Engine::Label> noneText;            // in place of the list, where nothing is found

    void OnSearchChanged();
    void Search(double pause);  // for what is written there
    Engine::Routine OnJoinClicked();
    void ShowMenu() override;
    void OnWake() override;
    COMPONENT

private:
    Engine::Routine SearchAlliances(std::string name, double pause);
    void Choose(const FoundFleet& fleet);

    FoundFleet _chosen;
    Engine::Routine _search;
};

}  // namespace Orvane2
