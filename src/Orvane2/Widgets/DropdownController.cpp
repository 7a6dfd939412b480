#include "Orvane2/Widgets/DropdownController.h"

#include <algorithm>

#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Helpers/LevelText.h"
#include "SharedModel/DesignManagers/CharacterManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/CollectionDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using namespace TenvoEngine;
using Engine::Handle;

DESCRIBE_COMPONENT(CharacterStarsController, Engine::Component)
    MEMBERS(filled, empty)
END

DESCRIBE_COMPONENT(DropdownTitleContentUI, Engine::Component)
    MEMBERS(defaultIconSpr, icon, currentSelectionTitle, currentSelectionSubTitle, characterStarsController)
END

DESCRIBE_COMPONENT(DropdownBasicCellController, GenericBasicDataDrivenCellController<DropdownDataModel>)
    MEMBERS(dropdownTitleContentUI, frame)
END

DESCRIBE_COMPONENT(DropdownBasicScrollViewController, GenericBasicDataDrivenController<DropdownDataModel>)
END

DESCRIBE_COMPONENT(DropdownController, Engine::Component)
    MEMBERS(displayModeOnly, dropdownState, displayState, uiNavigateLr, dropboxBasicScrollViewController,
            dropdownTitleContentUI, flyout)
    ACTION(ToggleDropdown)
    ACTION(OnDropdownClicked)
END

DESCRIBE_COMPONENT(DropdownEntityController, DropdownController)
    MEMBERS(dropdownObjectType)
END

// ---- What there is to choose from ----

DropdownDataModel GetRoomDropdownDataModel(const SharedModel::Room& room) {
    const SharedModel::RoomDesign& design = room.Design();
    return {.TargetName = design.RoomNameOnly(),
            .TargetSubName = LevelText(design.Level),
            .TargetId = room.Id,
            .IconAsset = Asset::FindById(design.LogoAssetId)};
}

std::vector<DropdownDataModel> GetRoomDropdownDataCollection() {
    std::vector<DropdownDataModel> choices;
    const auto ship = SharedModel::Services().Client->Ship();
    if (!ship || !ship->ActiveLayout()) return choices;
    for (const auto& place : ship->ActiveLayout()->DeployedRooms())
        if (const SharedModel::Room* const room = ship->GetRoom(place->Id); room && room->RoomDesign())
            choices.push_back(GetRoomDropdownDataModel(*room));
    return choices;
}

DropdownDataModel GetCharacterDropdownData(const SharedModel::Character& character) {
    const SharedModel::CharacterDesign& design = SharedModel::OrBlank(character.CharacterDesign());
    const auto* const collection = SharedModel::CollectionDesign::FindById(design.CollectionDesignId);
    return {.TargetName = character.FullName(),
            .TargetSubName = LevelText(character.Level),
            .TargetId = character.Id,
            .IconAsset = collection ? Asset::FindById(collection->IconAssetId) : nullptr,
            .Rarity = design.Rarity,
            .StarCount = character.Stars,
            .MaxStarCount = design.GetMaximumStar()};
}

std::vector<DropdownDataModel> GetCharacterDropdownDatas() {
    std::vector<DropdownDataModel> choices;
    for (const auto& character : SharedModel::CharacterManager::GetDeployedCharacter())
        choices.push_back(GetCharacterDropdownData(*character));
    return choices;
}

void DropdownCustomEntity::UpdateSelectionItem(const DropdownDataModel& chosen) {
    CurrentTargetId = chosen.TargetId;
    if (const auto changed = SelectionChangedDelegate) changed(chosen);
}

// ---- How a choice looks ----

void CharacterStarsController::AssignCharacterStars(int starCount, int maxStarCount) {
    int i = 0;
    for (const auto& star : Object().Children()) {
        star->SetActive(i < std::max(starCount, maxStarCount));
        star->Get<Engine::Image>()->SetColor(i++ < starCount ? filled : empty);
    }
}

void DropdownTitleContentUI::UpdateUI(const DropdownDataModel& choice) {
    SetCustomTitle(choice.TargetName);
    currentSelectionSubTitle->SetText(choice.TargetSubName);
    icon->Object().SetActive(choice.IconAsset || !defaultIconSpr.IsNullOrEmpty());
    if (choice.IconAsset) LoadAsset(*icon, choice.IconAsset);
    else icon->SetPicture(defaultIconSpr);
    const bool hasStars = choice.Rarity != SharedModel::Rarity::None;
    // Where there is no room for them, a screen turns them off.
    characterStarsController->Object().SetActive(hasStars && characterStarsController->IsEnabled());
    if (hasStars) characterStarsController->AssignCharacterStars(choice.StarCount, choice.MaxStarCount);
}

void DropdownBasicScrollViewController::CellClicked(BaseScrollCellController& cell) {
    GenericBasicDataDrivenController::CellClicked(cell);
    if (CurSelectedIndex >= 0) OnAIDropBoxCellSelected(CurSelectedIndex);
}

// ---- DropdownController ----

void DropdownController::OnWake() {
    const auto listen = [self = Handle<DropdownController>(this)](auto&& event, auto act) {
        event.Add([self, act](auto value) {
            if (self) act(*self, value);
        });
    };
    listen(dropboxBasicScrollViewController->OnAIDropBoxCellSelected, [](DropdownController& self, int index) {
        Theme::PlaySound("RoomSelection");
        self._active = false;
        self.Choose(index);
    });
    if (uiNavigateLr)
        listen(uiNavigateLr->OnNavigateUpdate, [](DropdownController& self, int index) { self.Choose(index); });
    flyout->head = &Object();
    listen(flyout->Toggled, [](DropdownController& self, bool isOpen) {
        if (std::exchange(self._active, isOpen) != isOpen) self.RefreshUI();  // by a tap beside the list
    });
}

void DropdownController::OnStart() {
    _init = true;
    RefreshUI();
    UpdateDisplayModeOnly(displayModeOnly);
}

void DropdownController::Initialise(std::vector<DropdownDataModel> choices, int index) {
    AIDropBoxDatas = std::move(choices);
    CurrentSelectionIndex = index;
}

void DropdownController::UpdateUI(std::vector<DropdownDataModel> choices, int index) {
    Initialise(std::move(choices), index);
    RefreshUI();
}

void DropdownController::ToggleDropdown() {
    _active = !_active;
    RefreshUI();
}

void DropdownController::OnDropdownClicked() {
    Theme::PlaySound("RoomSelection");
    ToggleDropdown();
}

void DropdownController::RefreshUI() {
    if (!_init) return;
    const int count = static_cast<int>(AIDropBoxDatas.size());
    dropdownState->UpdateUIState(_active ? 1 : 0);
    if (_active) {
        dropboxBasicScrollViewController->CurSelectedIndex = CurrentSelectionIndex;
        dropboxBasicScrollViewController->UpdateData(AIDropBoxDatas);
    }
    flyout->Show(_active);
    if (CurrentSelectionIndex >= 0 && CurrentSelectionIndex < count)
        SetCustomSelectTitle(AIDropBoxDatas[static_cast<size_t>(CurrentSelectionIndex)]);
    if (!uiNavigateLr) return;
    ShowArrows();
    uiNavigateLr->Initialize(CurrentSelectionIndex, count);
    uiNavigateLr->Refresh();
}

// Where there is something to choose from, unless a screen without room for them has turned them off.
void DropdownController::ShowArrows() {
    if (_init && uiNavigateLr) uiNavigateLr->Object().SetActive(AIDropBoxDatas.size() > 1 && uiNavigateLr->IsEnabled());
}

void DropdownController::Choose(int index) {
    if (index < 0 || index >= static_cast<int>(AIDropBoxDatas.size())) return;
    CurrentSelectionIndex = index;
    const DropdownDataModel chosen = AIDropBoxDatas[static_cast<size_t>(index)];  // who hears of it may bring others
    OnDropdownItemSelected(chosen);
    if (TargetDelegate) TargetDelegate->UpdateSelectionItem(chosen);
    RefreshUI();
}

// ---- DropdownEntityController ----

void DropdownEntityController::UpdateSelectionEntity(int targetId, bool refresh) {
    _currentTargetId = targetId;
    if (refresh) RefreshUI();
}

void DropdownEntityController::Choose(int index) {
    _currentTargetId.reset();
    DropdownController::Choose(index);
}

void DropdownEntityController::RefreshUI() {
    RefreshData();
    DropdownController::RefreshUI();
}

// What was chosen stays so where others have come or gone before it.
void DropdownEntityController::RefreshData() {
    if (!_currentTargetId && CurrentSelectionIndex >= 0 && CurrentSelectionIndex < std::ssize(AIDropBoxDatas))
        _currentTargetId = AIDropBoxDatas[static_cast<size_t>(CurrentSelectionIndex)].TargetId;
    if (dropdownObjectType == DropdownObjectType::Room) AIDropBoxDatas = GetRoomDropdownDataCollection();
    if (dropdownObjectType == DropdownObjectType::Character) AIDropBoxDatas = GetCharacterDropdownDatas();
    if (dropdownObjectType == DropdownObjectType::Custom)
        if (auto* const entity = dynamic_cast<IDropdownCustomEntity*>(TargetDelegate.TryGet()))
            AIDropBoxDatas = entity->GetDropdownDataModel();
    if (!_currentTargetId) return;
    const auto found = std::ranges::find(AIDropBoxDatas, *_currentTargetId, &DropdownDataModel::TargetId);
    CurrentSelectionIndex = found == AIDropBoxDatas.end() ? -1 : static_cast<int>(found - AIDropBoxDatas.begin());
    _currentTargetId.reset();
}

}  // namespace Orvane2
