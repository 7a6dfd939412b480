#pragma once
#include <array>

#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Crew/ProfileStats.h"
#include "Orvane2/Widgets/RarityUIController.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

// Who goes down, and in which order: the first stands in front.
namespace Orvane2 {

ENUM(CrewSelectCellSelectState, NotSelected = 0, Selected = 1, Assigned = 2)

struct CrewSelectRow {
    std::shared_ptr<SharedModel::Character> Crew;
    CrewSelectCellSelectState State = CrewSelectCellSelectState::NotSelected;
    int Place = -1;  // in the party
};

class CrewSelectScrollCell : public TenvoEngine::GenericBasicDataDrivenCellController<CrewSelectRow> {
public:
    Engine::Handle<CharacterHead> head;
    Engine::Handle<Engine::Label> characterName, characterLevel, characterAssignmentIndexLabel;
    Engine::Handle<Engine::Object> frame, assigned;
    Engine::Handle<RarityUIController> characterRarityUIController;
    COMPONENT

protected:
    void UpdateUi(const CrewSelectRow& row, int index) override;
};

class CrewSelectScrollController : public TenvoEngine::GenericBasicDataDrivenController<CrewSelectRow> {
public:
    std::function<void(const std::shared_ptr<SharedModel::Character>&)> Tapped;
    void CellClicked(TenvoEngine::BaseScrollCellController& cell) override;
    COMPONENT
};

// A place in the party.
class CrewAssignCell : public Engine::Component {
public:
    Engine::Handle<CharacterEntityUI> person;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> crewAssignUIStateController;  // 0 is free, 1 is taken
    Engine::Handle<RarityUIController> crewRarityUIController;
    void AssignCrew(const std::shared_ptr<SharedModel::Character>& character);  // null frees it
    COMPONENT
};

class GroundBattleCharacterSelectPanel : public TenvoEngine::MenuPanelFullScreen {
public:
    static constexpr const char* TemplatePath = "GroundBattleCharacterSelect";

    Engine::Handle<CrewSelectScrollController> crewSelectScrollController;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> rhsUIStateController;  // 1 shows the selected crew member
    Engine::Handle<CharacterEntityUI> person;
    Engine::Handle<StatsScreen> selectedCrewStatsPanel;
    Engine::Handle<RarityUIController> crewStatsRarityUIController;
    Engine::Handle<Engine::Label> missionDescription, statsCharacterNameLabel, statsCharacterLevelLabel;
    std::vector<Engine::Handle<CrewAssignCell>> crewAssignCells;
    Engine::Handle<Engine::Button> deployButton;

    // With their ids, from front to back. Whoever opened the panel closes it when they are on their way.
    std::function<void(std::vector<int>)> DeployAction;

    void Init(const Core::Text& description, int places);  // no more than so many can go; 0 sets no limit
    void OnCrewAssignCellClick(int index);                 // the selected one takes this place
    void OnDeploymentPositionClick(int index);             // whoever has it stays here
    void OnDeployClick();
    void OnCloseButtonClick();
    void OnWake() override;
    COMPONENT

private:
    void SetSelectedCrew(std::shared_ptr<SharedModel::Character> character);
    int PlaceOf(const SharedModel::Character& character) const;  // -1 for nobody of the party
    void UpdateUI();

    std::shared_ptr<SharedModel::Character> _currentSelectedCrew;
    std::array<std::shared_ptr<SharedModel::Character>, 4> _assignedCharacters;
};

}  // namespace Orvane2
