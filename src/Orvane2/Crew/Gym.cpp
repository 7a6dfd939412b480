#include "Orvane2/Crew/Gym.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>

#include "Core/Format.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/TrainingOperations.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Characters/Exercises.h"
#include "Orvane2/Crew/GymGains.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/TrainingDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using SharedModel::Character, SharedModel::ParseObject, SharedModel::TrainingDesign, SharedModel::Translate;

DESCRIBE_COMPONENT(GymTrainingStatGridCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(statIconImg, statValueTxt)
END

DESCRIBE_COMPONENT(GymTrainingStatGridViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(GymTrainingCellViewController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(uiState, trainingStatGridViewController, resourcesCostUIController, purchaseCostUIController, rushCostUi)
    MEMBERS(trainingNameText, trainingDescriptionText, trainingProfileImg, durationView, btnTrainingOptionBtnContainer)
    MEMBERS(btnTrainingStart, tired, trainingProgress)
    ACTION(OnStartTrainingClicked)
    ACTION(OnCancelClicked)
    ACTION(OnRushTrainingClicked)
END

DESCRIBE_COMPONENT(GymTrainingScrollViewController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(GymMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(person, characterStatScreen, trainingCapacityProgress, dropdownController, trainingScrollViewController)
END

// ---- What a training can bring ----

void GymTrainingStatGridCellController::UpdateUi(const SharedModel::TrainingActionDesign* const& action, int) {
    const SharedModel::CharacterStatDesign& stat = SharedModel::OrBlank(action->CharacterStatDesign());
    const bool isPoint = stat.StatusType == SharedModel::StatusType::POINT;
    const AssetConfig& assets = ConfigAsset<AssetConfig>();
    LoadAsset(*statIconImg,
              isPoint ? assets.GetPointSpriteAsset(stat.Id) : assets.GetStatusSprite(stat.ToCharacterStatType()));
    statValueTxt->SetText(fmt::format(isPoint ? fmt::runtime("+{}") : fmt::runtime("≤{}%"), action->MaximumValue));
}

// ---- A training ----

bool GymTrainingCellViewController::IsRunning() const {
    return CurData.Character->IsTraining() && CurData.Character->TrainingDesignId == CurData.Design->Id;
}

void GymTrainingCellViewController::UpdateUi(const GymTraining& training, int) {
    const TrainingDesign& design = *training.Design;
    trainingNameText->SetText(design.TrainingName);
    trainingDescriptionText->SetText(design.TrainingDescription);
    LoadAsset(*trainingProfileImg, Asset::FindById(design.ProfileImageAssetId));
    const ParseObject cost = ParseObject::Parse(design.CostString);
    for (const auto& shown : {resourcesCostUIController, purchaseCostUIController})
        shown->UpdateUI(cost, &TenvoEngine::ResourcesCostUIConfig::ResoucesCheck);
    durationView->UpdateRemainTime(design.Duration);
    trainingStatGridViewController->UpdateData(design.GetTrainingActionDesigns());
    UpdateCellState(_curCellState);
}

void GymTrainingCellViewController::UpdateCellState(GymTrainingCellState state) {
    _curCellState = state;
    const bool isOpen = state == GymTrainingCellState::Unfold, isRunning = IsRunning();
    uiState->UpdateUIState(static_cast<int>(state), true);
    durationView->Object().SetActive(!isRunning);
    trainingProgress->Object().SetActive(isRunning);
    btnTrainingOptionBtnContainer->SetActive(isRunning && !CurData.Character->IsTrainingFinishedFromClient());
    trainingStatGridViewController->Object().SetActive(isRunning || isOpen);
    resourcesCostUIController->Object().SetActive(!isRunning && !isOpen);
    btnTrainingStart->Object().SetActive(!isRunning && isOpen);
    const Character& character = *CurData.Character;
    btnTrainingStart->SetReason(character.TotalStatUsed() < character.Design().TrainingCapacity
                                    ? ""
                                    : Translate("They have learnt all that training can teach them."));
    tired->SetActive(!character.IsTraining() && isOpen && character.CurrentFatigue() > 0);
    _progress.Stop();
    if (isRunning) _progress = UpdateTrainingProgress();
}

Engine::Routine GymTrainingCellViewController::UpdateTrainingProgress() {
    const std::shared_ptr<Character> character = CurData.Character;
    const double duration = std::max(CurData.Design->Duration, 1);
    for (double left; (left = character->TrainingTimeRemaining()) > 0; co_await Engine::Wait(1)) {
        trainingProgress->SetCurrentBarProgress(static_cast<float>(std::clamp(1 - left / duration, 0.0, 1.0)));
        trainingProgress->barText->SetText(Core::FormatText(
            Translate("{0} left"), SharedModel::DateTimeHelper::ToReadableDateString(std::floor(left))));
        rushCostUi->UpdateUI(character->RushTrainingCost());
    }
    trainingProgress->SetCurrentBarProgress(1);
    trainingProgress->barText->SetText(Translate("Training Finished"));
    btnTrainingOptionBtnContainer->SetActive(false);
    OpenGymMenuPanel(character->Id);  // what it has brought
}

static void Refuse(const char* why) { TenvoEngine::AlertController::ShowBasicAlert("Oops!", why); }

// By crew member, until the answer: also for whoever has left the gym before it, and is back.
static std::map<int, bool> isAsking;

static Engine::Routine Begin(int characterId, int trainingId, std::vector<int> reserved) {
    const Asking asking(isAsking[characterId]);
    co_await AddTraining(characterId, trainingId, std::move(reserved));
}

static Engine::Routine CallOff(int characterId) {
    const Asking asking(isAsking[characterId]);
    co_await CancelTraining(characterId);
}

Engine::Routine GymTrainingCellViewController::OnStartTrainingClicked() {
    TenvoEngine::Theme::PlaySound("Click");
    if (isAsking[CurData.Character->Id]) co_return;
    if (CurData.Character->IsTraining()) {
        Refuse("Training is already in progress!");
        co_return;
    }
    const ParseObject cost = ParseObject::Parse(CurData.Design->CostString);
    const SharedModel::PurchaseResult purchase =
        co_await Deeds::AgreeOnPrice(cost, "Start Training", "Are you sure you want to start this training?", false);
    if (purchase.IsSuccess) Begin(CurData.Character->Id, CurData.Design->Id, Deeds::Reserve(purchase));
}

Engine::Routine GymTrainingCellViewController::OnCancelClicked() {
    TenvoEngine::Theme::PlaySound("Click");
    if (isAsking[CurData.Character->Id]) co_return;
    if (!CurData.Character->IsTraining()) {
        Refuse("There is no training in progress!");
        co_return;
    }
    const int characterId = CurData.Character->Id;
    const bool isAgreed = co_await TenvoEngine::AlertController::ShowConfirmedAlert(
        "Cancel Training", "Are you sure you want to cancel this training?");
    const std::shared_ptr<Character> member = Deeds::CrewMember(characterId);
    // What ended meanwhile has brought something.
    if (isAgreed && member && member->TrainingTimeRemaining() > 0) CallOff(characterId);
}

void GymTrainingCellViewController::OnRushTrainingClicked() {
    TenvoEngine::Theme::PlaySound("Click");
    RushTraining(CurData.Character->Id);
}

// One at a time is open.
void GymTrainingScrollViewController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    using enum GymTrainingCellState;
    auto& clicked = dynamic_cast<GymTrainingCellViewController&>(cell);
    if (_lastSelectedCell && _lastSelectedCell.TryGet() != &clicked) _lastSelectedCell->UpdateCellState(Fold);
    clicked.UpdateCellState(clicked.CurCellState() == Fold ? Unfold : Fold);
    _lastSelectedCell = &clicked;
    TenvoEngine::Theme::PlaySound("RoomSelection");
    Unfolded();
}

const TrainingDesign* GymTrainingScrollViewController::UnfoldedTraining() const {
    const bool isOpen = _lastSelectedCell && _lastSelectedCell->CurCellState() == GymTrainingCellState::Unfold;
    return isOpen ? _lastSelectedCell->Data().Design : nullptr;
}

// ---- The panel ----

static SharedModel::Room* GymOf(const Character& character) {
    SharedModel::Ship& ship = PlayersShip();
    const SharedModel::RoomLayout* const place = ship.GetCharacterRoomLayout(character.Id);
    SharedModel::Room* const room = place ? ship.GetRoom(place->Id) : nullptr;
    return room && room->IsTrainingRoom() ? room : nullptr;
}

// Of each chain the highest that research and this gym allow. What somebody is at may have been that when they began.
static std::vector<const TrainingDesign*> TrainingsFor(const Character& character, const SharedModel::RoomDesign& gym) {
    std::vector<const TrainingDesign*> trainings;
    for (const TrainingDesign* const design : TrainingDesign::AllDesignsList())
        if (!design->RequiredTrainingDesignId && design->RequiredRoomLevel <= gym.Capacity && design->IsResearched() &&
            design->Rank == gym.ItemRank)
            trainings.push_back(design->GetTopAvailableTrainingDesign(gym.Capacity));
    const TrainingDesign* const present = TrainingDesign::FindById(character.TrainingDesignId);
    if (present && !std::ranges::count(trainings, present)) trainings.insert(trainings.begin(), present);
    return trainings;
}

void GymMenuPanel::OnWake() {
    MenuPanelFullScreen::OnWake();
    dropdownController->RegisterDropdownDelegate(this);
    trainingScrollViewController->Unfolded.Add([this] { ShowStats(); });
}

void GymMenuPanel::InitCharacter(std::shared_ptr<Character> character) {
    _character = std::move(character);
    _shown.Cleanup();
    _shown.AddTracker(_character, [this] { Refresh(); });
    person->Show(_character);
    _trainingShown.reset();
    Refresh();
}

std::vector<DropdownDataModel> GymMenuPanel::GetDropdownDataModel() {
    std::vector<DropdownDataModel> crew;
    const SharedModel::Room* const gym = GymOf(*_character);
    for (const auto& member : SharedModel::Each(PlayersShip().Characters))
        if (gym && GymOf(*member) == gym && member->IsCharacterOwned())
            crew.push_back(GetCharacterDropdownData(*member));
    return crew;
}

void GymMenuPanel::UpdateSelectionItem(const DropdownDataModel& chosen) {
    if (const std::shared_ptr<Character> member = Deeds::CrewMember(chosen.TargetId)) InitCharacter(member);
}

void GymMenuPanel::Refresh() {
    const SharedModel::Room* const gym = Deeds::CrewMember(_character->Id) ? GymOf(*_character) : nullptr;
    if (!gym) return CloseMenu();  // they have left the room
    dropdownController->UpdateSelectionEntity(_character->Id, true);
    const int used = _character->TotalStatUsed(), capacity = _character->Design().TrainingCapacity;
    trainingCapacityProgress->SetCurrentBarProgress(
        capacity > 0 ? std::clamp(static_cast<float>(used) / static_cast<float>(capacity), 0.0f, 1.0f) : 0);
    trainingCapacityProgress->barText->SetText(fmt::format("{}<color=Fog>/{}</color>", used, capacity));
    std::vector<GymTraining> trainings;
    for (const TrainingDesign* const design : TrainingsFor(*_character, gym->Design()))
        trainings.push_back({design, _character});
    trainingScrollViewController->UpdateData(std::move(trainings));
    ShowStats();
    Exercise();
}

// With the most that the open training can bring.
void GymMenuPanel::ShowStats() {
    StatChanges changes;
    if (const TrainingDesign* const training = trainingScrollViewController->UnfoldedTraining()) {
        changes.AreLimits = true;
        for (const auto* const action : training->GetTrainingActionDesigns())
            if (const auto* const stat = action->CharacterStatDesign()) changes.Set(stat->Id, action->MaximumValue);
    }
    characterStatScreen->UpdateCharacterStatus(_character, std::move(changes));
}

void GymMenuPanel::Exercise() {
    const std::optional<int> training = _character->IsTraining() ? _character->TrainingDesignId : std::nullopt;
    if (training == std::exchange(_trainingShown, training)) return;
    if (training) person->UpdateState(ExerciseOf(*_character));
    else person->UpdateCharacterAnimation(StateAnimationType::Idle);
}

void OpenGymMenuPanel(int characterId) {
    const std::shared_ptr<Character> member = Deeds::CrewMember(characterId);
    if (!member) return;
    if (member->IsTrainingFinishedFromClient())
        return OpenGymTrainingFinish(std::make_shared<Character>(*member), nullptr);
    TenvoEngine::GameSceneController::CurrentUIController()->OpenMenuPanel<GymMenuPanel>(
        [&](GymMenuPanel& panel) { panel.InitCharacter(member); });
}

}  // namespace Orvane2
