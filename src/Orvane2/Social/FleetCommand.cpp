#include "Orvane2/Social/FleetCommand.h"

#include <algorithm>

#include "Core/Format.h"
#include "Engine/Text/AsTyped.h"
#include "Orvane2/Api/AllianceOperations.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Social/AllianceManager.h"
#include "Orvane2/Social/FleetViews.h"
#include "Orvane2/Social/UserOptions.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::AllianceMembership, SharedModel::Translate, TenvoEngine::AlertController,
    TenvoEngine::NotificationController, TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(FleetCommandMenuPanel, TenvoEngine::MenuPanelFullScreen)
    MEMBERS(fleetProfileView, fleetEditView, memberScrollViewController, fleetPanelViewUIController, editBtn, leaveBtn)
    ACTION(OnEditClicked)
    ACTION(OnCancelClicked)
    ACTION(OnUpdateClicked)
    ACTION(OnFlagEditClicked)
    ACTION(OnFlagClicked)
    ACTION(OnLeaveClicked)
END

// Who has applied sees the fleet, too.
void OpenFleetCommandMenuPanel() {
    GameScreen::Current()->OpenMenuPanel<FleetCommandMenuPanel>([](FleetCommandMenuPanel& panel) {
        const SharedModel::ORVUser& user = Player();
        if (user.Alliance) panel.Init(user.Alliance);
        else if (user.AllianceId) panel.Init(*user.AllianceId);
    });
}

// ---- The fleet ----

std::span<const NotificationType> FleetCommandMenuPanel::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::AllianceUpdate};
    return types;
}

void FleetCommandMenuPanel::OnNotificationReceived(NotificationType, const std::any&) {
    if (!Player().Alliance) return CloseMenu();
    Show(Player().Alliance);
}

void FleetCommandMenuPanel::OnEnable() {
    _answering.clear();
    NotificationController::Instance()->RegisterNotification(*this);
}

void FleetCommandMenuPanel::OnDisable() {
    if (auto* const bus = NotificationController::Instance()) bus->UnregisterNotification(*this);
}

void FleetCommandMenuPanel::OnStart() {
    memberScrollViewController->OnMemberOptionAction = [this](AllianceMemberOption option, const FleetMember& member) {
        OnMemberOptionAction(option, member);
    };
    // What happens in the fleet is told in words, which say too little.
    _notices = {AllianceManager::AllianceMessageReceived, [this](const ChatLine& line) {
                    if (!line->SharedUser && _curAlliance) Show(_curAlliance);
                }};
    if (_curAlliance) Show(_curAlliance);
    else if (_curAllianceId) Load(*_curAllianceId);
    else AlertController::ReloadGameAfter(AlertController::ShowErrorAlert("Error", "Invalid fleet id."));
}

Routine FleetCommandMenuPanel::Load(int fleetId) {
    const auto answer = co_await GetAlliance(fleetId);
    if (answer.IsSuccess) Show(answer.Response->Alliance);
}

void FleetCommandMenuPanel::Show(std::shared_ptr<SharedModel::Alliance> fleet) {
    _curAlliance = std::move(fleet);
    fleetProfileView->UpdateUi(*_curAlliance);
    UpdateUi();
    _listRoutine.Stop();
    _listRoutine = UpdateListAllianceMember();
}

void FleetCommandMenuPanel::UpdateUi() {
    editBtn->SetActive(IsFleetOfficer());
    if (!IsFleetOfficer()) SetFleetPanelView(FleetPanelView::Profile);
}

void FleetCommandMenuPanel::SetFleetPanelView(FleetPanelView view) {
    if (!_curAlliance) return;
    fleetPanelViewUIController->UpdateUIState(static_cast<int>(view));
    if (view == FleetPanelView::Edit) fleetEditView->UpdateUI(*_curAlliance);
    else fleetProfileView->UpdateUi(*_curAlliance);
}

Routine FleetCommandMenuPanel::OnUpdateClicked() {
    fleetEditView->SetEditInteractable(false);
    const auto answer = co_await UpdateAlliance(fleetEditView->GetUpdateAlliance());
    fleetEditView->SetEditInteractable(true);
    if (!answer.IsSuccess) co_return;  // what was typed is still there
    _curAlliance = answer.Response->Alliance;
    SetFleetPanelView(FleetPanelView::Profile);
}

void FleetCommandMenuPanel::OnFlagEditClicked() {
    const auto choose = [this](FleetIconSelectPanel& panel) {
        panel.Initialise(fleetEditView->CurrentSpriteId());
        panel.OnSaveFleetIcon = [view = fleetEditView](int spriteId) {
            if (view) view->OnFlagSelected(spriteId);
        };
    };
    GameScreen::Current()->OpenMenuPanel<FleetIconSelectPanel>(choose, true);
}

void FleetCommandMenuPanel::OnFlagClicked() {
    if (!IsFleetOfficer() || !_curAlliance) return;
    Engine::Object& flag = fleetProfileView->icon->Object();
    const Engine::Rectangle& place = flag.Rectangle();
    auto* const flags = PopUpsOver(flag).ShowPopUpOption<PopUpAllianceFlagOptionUi>(
        flag.ToWorld({place.Center().x, place.Y, 0}), &flag, PopUpPanelAnchor::Top, false);
    const auto raise = [](int spriteId) {
        SharedModel::UpdateAllianceRequest request;
        request.AllianceSpriteId = spriteId;
        UpdateAlliance(std::move(request));
    };
    if (flags) flags->Show(_curAlliance->AllianceSpriteId, raise);
}

Routine FleetCommandMenuPanel::OnLeaveClicked() {
    if (!_curAlliance) co_return;
    const bool isLast =
        SharedModel::IsFleetMember(Player().AllianceMembership) && _curAlliance->QualifyMemberCount == 1;
    if (!co_await AlertController::ShowConfirmedAlert(
            "Fleet", isLast ? "You are the last member of the fleet. The Fleet will disband after your leave. Are you "
                              "sure you want to leave?"
                            : "Are you sure you want to leave the fleet?"))
        co_return;
    const AskingButton asking(*leaveBtn);
    if (!(co_await LeaveAlliance()).IsSuccess) co_return;
    AlertController::ShowBasicAlert("Fleet", "You have left the fleet.");
    CloseMenu();
}

// ---- Its members ----

// In pages, until one is not full. Who is known keeps their record: their commands may be open.
Routine FleetCommandMenuPanel::UpdateListAllianceMember() {
    constexpr size_t page = 25;
    std::vector<FleetMember> members;
    for (size_t last = page; last == page;) {
        const auto answer = co_await ListAllianceUsers(_curAlliance->Id, static_cast<int>(members.size()), page);
        if (!answer.IsSuccess) co_return;
        last = answer.Response->Users.size();
        members.insert(members.end(), answer.Response->Users.begin(), answer.Response->Users.end());
    }
    for (FleetMember& member : members) {
        const auto known = std::ranges::find(_allianceMembers, member->UserId, &SharedModel::ORVSharedUser::UserId);
        if (known == _allianceMembers.end()) continue;
        if (*known != _curTargetUser) (*known)->CopyFrom(member.get());
        member = *known;
    }
    _allianceMembers = std::move(members);
    RefreshAllianceMemberView();
    // Others have come and gone since the fleet was fetched, and its score is the server's to tell.
    const auto answer = co_await GetAlliance(_curAlliance->Id);
    if (!answer.IsSuccess) co_return;
    _curAlliance = answer.Response->Alliance;
    fleetProfileView->UpdateUi(*_curAlliance);
}

void FleetCommandMenuPanel::RefreshAllianceMemberView() {
    memberScrollViewController->MaxMemberCount = _curAlliance->MaxMemberCount;
    memberScrollViewController->UpdateData(_allianceMembers);
}

void FleetCommandMenuPanel::OnMemberOptionAction(AllianceMemberOption option, const FleetMember& member) {
    using enum AllianceMemberOption;
    if (option != Profile) TenvoEngine::Theme::PlaySound("RoomSelection");
    switch (option) {
        case Profile: return OpenPlayerProfile(member->UserId);
        case Promote: return ChangeRank(member, 1);
        case Demote: return ChangeRank(member, -1);
        case Kick: KickMember(member); break;
        case Approve: ApproveMembership(member, true); break;
        case Decline: ApproveMembership(member, false); break;
    }
}

// ---- Ranks: several quick touches are one request ----

void FleetCommandMenuPanel::ChangeRank(const FleetMember& member, int steps) {
    if (member != _curTargetUser) {
        SendRank();
        _curTargetUser = member;
        _initialMembership = member->AllianceMembership;
    }
    const int highest = static_cast<int>(Player().AllianceMembership) - 1;
    const int lowest = static_cast<int>(AllianceMembership::Ensign);
    member->AllianceMembership = static_cast<AllianceMembership>(
        std::max(std::min(static_cast<int>(member->AllianceMembership) + steps, highest), lowest));
    RefreshAllianceMemberView();
    _rankRoutine.Stop();
    _rankRoutine = SendRankLater();
}

Routine FleetCommandMenuPanel::SendRankLater() {
    co_await Engine::Wait(0.35);
    SendRank();
}

// The panel may have closed by the time of the answer. A refused rank does not stay on the wall.
static Routine TellRank(Engine::Handle<FleetCommandMenuPanel> panel, int userId, AllianceMembership rank,
                        void (*refused)(FleetCommandMenuPanel&)) {
    const bool isAgreed = (co_await SetMembership(userId, rank)).IsSuccess;
    if (!isAgreed && panel) refused(*panel);
}

void FleetCommandMenuPanel::SendRank() {
    const FleetMember member = std::exchange(_curTargetUser, nullptr);
    if (!member || member->AllianceMembership == _initialMembership) return;
    TellRank(this, member->UserId, member->AllianceMembership,
             [](FleetCommandMenuPanel& self) { self.Show(self._curAlliance); });
}

void FleetCommandMenuPanel::CloseMenu() {
    SendRank();
    MenuPanelFullScreen::CloseMenu();
}

// ---- Who comes and who goes ----

static std::string NameOf(const SharedModel::ORVSharedUser& member) {
    return SharedModel::Services().Texts->Colour(Engine::AsTyped(member.UserName.Value()), 0);
}

static void TellFleetNews(std::string_view news, const std::string& name) {
    AlertController::ShowBasicAlert("Fleet", Core::FormatText(Translate(news), name));
}

void FleetCommandMenuPanel::Remove(const FleetMember& member) {
    if (_curTargetUser == member) _curTargetUser = nullptr;
    std::erase(_allianceMembers, member);
    RefreshAllianceMemberView();
}

Routine FleetCommandMenuPanel::KickMember(FleetMember member) {
    TenvoEngine::Theme::PlaySound("Click");
    const std::string name = NameOf(*member);
    const std::string warning = Translate(
        "WARNING: This player will no longer be able to rejoin your fleet during the tournament finals until the start "
        "of the next month.");
    if (!co_await AlertController::ShowConfirmedAlert(
            "Fleet", Core::FormatText(Translate("Are you sure you want to kick {0} from the Fleet?"), name) + "\n\n" +
                         ColorHelper::ColorString(warning, *Engine::Color::Parse("Coral"))))
        co_return;
    if (!(co_await SetMembership(member->UserId, AllianceMembership::None)).IsSuccess) co_return;
    Remove(member);
    TellFleetNews("You have kicked {0} from the Fleet.", name);
}

Routine FleetCommandMenuPanel::ApproveMembership(FleetMember member, bool approve) {
    if (!_answering.insert(member->UserId).second) co_return;
    const bool isDone = approve ? (co_await ApproveApplicant(member->UserId)).IsSuccess
                                : (co_await SetMembership(member->UserId, AllianceMembership::None)).IsSuccess;
    _answering.erase(member->UserId);
    if (!isDone) co_return;
    member->AllianceMembership = approve ? AllianceMembership::Ensign : AllianceMembership::None;
    if (approve) RefreshAllianceMemberView();
    else Remove(member);
    TellFleetNews(approve ? "You have approved {0} to join the Fleet." : "You have declined {0} to join the Fleet.",
                  NameOf(*member));
}

}  // namespace Orvane2
