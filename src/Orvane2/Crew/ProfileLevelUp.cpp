#include "Orvane2/Crew/ProfileLevelUp.h"

#include <fmt/format.h>

#include <map>

#include "Core/Format.h"
#include "Core/Strings.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/CrewOperations.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/ReserveManager.h"
#include "SharedModel/BLLs/CharacterBLL.h"
#include "SharedModel/Helpers/NumberHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CharacterLevelDesign.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Extensions/StringHelper.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::CharacterStatDesign, SharedModel::NumberHelper, SharedModel::Translate;
using SharedModel::TutorialGuideActionType;

DESCRIBE_COMPONENT(XPBarController, Engine::Component)
    MEMBERS(levelText, xpValue, xpBar, levelUpButton, blocked, resourceCostController)
END

DESCRIBE_COMPONENT(StatSelectionCell, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(statTitle, statDescription, statIcon, frame)
END

DESCRIBE_COMPONENT(StatSelectionCellController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(ProfileLevelUpScreen, Engine::Component)
    MEMBERS(statSelectionCellController, title, levelUpDescription, statsScreen, confirmButton)
    ACTION(OnConfirmPress)
END

SharedModel::ParseObject LevelUpCost(const Character& character) {
    SharedModel::ParseObject cost;
    cost.AddGas(character.CalculateUpgradeGasCost(PlayersShip()));
    return cost;
}

std::string WhatBlocksLevelUp(const Character& character) {
    const SharedModel::Rarity rarity = character.Design().Rarity;
    int needed;
    if (!character.IsOwnedByPlayer()) return Translate("On loan from your fleet.");
    if (!SharedModel::CharacterLevelDesign::GetNextLevelDesignRequirement(character.Level, rarity))
        return Translate("Knows everything there is to know.");
    if (!character.GetCanLevelUp(needed))
        return fmt::format("{} {}", NumberHelper::ToFormattedString(needed - character.Xp, true),
                           Translate("XP to the next level. Victories bring it."));
    if (!SharedModel::CharacterBLL::HasMoreToLearn(PlayersShip(), character))
        return Translate("Needs a larger ship to learn more.");
    return "";
}

void XPBarController::AssignCharacter(const Character& character) {
    const int now = character.ScaledCurrentXp(), all = character.ScaledXpToNextLevel();
    const bool isLast = all <= 0;
    levelText->SetText(LevelText(character.Level) +
                       fmt::format("<color=Fog>/{}</color>", character.Design().MaxCharacterLevel));
    xpValue->SetText(isLast ? ""
                            : fmt::format("{}<color=Fog>/{}</color>", NumberHelper::ToFormattedString(now, true),
                                          NumberHelper::ToFormattedString(all, true)));
    xpBar->SetFillPercentage(isLast ? 1 : static_cast<float>(now) / static_cast<float>(all));

    const std::string reason = WhatBlocksLevelUp(character);
    if (blocked) {
        blocked->Object().SetActive(!reason.empty());
        blocked->SetText(reason);
    }
    if (!levelUpButton) return;
    levelUpButton->Object().SetActive(reason.empty());
    resourceCostController->UpdateUI(LevelUpCost(character), &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
}

// ---- The choice ----

void StatSelectionCell::UpdateUi(const StatChoice& choice, int) {
    const CharacterStatDesign& stat = *choice.Design;
    const AssetConfig& assets = ConfigAsset<AssetConfig>();
    LoadAsset(*statIcon, stat.StatusType == SharedModel::StatusType::POINT
                             ? assets.GetPointSpriteAsset(stat.Id)
                             : assets.GetStatusSprite(stat.ToCharacterStatType()));
    statTitle->SetText(fmt::format("{} <color=Glass>+{}</color>", stat.Name.Value(), choice.Points));
    statDescription->SetText(Core::FormatText(Translate("Increase {0} by {1}."), stat.ShortName, choice.Points) + " " +
                             stat.Description.Value());
}

const CharacterStatDesign* StatSelectionCellController::CurrentSelectedStatDesign() const {
    const auto index = static_cast<size_t>(CurSelectedIndex);
    return index < CellDatas().size() ? CellDatas()[index].Design : nullptr;
}

void StatSelectionCellController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    ChoiceChanged();
    Others().Guide->PlayerActionIn(TutorialGuideActionType::SelectStatIncrease);
}

void ProfileLevelUpScreen::OnWake() {
    statSelectionCellController->ChoiceChanged.Add([this] { ShowChoice(); });
}

void ProfileLevelUpScreen::OnDisable() {
    if (auto* const reserves = ReserveManager::Instance()) reserves->ReleaseResource(std::exchange(_reserved, {}));
}

void ProfileLevelUpScreen::SetCostAside() {
    _reserved =
        ReserveManager::Instance()->ReserveOutgoingObjectsValue(_cost, "CharacterLevelUp", ReleaseMode::OnAnyAPIState);
}

static std::map<int, bool> isAsking;  // by crew member

// To its end, also where the player leaves the page and comes back: the same level is not asked for again.
static Engine::Operation<bool> AskForLevel(int characterId, int statId, std::vector<int> reserved) {
    const Asking asking(isAsking[characterId]);
    const bool isDone = (co_await LevelUpCharacter(characterId, statId, std::move(reserved))).IsSuccess;
    if (isDone) Others().Guide->PlayerActionIn(TutorialGuideActionType::LevelUpConfirm);
    co_return isDone;
}

// Points for the whole ship grow with the level that is reached.
static int PointsOf(const CharacterStatDesign& bonus, const Character& character) {
    Character grown;
    grown.CharacterDesignId = character.CharacterDesignId;
    grown.Level = character.Level + 1;
    return std::max(grown.CalculateResearchOrTrainingPoint(bonus.Id), 1);
}

void ProfileLevelUpScreen::AssignCharacter(std::shared_ptr<Character> character, const SharedModel::ParseObject& cost) {
    _character = std::move(character), _cost = cost;
    _changes.Cleanup();
    _changes.AddTracker(_character, [this, level = _character->Level] {
        if (IsActive() && _character->Level != level && LevelledUp) LevelledUp();  // on its way before, or elsewhere
    });
    SetCostAside();
    std::vector<StatChoice> choices;
    for (const CharacterStatDesign* const stat : _character->GetStatUpChoices())
        if (stat) choices.push_back({stat, PointsOf(*stat, *_character)});
    title->SetText(fmt::format("{} {}", Translate("Level"), _character->Level + 1));
    levelUpDescription->SetText(
        Core::FormatText(Translate("Please choose one of the {0} bonuses"),
                         Core::Lower(Translate(TenvoEngine::NumberToText(static_cast<int>(choices.size()))))));
    statSelectionCellController->CurSelectedIndex = -1;
    statSelectionCellController->UpdateData(std::move(choices));
    ShowChoice();
    if (isAsking[_character->Id]) AwaitAnswer();
    Others().Guide->PlayerActionIn(TutorialGuideActionType::OpenLevelUpPanel);
}

// What was asked for before the player came back may be refused.
Engine::Routine ProfileLevelUpScreen::AwaitAnswer() {
    co_await Engine::Until([id = _character->Id] { return !isAsking[id]; });
    ShowChoice();
}

void ProfileLevelUpScreen::ShowChoice() {
    const CharacterStatDesign* const chosen = statSelectionCellController->CurrentSelectedStatDesign();
    confirmButton->SetInteractable(chosen && !isAsking[_character->Id]);
    StatChanges changes;
    const bool isSkill = chosen && chosen->StatusType != SharedModel::StatusType::POINT;
    if (isSkill) changes.Set(chosen->Id, 1);
    statsScreen->UpdateCharacterStatus(_character, std::move(changes));
    if (isSkill) statsScreen->ScrollStatListToStatType(chosen->StatusType);
}

// What is set aside goes with the request, and ends with it. After a refusal the player may try again.
Engine::Routine ProfileLevelUpScreen::OnConfirmPress() {
    const CharacterStatDesign* const chosen = statSelectionCellController->CurrentSelectedStatDesign();
    if (!chosen || isAsking[_character->Id]) co_return;
    confirmButton->SetInteractable(false);
    const bool isDone = co_await AskForLevel(_character->Id, chosen->Id, std::exchange(_reserved, {}));
    confirmButton->SetInteractable(true);
    if (!isDone) {
        SetCostAside();
        co_return;
    }
    if (LevelledUp) LevelledUp();
}

}  // namespace Orvane2
