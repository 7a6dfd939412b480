#include "Orvane2/GroundBattle/CharacterSelectPanel.h"

#include <algorithm>

#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::Translate;

DESCRIBE_COMPONENT(CrewSelectScrollCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(head, characterName, characterLevel, characterAssignmentIndexLabel, frame, assigned,
            characterRarityUIController)
END

DESCRIBE_COMPONENT(CrewSelectScrollController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(CrewAssignCell, Engine::Component)
    MEMBERS(person, crewAssignUIStateController, crewRarityUIController)
END

DESCRIBE_COMPONENT(GroundBattleCharacterSelectPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(crewSelectScrollController, rhsUIStateController, person, selectedCrewStatsPanel,
            crewStatsRarityUIController, missionDescription, statsCharacterNameLabel, statsCharacterLevelLabel,
            crewAssignCells, deployButton)
    ACTION(OnCrewAssignCellClick)
    ACTION(OnDeploymentPositionClick)
    ACTION(OnDeployClick)
    ACTION(OnCloseButtonClick)
END

void CrewSelectScrollCell::UpdateUi(const CrewSelectRow& row, int) {
    head->Show(row.Crew);
    characterName->SetText(row.Crew->FullName());
    characterLevel->SetText(LevelText(row.Crew->Level));
    characterRarityUIController->SetRarityColor(row.Crew->Design().Rarity);
    frame->SetActive(row.State == CrewSelectCellSelectState::Selected);
    assigned->SetActive(row.Place >= 0);
    characterAssignmentIndexLabel->SetText(std::to_string(row.Place + 1));
}

void CrewSelectScrollController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    Tapped(dynamic_cast<CrewSelectScrollCell&>(cell).Data().Crew);
}

void CrewAssignCell::AssignCrew(const std::shared_ptr<Character>& character) {
    crewAssignUIStateController->UpdateUIState(character ? 1 : 0, true);
    if (!character) return;
    crewRarityUIController->SetRarityColor(character->Design().Rarity);
    person->Show(character);
}

// ---- The panel ----

void GroundBattleCharacterSelectPanel::OnWake() {
    MenuPanelFullScreen::OnWake();
    crewSelectScrollController->Tapped = [this](const std::shared_ptr<Character>& character) {
        SetSelectedCrew(_currentSelectedCrew == character ? nullptr : character);
    };
}

void GroundBattleCharacterSelectPanel::Init(const Core::Text& description, int places) {
    missionDescription->SetText(description);
    for (size_t i = 0; i < crewAssignCells.size(); ++i)
        crewAssignCells[i]->Object().SetActive(places < 1 || static_cast<int>(i) < places);
    UpdateUI();
}

void GroundBattleCharacterSelectPanel::SetSelectedCrew(std::shared_ptr<Character> character) {
    _currentSelectedCrew = std::move(character);
    rhsUIStateController->UpdateUIState(_currentSelectedCrew ? 1 : 0);
    if (_currentSelectedCrew) {
        person->Show(_currentSelectedCrew);
        statsCharacterNameLabel->SetText(_currentSelectedCrew->FullName());
        statsCharacterLevelLabel->SetText(LevelText(_currentSelectedCrew->Level));
        selectedCrewStatsPanel->UpdateCharacterStatus(_currentSelectedCrew);
        crewStatsRarityUIController->SetRarityColor(_currentSelectedCrew->Design().Rarity);
    }
    UpdateUI();
}

int GroundBattleCharacterSelectPanel::PlaceOf(const Character& character) const {
    const auto found = std::ranges::find_if(
        _assignedCharacters, [&](const auto& assigned) { return assigned && assigned->Id == character.Id; });
    return found == _assignedCharacters.end() ? -1 : static_cast<int>(found - _assignedCharacters.begin());
}

// Whoever had the place takes that of the other one, if there was any.
void GroundBattleCharacterSelectPanel::OnCrewAssignCellClick(int index) {
    if (!_currentSelectedCrew) return OnDeploymentPositionClick(index);
    const int before = PlaceOf(*_currentSelectedCrew);
    auto& place = _assignedCharacters.at(static_cast<size_t>(index));
    if (before >= 0) std::swap(_assignedCharacters[static_cast<size_t>(before)], place);
    else place = _currentSelectedCrew;
    UpdateUI();
}

void GroundBattleCharacterSelectPanel::OnDeploymentPositionClick(int index) {
    _assignedCharacters.at(static_cast<size_t>(index)) = nullptr;
    UpdateUI();
}

void GroundBattleCharacterSelectPanel::UpdateUI() {
    const SharedModel::Ship& ship = PlayersShip();
    std::vector<CrewSelectRow> rows;
    for (const std::shared_ptr<Character>& member : SharedModel::Each(ship.Characters)) {
        if (!member->IsOnboard(ship) || member->IsOwnCrewDonatedToFleet()) continue;
        using enum CrewSelectCellSelectState;
        const int place = PlaceOf(*member);
        rows.push_back({member,
                        place >= 0                       ? Assigned
                        : member == _currentSelectedCrew ? Selected
                                                         : NotSelected,
                        place});
    }
    crewSelectScrollController->UpdateData(std::move(rows));
    for (size_t i = 0; i < crewAssignCells.size(); ++i) crewAssignCells[i]->AssignCrew(_assignedCharacters.at(i));
    const bool isAnybody = std::ranges::any_of(_assignedCharacters, [](const auto& one) { return one != nullptr; });
    deployButton->Object().Get<TenvoEngine::DisabledReason>()->SetReason(
        isAnybody ? "" : Translate("Pick somebody, and give them a place."));
}

void GroundBattleCharacterSelectPanel::OnDeployClick() {
    std::vector<int> party;
    for (const auto& character : _assignedCharacters)
        if (character) party.push_back(character->Id);
    if (!party.empty()) DeployAction(std::move(party));
}

void GroundBattleCharacterSelectPanel::OnCloseButtonClick() {
    if (_currentSelectedCrew) return SetSelectedCrew(nullptr);
    HandleClose();
}

}  // namespace Orvane2
