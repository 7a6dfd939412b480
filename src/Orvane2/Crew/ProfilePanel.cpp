#include "Orvane2/Crew/ProfilePanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "Core/Format.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Helpers/SpriteHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/LoanChoice.h"
#include "Orvane2/Sound/SoundManager.h"
#include "Orvane2/Widgets/OwnedResources.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CollectionDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ItemTypes.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/GameSceneController.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::ItemSubType, SharedModel::Ship;

DESCRIBE_COMPONENT(CharacterStatsView, Engine::Component)
    MEMBERS(characterDescription, trainingText, nextLesson, trainingBar, xpBarController, statsScreen)
END

DESCRIBE_COMPONENT(MainCharacterProfile, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(dropdownEntityController, gas, korrin, person, characterCollectionImage, equipmentColumns, abilityIcon,
            abilityName, abilityPoints, profilePanelStateController, characterStatsView, characterInventoryController,
            levelUpScreen, rarity)
    ACTION(DisplayCharacterStatsView)
    ACTION(ExplainAbility)
    ACTION(OnLevelUpPress)
    ACTION(OnBack)
END

// The next level that raises somebody's own figures; the others bring points for the ship.
static int LevelOfNextLesson(const Character& character) {
    Character grown;
    for (grown.Level = character.Level; !grown.IsCharacterStatUpgradeable();) ++grown.Level;
    return grown.Level + 1;
}

void CharacterStatsView::DisplayStatsInfo(const std::shared_ptr<Character>& character) {
    const SharedModel::CharacterDesign& design = character->Design();
    const int used = character->TotalStatUsed(), capacity = design.TrainingCapacity;
    characterDescription->SetText(design.CharacterDesignDescription);
    trainingText->SetText(fmt::format("{}<color=Fog>/{}</color>", used, capacity));
    trainingBar->SetFillPercentage(capacity > 0 ? static_cast<float>(used) / static_cast<float>(capacity) : 0);
    const int lesson = LevelOfNextLesson(*character);
    nextLesson->SetText(lesson > design.MaxCharacterLevel
                            ? ""
                            : Core::FormatText(SharedModel::Translate("Next lesson at level {0}"), lesson));
    xpBarController->AssignCharacter(*character);
    statsScreen->UpdateCharacterStatus(character);
}

// ---- MainCharacterProfile ----

void MainCharacterProfile::OnWake() {
    MenuPanelFullScreen::OnWake();
    dropdownEntityController->RegisterDropdownDelegate(this);
    levelUpScreen->LevelledUp = [this] { CelebrateLevelUp(); };
    characterInventoryController->Dressed = [this] { person->Appear(); };
}

static bool HasOpenSlot(Character& character, std::optional<ItemSubType> type) {
    return type && character.IsOwnedByPlayer() &&
           std::ranges::any_of(character.ListUnlockedEquipmentSlot(), [type](SharedModel::EquipmentTag tag) {
               return EquipmentCellController::EquipmentToItemSubType(tag) == type;
           });
}

void MainCharacterProfile::InitializeWithCharacter(std::shared_ptr<Character> character) {
    _character = std::move(character);
    _shown.Cleanup();
    const auto refresh = [this] { Refresh(); };
    _shown.AddTracker(_character, refresh);
    TrackShipAndCurrencies(_shown, refresh);
    person->Show(_character);
    person->Appear();
    if (auto* const sounds = SoundManager::Instance()) sounds->PlayHealingSound();
    SetProfileCurrentScreen(HasOpenSlot(*_character, _currentInventoryType) ? _screen : ProfilePanelScreen::Stats);
}

void MainCharacterProfile::UpdateSelectionItem(const DropdownDataModel& chosen) {
    if (const std::shared_ptr<Character> member = Deeds::CrewMember(chosen.TargetId)) InitializeWithCharacter(member);
}

// The choice of a new level is made once, when it opens.
void MainCharacterProfile::SetProfileCurrentScreen(ProfilePanelScreen screen) {
    _screen = screen;
    if (screen != ProfilePanelScreen::Equipment) _currentInventoryType.reset();
    Object().Get<PopUpUiController>()->CleanCurrentPopUpPanel();
    profilePanelStateController->UpdateUIState(static_cast<int>(screen));
    if (screen == ProfilePanelScreen::Equipment)
        characterInventoryController->DisplayInventory(_character, *_currentInventoryType);
    Refresh();
}

void MainCharacterProfile::OnBack() {
    if (_screen == ProfilePanelScreen::Stats) HandleClose();
    else DisplayCharacterStatsView();
}

void MainCharacterProfile::DisplayCharacterStatsView() {
    person->Appear();
    SetProfileCurrentScreen(ProfilePanelScreen::Stats);
}

void MainCharacterProfile::DisplayCharacterInventory(ItemSubType type) {
    person->Appear();
    _currentInventoryType = type;
    SetProfileCurrentScreen(ProfilePanelScreen::Equipment);
}

void MainCharacterProfile::OfferThing(const SharedModel::Item& item) {
    DisplayCharacterInventory(item.ItemDesign()->ItemSubType);
    characterInventoryController->Select(&item);
}

void MainCharacterProfile::Refresh() {
    const Ship& ship = PlayersShip();
    const bool hasLeft = _character->IsOwnedByPlayer()
                             ? !_character->IsOnboard(ship)  // nobody is dressed ashore
                             : _character->ShipId == ship.Id && !Deeds::CrewMember(_character->Id);
    if (hasLeft) return CloseMenu();
    using SharedModel::CurrencyType, SharedModel::ParseEntity;
    gas->UpdateUI(ParseEntity(CurrencyType::Gas, ship.TotalGas()));
    korrin->UpdateUI(ParseEntity(CurrencyType::Korrin, ship.TotalKorrin()));
    // Somebody who is not on board is not among those to choose from.
    dropdownEntityController->UpdateSelectionEntity(_character->Id, true);
    dropdownEntityController->SetCustomSelectTitle(GetCharacterDropdownData(*_character));
    ShowWindow();
    if (_screen == ProfilePanelScreen::Stats) characterStatsView->DisplayStatsInfo(_character);
    if (_screen == ProfilePanelScreen::Equipment) characterInventoryController->InventoryPanelUpdate();
}

void MainCharacterProfile::ShowWindow() {
    rarity->SetRarityColor(_character->Design().Rarity);
    const auto* const collection = SharedModel::CollectionDesign::FindById(_character->Design().CollectionDesignId);
    const Asset* const theme = collection ? Asset::FindById(collection->ThemeAssetId) : nullptr;
    characterCollectionImage->Object().SetActive(theme);
    if (theme) LoadAsset(*characterCollectionImage, theme);
    for (const auto& column : equipmentColumns) {
        column->AssignCharacter(*_character, [this](ItemSubType type) { DisplayCharacterInventory(type); });
        column->Select(_currentInventoryType);
    }
    const SharedModel::AbilityDesign* const power = _character->GetCharacterAbility();
    const std::string talent =
        SharedModel::OrBlank(SharedModel::CharacterStatDesign::Get(SharedModel::CharacterStatType::ABILITY))
            .Name.Value();
    abilityIcon->Object().SetActive(power);
    abilityName->SetText(power ? power->Name : SharedModel::Text(SharedModel::Translate("None")));
    abilityPoints->SetText(talent);
    if (!power) return;
    LoadAsset(*abilityIcon, GetAbilityIcon(*power));
    const int training = _character->AbilityImprovement;  // in percent
    abilityPoints->SetText(fmt::format("{} {}{}", talent, _character->Design().AbilityPoint,
                                       training > 0 ? fmt::format(" <color=Glass>+{}%</color>", training) : ""));
}

void MainCharacterProfile::ExplainAbility() {
    const SharedModel::AbilityDesign* const power = _character->GetCharacterAbility();
    if (!power) return;
    std::string description = power->Description.Value();
    if (_character->AbilityLevel() < 1)
        description += "\n\n" + SharedModel::Translate("Works from two stars on. Meet them again at the bar.");
    TenvoEngine::AlertController::ShowBasicAlert(power->Name.Value(), description);
}

// ---- A new level ----

Engine::Routine MainCharacterProfile::OnLevelUpPress() {
    const SharedModel::PurchaseResult purchase = co_await Deeds::PrePurchase(LevelUpCost(*_character), true);
    if (!purchase.IsSuccess || !WhatBlocksLevelUp(*_character).empty()) co_return;
    SetProfileCurrentScreen(ProfilePanelScreen::LevelUp);
    levelUpScreen->AssignCharacter(_character, purchase.FinalCost);
}

void MainCharacterProfile::CelebrateLevelUp() {
    DisplayCharacterStatsView();
    person->UpdateState(CharacterState::LevelUp, {.AnimationLoop = false});
    person->AddCharacterAnimation(StateAnimationType::Idle);
}

void OpenCharacterProfileMenuPanel(int characterId) {
    const std::shared_ptr<Character> member = Deeds::CrewMember(characterId);
    if (!member) return;
    if (member->IsBorrowedCrew()) {
        // Also on the shelf they keep what they have brought along.
        if (!member->IsOnboard(PlayersShip())) member->CharacterLayout = member->PreviousCharacterLayoutJson;
        return OpenLoanProfile(FleetPopupViewType::None, member);
    }
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<MainCharacterProfile>(
        [&](MainCharacterProfile& panel) { panel.InitializeWithCharacter(member); });
}

// Who has nothing there yet comes before all others.
void OpenEquipmentFor(const SharedModel::Item& item) {
    const ItemSubType type = item.ItemDesign()->ItemSubType;
    const Ship& ship = PlayersShip();
    std::shared_ptr<Character> wearer;
    for (const std::shared_ptr<Character>& member : SharedModel::Each(ship.Characters)) {
        if (!member->IsOnboard(ship) || !HasOpenSlot(*member, type)) continue;
        const bool isBare = std::ranges::none_of(member->ListItems(ship), [type](const SharedModel::Item* worn) {
            return SharedModel::OrBlank(worn->ItemDesign()).ItemSubType == type;
        });
        if (!wearer || isBare) wearer = member;
        if (isBare) break;
    }
    if (!wearer) {
        TenvoEngine::AlertController::ShowBasicAlert(item.ItemDesign()->ItemDesignName.Value(),
                                                     "Nobody aboard can wear this yet.");
        return;
    }
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<MainCharacterProfile>(
        [&](MainCharacterProfile& panel) {
            panel.InitializeWithCharacter(wearer);
            panel.OfferThing(item);
        });
}

}  // namespace Orvane2
