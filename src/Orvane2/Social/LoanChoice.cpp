#include "Orvane2/Social/LoanChoice.h"

#include "Engine/Text/AsTyped.h"
#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Deeds/CrewActions.h"
#include "Orvane2/Helpers/Experience.h"
#include "Orvane2/Helpers/LevelText.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::Translate, TenvoEngine::AlertController;

DESCRIBE_COMPONENT(FleetCharacterCellController, TenvoEngine::GenericGridDataDrivenCellController)
    MEMBERS(person, nameText, level, experience, whereabouts, rarity)
END

DESCRIBE_COMPONENT(FleetCharacterScrollController, TenvoEngine::GridDataDrivenPanel)
    MEMBERS(emptyUi)
END

DESCRIBE_COMPONENT(FleetCharacterDisplayMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(crew, title, nobody)
END

DESCRIBE_COMPONENT(CharacterFleetRequestProfilePanel, Engine::Component)
    MEMBERS(profile, actionButton, actionTitle)
    ACTION(OnRequestActionBtnClicked)
END

void OpenFleetCharacterDisplayPanel(FleetPopupViewType type) {
    GameScreen::Current()->OpenMenuPanel<FleetCharacterDisplayMenuPanel>(
        [type](FleetCharacterDisplayMenuPanel& panel) { panel.SetFleetPopupViewType(type); });
}

// ---- The crew to choose from ----

void FleetCharacterDisplayMenuPanel::SetFleetPopupViewType(FleetPopupViewType type) {
    _fleetPopupViewType = type;
    const bool isLent = type == FleetPopupViewType::Donation;
    title->SetText(Translate(isLent ? "Select a crew to donate" : "Select a crew to borrow"));
    nobody->SetText(Translate(isLent ? "Nobody can leave now. Who goes must have a place on board."
                                     : "Nobody is to be had now. Ask for help in the fleet's chat."));
}

void FleetCharacterDisplayMenuPanel::OnStart() {
    MenuPanelFullScreen::OnStart();
    _player.AddTracker(DataController::Instance()->User(), [this] {
        if (!SharedModel::IsFleetMember(Player().AllianceMembership)) CloseMenu();
    });
    if (_fleetPopupViewType == FleetPopupViewType::Borrow) ShowCrewToBorrow();
    if (_fleetPopupViewType == FleetPopupViewType::Donation)
        crew->UpdateUI(PlayersShip().CharactersCanBeDonatedToAlliance(), _fleetPopupViewType);
}

Routine FleetCharacterDisplayMenuPanel::ShowCrewToBorrow() {
    constexpr int most = 100;
    const auto answer = co_await ListCharactersGivenInAlliance(most);
    if (!answer.IsSuccess) co_return;
    std::vector<CrewMember> guests = answer.Response->Characters;
    std::erase_if(guests, [](const CrewMember& guest) {
        return guest->IsOwnedByPlayer() || guest->Design().RaceType == SharedModel::RaceType::Robot;
    });
    // What they bring along counts in their profile.
    for (const CrewMember& guest : guests) guest->CharacterLayout = guest->PreviousCharacterLayoutJson;
    crew->UpdateUI(std::move(guests), _fleetPopupViewType);
}

void FleetCharacterCellController::UpdateCell(const TenvoEngine::Item& item, int index) {
    GenericGridDataDrivenCellController::UpdateCell(item, index);
    const CrewMember& character = item.As<CrewMember>();
    person->Show(character);
    nameText->SetText(character->Design().CharacterDesignName);
    level->SetText(LevelText(character->Level));
    experience->SetFillAmount(ExperienceOf(*character));
    const SharedModel::RoomLayout* const place = PlayersShip().GetCharacterRoomLayout(character->Id);
    const SharedModel::Room* const room = place ? PlayersShip().GetRoom(place->Id) : nullptr;
    whereabouts->SetText(room ? room->Design().RoomShortName : Engine::AsTyped(character->OwnerUsername.Value()));
    rarity->SetRarityColor(character->Design().Rarity);
}

void FleetCharacterScrollController::UpdateUI(std::vector<CrewMember> crew, FleetPopupViewType type) {
    _fleetPopupViewType = type;
    Show(std::move(crew));
}

void FleetCharacterScrollController::Show(std::vector<CrewMember> crew) {
    emptyUi->SetActive(crew.empty());
    UpdateData(std::move(crew));
}

void FleetCharacterScrollController::CellClicked(TenvoEngine::BaseScrollCellController& cell) {
    const CrewMember character =
        CellDatas()[static_cast<size_t>(dynamic_cast<FleetCharacterCellController&>(cell).DataIndex())];
    const auto answer = [grid = Engine::Handle<FleetCharacterScrollController>(this)](
                            FleetPopupViewType type, const CrewMember& chosen, bool isConfirmed) {
        if (grid) grid->OnRequestAction(type, chosen, isConfirmed);
    };
    OpenLoanProfile(_fleetPopupViewType, character, answer);
}

void FleetCharacterScrollController::OnRequestAction(FleetPopupViewType type, const CrewMember& character,
                                                     bool isConfirmed) {
    if (!isConfirmed) return;
    if (type == FleetPopupViewType::Donation) DonateCharacter(character);
    else if (type == FleetPopupViewType::Borrow) BorrowCharacter(character);
}

void FleetCharacterScrollController::Remove(const CrewMember& character) {
    std::vector<CrewMember> others(CellDatas().begin(), CellDatas().end());
    std::erase(others, character);
    Show(std::move(others));
}

static Routine Donate(int characterId) {
    if ((co_await Orvane2::DonateCharacter(characterId)).IsSuccess)
        AlertController::ShowBasicAlert("Donate", "Character donated successfully");
}

static Routine Borrow(int characterId) {
    if (!(co_await Orvane2::BorrowCharacter(characterId)).IsSuccess) co_return;
    auto* const home = MainSceneController::Instance();
    const CrewMember guest = Deeds::CrewMember(characterId);
    if (home && guest) home->RefreshCharacterDeploymentPeriod(*guest);
    AlertController::ShowBasicAlert("Borrow", "Character borrowed successfully");
}

// Whom the server refuses is there again when the page is opened anew.
void FleetCharacterScrollController::DonateCharacter(const CrewMember& character) {
    Donate(character->Id);
    Remove(character);
}

void FleetCharacterScrollController::BorrowCharacter(const CrewMember& character) {
    Borrow(character->Id);
    Remove(character);
}

// ---- One of them ----

void OpenLoanProfile(FleetPopupViewType type, const CrewMember& character, RequestAction action) {
    const auto show = [&](TenvoEngine::MenuPanel& panel) {
        auto& request = *panel.Object().Get<CharacterFleetRequestProfilePanel>();
        request.Init(type, character);
        request.OnRequestAction = std::move(action);
    };
    GameScreen::Current()->OpenMenuPanel({"MainCharacterProfile", "CharacterFleetRequestProfilePanel"}, show, true);
}

void CharacterFleetRequestProfilePanel::Init(FleetPopupViewType type, const CrewMember& character) {
    _fleetPopupViewType = type;
    _character = character;
    const XPBarController& lessons = *profile->characterStatsView->xpBarController;
    lessons.levelUpButton->Object().Destroy();
    if (type != FleetPopupViewType::None) lessons.blocked->Object().Destroy();
    actionTitle->SetText(Translate(type == FleetPopupViewType::Donation ? "Donate" : "Borrow"));
    actionButton->SetActive(type != FleetPopupViewType::None);
    profile->InitializeWithCharacter(character);
}

Routine CharacterFleetRequestProfilePanel::OnRequestActionBtnClicked() {
    const bool isLent = _fleetPopupViewType == FleetPopupViewType::Donation;
    const bool isConfirmed = co_await AlertController::ShowConfirmedAlert(
        isLent ? "Donate" : "Borrow", Translate(isLent ? "Are you sure you want to donate this character?"
                                                       : "Are you sure you want to borrow this character?"));
    if (OnRequestAction) OnRequestAction(_fleetPopupViewType, _character, isConfirmed);
    if (isConfirmed) profile->CloseMenu();
}

}  // namespace Orvane2
