#include "Orvane2/Story/StoryOptions.h"

#include <fmt/format.h>

#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Canvas/Layout.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Story/MissionManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Extensions/StringHelper.h"

namespace Orvane2 {

using SharedModel::ParseObject, SharedModel::StoryLinkage, SharedModel::Translate;

DESCRIBE_COMPONENT(MissionButtonSelectController, Engine::Button)
    MEMBERS(frame)
END

DESCRIBE_COMPONENT(StoryDialogueOptionCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(optionText, optionCostLabel, requirementLabel, optionCostUI, optionRewardUI, textHighlightColour,
            resourcesContainer, optionCellButton, looks, cellRewardUIState, cellCostAffordUIState)
END

DESCRIBE_COMPONENT(StoryDialogueOptionController, TenvoEngine::BasicDataDrivenPanel)
END

void MissionButtonSelectController::OnStateChanged(State state, bool atOnce) {
    Button::OnStateChanged(state, atOnce);
    if (frame) frame->SetActive(state == State::Highlighted || state == State::Pressed);
    if (_otherButton) _otherButton->OnStateChanged(state, atOnce);
}

// ---- One ----

static std::string Coloured(std::string_view words, Engine::Color colour) {
    return fmt::format("<color={}>{}</color>", colour.ToHex(), Translate(words));
}

// "shipLevel:3" reads "Ship Level 3", with its number in the colour.
static std::string Needed(std::string_view requirement, Engine::Color colour) {
    std::string spaced;
    for (const char letter : TenvoEngine::FirstCharToUpper(requirement)) {
        if (letter >= 'A' && letter <= 'Z') spaced += ' ';
        spaced += letter;
    }
    const auto [words, rest] = TenvoEngine::GetNonLetterSubstring(Core::Trim(spaced));
    return Translate(words) + " " + Coloured(std::string_view(rest).substr(rest.starts_with(':')), colour);
}

void StoryDialogueOptionCell::UpdateUi(const StoryLinkage& option, int) {
    optionText->SetText(Translate(option.OptionTitle));
    const auto costs = ParseObject::Parse(option.CostString).GetAllCostRewards(), gains = GainsOf(option.RewardString);
    requirementLabel->Object().SetActive(!option.VisibleString.IsNullOrEmpty());
    requirementLabel->SetText(Needed(option.VisibleString, textHighlightColour) + (costs.empty() ? "" : ","));
    resourcesContainer->SetActive(!costs.empty());
    optionCostLabel->SetText(Coloured("Cost:", textHighlightColour));
    if (!costs.empty()) optionCostUI->UpdateUI(costs, &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    cellRewardUIState->UpdateUIState(!gains.empty(), true);
    optionRewardUI->UpdateRewards(gains);
    ShowWhetherOpen();
}

void StoryDialogueOptionCell::OnRectangleChanged() {
    const auto* const list = Object().Parent()->Get<Engine::StackLayout>();
    if (looks && list) looks->UpdateUIState(list->IsVertical, false);
}

void StoryDialogueOptionCell::ShowWhetherOpen() {
    const std::string reason = Object().GetInParents<StoryDialogueOptionController>()->WhyClosed(Data());
    interactable = reason.empty();
    cellCostAffordUIState->UpdateUIState(!interactable, true);
    optionCellButton->SetReason(reason);
}

// ---- All ----

TenvoEngine::ResourcesCostUIController::Costs GainsOf(std::string_view reward) {
    const ParseObject parts = ParseObject::Parse(reward);
    auto gains = parts.GetAllCostRewards();
    if (parts.Xp() > 0)
        gains.push_back(std::make_shared<SharedModel::ParseEntity>(SharedModel::CurrencyType::XP, parts.Xp()));
    return gains;
}

void StoryDialogueOptionController::AssignStoryLinks(std::vector<StoryLinkage> options) {
    Object().SetActive(!options.empty());
    UpdateData(std::move(options));
}

std::string StoryDialogueOptionController::WhyClosed(const StoryLinkage& option) const {
    const SharedModel::Ship& ship = PlayersShip();
    if (MissionManager::IsWayOut(option) || option.IsOpen(CellDatas(), ship)) return "";
    if (!ship.CheckRequirementString(option.VisibleString)) return Translate("You are not ready for this yet.");
    return Translate(ship.HasEnoughItems(option.CostString) ? "You have made up your mind."
                                                            : "You cannot afford this.");
}

void StoryDialogueOptionController::FreeOptions() {
    for (const auto& cell : Object().GetAllInChildren<StoryDialogueOptionCell>()) cell->ShowWhetherOpen();
}

void StoryDialogueOptionController::SelectFirstOption() {
    if (CellDatas().empty())
        return Core::LogWarning("Trying to select first option when story linkages is not initialised");
    StoryDialogueOptionCell& first = *Object().GetInChildren<StoryDialogueOptionCell>();
    if (first.interactable) first.CellClicked();
}

void StoryDialogueOptionController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    cell.interactable = false;  // until the server has answered
    MissionManager::Instance()->SelectOption(dynamic_cast<StoryDialogueOptionCell&>(cell).Data());
}

}  // namespace Orvane2
