#include "Orvane2/Social/FleetSearch.h"

#include "Core/Format.h"
#include "Core/Strings.h"
#include "Engine/Text/AsTyped.h"
#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Social/FleetViews.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Setting.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Alerts/AlertElements.h"
#include "TenvoEngine/Widgets/Hint.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::Alliance, SharedModel::Translate, TenvoEngine::AlertController;

DESCRIBE_COMPONENT(FleetSearchScrollCellController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(profile, termsText, selectionState)
END

DESCRIBE_COMPONENT(FleetSearchScrollViewController, TenvoEngine::RowDataDrivenPanel)
END

DESCRIBE_COMPONENT(FleetSearchMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(ownTrophies, searchInput, resultList, details, newcomer, profile, joinButton, joinText, fullText, noneText)
    ACTION(OnSearchChanged)
    ACTION(OnJoinClicked)
END

// ---- Ways in ----

static std::string WhyNoName(std::string_view name) {
    if (Core::Trim(name).empty()) return Translate("Give your fleet a name first.");
    const size_t refused = name.find_first_of("%\\");
    if (refused == name.npos) return "";
    return Core::FormatText(Translate("A name cannot have {0} in it."), name.substr(refused, 1));
}

static Routine Found(std::string name, SharedModel::ParseObject cost) {
    constexpr int firstFlag = 1;
    if (!(co_await Deeds::PrePurchase(cost, true)).IsSuccess || !(co_await CreateAlliance(name, firstFlag)).IsSuccess)
        co_return;
    AlertController::ShowBasicAlert("Fleet Created", "Fleet has been created successfully.");
}

static void OpenFleetCreatePanel() {
    AlertController::ShowOptionAlert([](TenvoEngine::SimpleAlert& alert) {
        const auto cost = SharedModel::ParseObject::Parse(
            SharedModel::Services().Client->CurrentSettings()->CreateAllianceCostString.Value());
        AddTitleElement(alert, Translate("Fleet Create"));
        AddDescriptionElement(alert, Translate("Create fleet and collaborate with other players."));
        Engine::TextField& name =
            *AddAdvancedInputAlertElement(alert, Translate("Fleet Name?"), Translate("Enter fleet name..."))
                 .inputAdjustController->textInputField;
        AddDismissActionElement(alert, Translate("Cancel"));
        auto& create = AddCostRewardActionElement(alert, Translate("Create"), cost);
        create.AlertAction = [&alert, &name, cost] {
            const std::string typed = name.Value();
            alert.HideWithAnswer(true);
            Found(typed, cost);
        };
        auto& lock = create.Object().GetOrAdd<TenvoEngine::DisabledReason>();
        lock.SetReason(WhyNoName(""));
        name.CharacterLimit = SharedModel::Constant::FleetNameLength;
        name.Changed.Add([&lock](const std::string& text) { lock.SetReason(WhyNoName(text)); });
    });
}

static void OpenJoinFleetPanel() { GameScreen::Current()->OpenMenuPanel<FleetSearchMenuPanel>({}, true); }

void OpenFleetCreateOrJoinPanel() {
    if (Player().AllianceId) return OpenFleetCommandMenuPanel();  // who has applied waits there
    if (!PlayersShip().HasRoomOfType(SharedModel::RoomType::Council)) {
        const std::string room = SharedModel::Services().Texts->Colour(Translate("Fleet Council"), 0);
        AlertController::ShowBasicAlert(
            "Fleet", Core::FormatText(Translate("You need to have a {0} ({1}) to join or create a Fleet."), room,
                                      Translate("Ship level 4")));
        return;
    }
    AlertController::ShowOptionAlert([](TenvoEngine::SimpleAlert& alert) {
        AddTitleElement(alert, Translate("Fleet Command"));
        AddDescriptionElement(alert, Translate("Create and join a fleet to collaborate with other players."));
        AddDismissActionElement(alert, Translate("Create Fleet"), [] {
            Selection::Pick(nullptr);
            OpenFleetCreatePanel();
        });
        AddOptionActionElement(alert, Translate("Join Fleet"), [&alert] {
            alert.HideWithAnswer(true);
            OpenJoinFleetPanel();
        });
    });
}

// ---- The list ----

static bool IsFull(const Alliance& fleet) { return fleet.QualifyMemberCount >= fleet.MaxMemberCount; }

static std::string TermsOf(const Alliance& fleet) {
    const std::string terms = Core::FormatText(Translate("From {0} trophies"), fleet.MinTrophyRequired);
    return Player().Trophy < fleet.MinTrophyRequired ? ColorHelper::ColorString(terms, *Engine::Color::Parse("Coral"))
                                                     : terms;
}

void FleetSearchScrollCellController::UpdateUi(const FoundFleet& fleet) {
    profile->UpdateUi(*fleet);
    termsText->SetText(TermsOf(*fleet));
}

// ---- The search ----

void FleetSearchMenuPanel::OnWake() {
    MenuPanelFullScreen::OnWake();
    resultList->OnCellSelectedEvent.Add([this](const FoundFleet& fleet) { Choose(fleet); });
    ownTrophies->SetText(std::to_string(Player().Trophy));
    newcomer->Show(LeaderOf(PlayersShip()));
}

void FleetSearchMenuPanel::ShowMenu() {
    MenuPanelFullScreen::ShowMenu();
    _search = SearchAlliances("", 0);
}

void FleetSearchMenuPanel::OnSearchChanged() {
    constexpr double pause = 2;  // until the player has written the name
    Search(pause);
}

void FleetSearchMenuPanel::Search(double pause) {
    _search.Stop();
    _search = SearchAlliances(searchInput->Value(), pause);
}

Routine FleetSearchMenuPanel::SearchAlliances(std::string name, double pause) {
    co_await Engine::Wait(pause);
    const auto answer = co_await Orvane2::SearchAlliances(name, 0, 25);
    if (!answer.IsSuccess) co_return;
    const std::vector<FoundFleet>& found = answer.Response->Alliances;
    noneText->SetText(Translate(name.empty() ? "There is no fleet at the moment. You can found one."
                                             : "No fleet is called like that."));
    resultList->CurSelectedIndex = found.empty() ? -1 : 0;
    resultList->UpdateData(found);
    Choose(found.empty() ? nullptr : found.front());
}

void FleetSearchMenuPanel::Choose(const FoundFleet& fleet) {
    _chosen = fleet;
    details->SetActive(fleet != nullptr);
    if (!fleet) return;
    profile->UpdateUi(*fleet);
    joinButton->Object().SetActive(!IsFull(*fleet));
    fullText->Object().SetActive(IsFull(*fleet));
    joinText->SetText(Translate(fleet->RequiresApproval ? "Ask to join" : "Move in"));
}

// Who has left the quay meanwhile is told, too.
static Routine Join(Engine::Handle<FleetSearchMenuPanel> quay, FoundFleet fleet, std::string name) {
    const AskingButton asking(*quay->joinButton);
    const auto answer = co_await JoinAlliance(fleet->Id);
    const bool isThere = static_cast<bool>(quay);
    if (!answer.IsSuccess && isThere) quay->Search(0);  // it may be full by now, or gone
    if (!answer.IsSuccess) co_return;
    if (isThere) quay->CloseMenu();
    if (!SharedModel::IsFleetMember(answer.Response->User->AllianceMembership))
        AlertController::ShowBasicAlert("Join Alliance",
                                        Core::FormatText(Translate("You sent the application to {0} fleet."), name));
    else if (isThere) OpenFleetCommandMenuPanel();
}

Routine FleetSearchMenuPanel::OnJoinClicked() {
    const FoundFleet fleet = _chosen;
    const std::string name = SharedModel::Services().Texts->Colour(Engine::AsTyped(fleet->AllianceName.Value()), 0);
    if (Player().Trophy < fleet->MinTrophyRequired) {
        AlertController::ShowBasicAlert("Join Alliance",
                                        Core::FormatText(Translate("You need at least {0} trophies to join {1} fleet."),
                                                         fleet->MinTrophyRequired, name));
        co_return;
    }
    if (co_await AlertController::ShowConfirmedAlert(
            "Join Alliance", Core::FormatText(Translate("Are you sure you want to join {0} fleet?"), name)))
        Join(this, fleet, name);
}

}  // namespace Orvane2
