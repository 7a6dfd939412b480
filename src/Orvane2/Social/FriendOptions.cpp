#include "Orvane2/Social/FriendOptions.h"

#include "Core/Random.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/FriendOperations.h"
#include "Orvane2/Helpers/SocialHelper.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Social/UserProfileController.h"
#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Layout/InputAdjust.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::FriendType, SharedModel::Translate, TenvoEngine::AlertController,
    TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(SocialFriendOptionPanel, TenvoEngine::MenuPanel)
    MEMBERS(uIstateController, titleText)
END

DESCRIBE_COMPONENT(SocialAddFriendCellController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(cellStateController, friendStateTxt, userRankProfileController, addButton)
    ACTION(AddFriendClicked)
END

DESCRIBE_COMPONENT(SocialAddFriendScrollController, TenvoEngine::RowDataDrivenPanel)
END

DESCRIBE_COMPONENT(SocialAddFriendController, TenvoEngine::TenvoBehaviour)
    MEMBERS(inputAdjustController, friendSearchResultScrollController, searchingTxt, emptySearchResult)
    ACTION(OnInputChange)
    ACTION(ResetClicked)
END

DESCRIBE_COMPONENT(SocialInviteFriendCellController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(userRankProfileController, badgeUi, acceptButton, rejectButton)
    ACTION(AcceptClicked)
    ACTION(RejectClicked)
END

DESCRIBE_COMPONENT(SocialBlockFriendCellController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(userRankProfileController, unblockButton)
    ACTION(UnblockFriendClicked)
END

DESCRIBE(FriendLinkScrollController, TenvoEngine::RowDataDrivenPanel)
END

DESCRIBE_COMPONENT(SocialInviteFriendScrollController, FriendLinkScrollController)
END

DESCRIBE_COMPONENT(SocialUnblockFriendScrollController, FriendLinkScrollController)
END

struct Words {
    const char *Title, *Question, *DoneTitle, *Done;
};

// Belongs to no row: the row is gone by the time of the news.
template <class Answer>
static Routine Change(Engine::Handle<Engine::Button> button, const SharedModel::FriendUserData& other,
                      Answer (*ask)(int userId), NotificationType news, Words words) {
    const AskingButton asking(*button);
    const int userId = other.Friend->FriendUserId;
    if (!co_await AlertController::ShowConfirmedAlert(Translate(words.Title), Translate(words.Question))) co_return;
    const auto answer = co_await ask(userId);
    if (!answer.IsSuccess) co_return;
    AlertController::ShowBasicAlert(Translate(words.DoneTitle), Translate(words.Done));
    TenvoEngine::NotificationController::Instance()->SendNotification(news);
}

// ---- The panel ----

void OpenFriendOptions(SocialFriendOptionPanelEnum option) {
    GameScreen::Current()->OpenMenuPanel<SocialFriendOptionPanel>(
        [option](SocialFriendOptionPanel& panel) { panel.InitiliseWithOption(option); });
}

void SocialFriendOptionPanel::InitiliseWithOption(SocialFriendOptionPanelEnum option) {
    static constexpr const char* titles[] = {"Add Friends", "Invites", "Block List"};
    _optionPanelEnum = option;
    const auto index = static_cast<size_t>(option);
    if (index >= std::size(titles)) return;
    uIstateController->UpdateUIState(static_cast<int>(index), true);
    titleText->SetText(Translate(titles[index]));
}

// ---- The search ----

static std::string WordsFor(FriendType type) {
    static constexpr const char* friends[] = {"Besties Forever!",
                                              "You’re already pals!",
                                              "Friendship Level: MAXIMUM",
                                              "You’re tighter than Ctrl+C and Ctrl+V.",
                                              "Already bonded for life.",
                                              "No need to double-friend, you're good!",
                                              "Relax, you’re already buds.",
                                              "Friendship sealed tighter than a loot box.",
                                              "Soulmates? Probably. Friends? Definitely.",
                                              "You're in the friend zone—and it's the good kind!"};
    switch (type) {
        case FriendType::Friend: return Translate(Core::Random::Any().OneOf(friends));
        case FriendType::Invited: return Translate("Waiting for approval");
        case FriendType::Approval: return Translate("Pending approval");
        case FriendType::Ignore: return Translate("Blocked");
        default: return "";
    }
}

void SocialAddFriendCellController::UpdateUi(const OtherUser& user) {
    const SharedModel::FriendUserData* const known = DataController::Instance()->GetFriendUserData(user->UserId);
    const std::string words = known ? WordsFor(known->Friend->FriendType) : "";
    cellStateController->UpdateUIState(words.empty() ? 0 : 1);
    friendStateTxt->SetText(words);
    userRankProfileController->UpdateUI(user);
}

Routine SocialAddFriendCellController::AddFriendClicked() {
    const AskingButton asking(*addButton);
    co_await SocialHelper::ShowFriendRequestAlert(&Object(), *CurData());
}

std::span<const NotificationType> SocialAddFriendController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::FriendUpdate};
    return types;
}

// What stands beside somebody follows the friendship.
void SocialAddFriendController::OnNotificationReceived(NotificationType, const std::any&) {
    friendSearchResultScrollController->SafeReloadData();
}

void SocialAddFriendController::OnInputChange() {
    _search.Stop();
    _search = Search(inputAdjustController->InputText());
}

Routine SocialAddFriendController::Search(std::string name) {
    constexpr double pause = 0.25;  // until the player has written a few letters more
    emptySearchResult->SetActive(false);
    searchingTxt->SetActive(true);
    co_await Engine::Wait(pause);
    searchingTxt->SetActive(false);
    if (name.empty()) {
        friendSearchResultScrollController->UpdateData({});
        co_return;
    }
    const auto answer = co_await SearchUsers(name);
    if (!answer.IsSuccess) co_return;
    friendSearchResultScrollController->UpdateData(answer.Response->Users);
    emptySearchResult->SetActive(answer.Response->Users.empty());
}

void SocialAddFriendController::ResetClicked() { inputAdjustController->EmptyInputField(); }

// ---- Who asks, and who is blocked ----

void FriendLinkScrollController::OnEnable() {
    TenvoEngine::NotificationController::Instance()->RegisterNotification(*this);
    GenericDataDrivenController::OnEnable();
    Refresh();
}

void FriendLinkScrollController::OnDisable() {
    if (auto* const bus = TenvoEngine::NotificationController::Instance()) bus->UnregisterNotification(*this);
}

Routine FriendLinkScrollController::Refresh() {
    const auto friends = co_await DataController::Instance()->FetchUserFriendData();
    if (!friends) co_return;
    std::vector<FriendEntry> shown;
    for (const FriendEntry& entry : *friends)
        if (entry->Friend->FriendType == Kind()) shown.push_back(entry);
    Seen(shown);
    UpdateData(shown);
}

std::span<const NotificationType> SocialInviteFriendScrollController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::FriendUpdate, NotificationType::FriendRejectFriend,
                                                 NotificationType::FriendAcceptFriend};
    return types;
}

FriendType SocialInviteFriendScrollController::Kind() const { return FriendType::Approval; }

void SocialInviteFriendScrollController::Seen(const std::vector<FriendEntry>& shown) {
    _new.clear();
    for (const FriendEntry& entry : shown)
        if (Others().Badges->IsNew(entry->GetModelHash())) _new.insert(entry->GetModelHash());
    Others().Badges->CheckNewUpdate(shown);
    Others().Badges->RefreshBadge(BadgeType::NewInviteFriends);
}

void SocialInviteFriendCellController::UpdateUi(const FriendEntry& entry) {
    userRankProfileController->UpdateUI(entry);
    badgeUi->SetActive(Object().GetInParents<SocialInviteFriendScrollController>()->IsNew(*entry));
}

void SocialInviteFriendCellController::AcceptClicked() {
    Change(acceptButton, *CurData(), AcceptFriendRequest, NotificationType::FriendAcceptFriend,
           {"Accept Friend Request", "Are you sure you want to accept this friend request?", "Friend Request Accepted",
            "You have accepted the friend request."});
}

void SocialInviteFriendCellController::RejectClicked() {
    Change(rejectButton, *CurData(), DeclineFriendRequest, NotificationType::FriendRejectFriend,
           {"Reject Friend Request", "Are you sure you want to reject this friend request?", "Friend Request Rejected",
            "You have rejected the friend request."});
}

std::span<const NotificationType> SocialUnblockFriendScrollController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::FriendUpdate};
    return types;
}

FriendType SocialUnblockFriendScrollController::Kind() const { return FriendType::Ignore; }

void SocialBlockFriendCellController::UpdateUi(const FriendEntry& entry) { userRankProfileController->UpdateUI(entry); }

void SocialBlockFriendCellController::UnblockFriendClicked() {
    Change(unblockButton, *CurData(), UnBlockUser, NotificationType::FriendUpdate,
           {"Unblock Friend", "Are you sure you want to unblock this friend?", "Friend unblocked",
            "You have unblocked friend."});
}

}  // namespace Orvane2
