#include "Orvane2/Social/Friends.h"

#include <algorithm>

#include "Core/Format.h"
#include "Core/Log.h"
#include "Core/Strings.h"
#include "Engine/Canvas/Layout.h"
#include "Engine/Text/AsTyped.h"
#include "Engine/Text/Letters.h"
#include "Orvane2/Api/ChatOperations.h"
#include "Orvane2/Api/FriendOperations.h"
#include "Orvane2/Characters/CharacterEntityUI.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Helpers/SocialHelper.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Social/FriendOptions.h"
#include "Orvane2/Social/UserProfileController.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Extensions/StringHelper.h"
#include "TenvoEngine/Layout/InputAdjust.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Routine, SharedModel::FriendType, SharedModel::Translate, TenvoEngine::AlertController,
    TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(SocialFriendCellController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(cellStateUiController, userRankProfileController, msgNotification)
END

DESCRIBE_COMPONENT(SocialFriendScrollController, TenvoEngine::RowDataDrivenPanel)
END

DESCRIBE_COMPONENT(SocialFriendChatCellController, TenvoEngine::BasicDataDrivenCell)
    MEMBERS(cellViewState, userViewState, userAllianceMemberProfileController, chatTxt, timeTxt, row)
END

DESCRIBE_COMPONENT(SocialFriendChatScrollController, TenvoEngine::BasicDataDrivenPanel)
END

DESCRIBE_COMPONENT(SocialFriendController, TenvoEngine::TenvoBehaviour)
    MEMBERS(friendStateController, friendScrollController, chatScrollController, searchingInputAdjustController,
            chatInputAdjustController, selectedUserProfileController, neighbour, self, hint)
    ACTION(OnSeachInputChanged)
    ACTION(BlockFriendClicked)
    ACTION(UnBlockFriendClicked)
    ACTION(ReportFriendClicked)
    ACTION(ChallengeFriendClicked)
    ACTION(InviteFriendClicked)
    ACTION(AddFriendClicked)
    ACTION(BlockListFriendClicked)
END

// ---- Who they are ----

void SocialFriendCellController::EnableSelectionUi(bool selected) { cellStateUiController->UpdateUIState(selected); }

void SocialFriendCellController::UpdateUi(const FriendEntry& entry) {
    userRankProfileController->UpdateUI(entry);
    msgNotification->SetActive(entry->Friend->UnreadMessages > 0);
}

bool SocialFriendScrollController::SafeReloadData() {
    const float place = scrollList->ScrollPosition();
    const bool isReloaded = GenericDataDrivenController::SafeReloadData();
    scrollList->SetScrollPosition(place);
    return isReloaded;
}

void SocialFriendScrollController::OnEnable() {
    GenericDataDrivenController::OnEnable();
    scrollList->SetScrollPosition(0);
}

// ---- What they write ----

void SocialFriendChatCellController::UpdateUi(const ChatLine& line, int) {
    cellViewState->UpdateUIState(line->SharedUser ? UserMessage : TimeMessage);
    if (!line->SharedUser) {
        timeTxt->UpdateUI(line->TimStamp, TimeStampViewType::Past);
        return;
    }
    const bool isOwn = line->SharedUser->UserId == Player().Id;
    userViewState->UpdateUIState(isOwn ? UserRightView : UserLeftView);
    row->IsReversed = isOwn;
    row->Refresh();
    userAllianceMemberProfileController->UpdateUI(Profile(line->SharedUser));
    chatTxt->SetText(Engine::AsTyped(line->ChatMessage.Value()));
}

void SocialFriendChatScrollController::UpdateData(std::vector<ChatLine> lines) {
    std::ranges::stable_sort(lines, {}, [](const ChatLine& line) { return line->TimStamp; });
    const auto id = [](const ChatLine& line) { return line->MessageId; };
    if (std::ranges::equal(lines, _lines, {}, id, id)) return;
    std::vector<ChatLine> withTimes;
    for (const ChatLine& line : lines) {
        if (!withTimes.empty() &&
            line->TimStamp - withTimes.back()->TimStamp > Core::TimeSpan::FromMinutes(GapBetweenTimestamps)) {
            auto time = std::make_shared<SocialChatCellData>();
            time->MessageId = time->SenderUserId = -1;
            time->SenderName = "System";
            time->TimStamp = withTimes.back()->TimStamp;
            withTimes.push_back(time);
        }
        withTimes.push_back(line);
    }
    Show(std::move(withTimes));
    _lines = std::move(lines);
}

// How long it was silent before stands there when the talk is opened anew.
void SocialFriendChatScrollController::Append(const ChatLine& line) {
    std::vector<ChatLine> shown(CellDatas().begin(), CellDatas().end());
    shown.push_back(line);
    Show(std::move(shown));
    _lines.push_back(line);
}

// Who reads older lines is left alone, unless they write themselves.
void SocialFriendChatScrollController::Show(std::vector<ChatLine> lines) {
    constexpr float nearEnd = 0.02f;
    const bool follows = _lines.empty() || ScrollRect()->NormalizedPosition().y < nearEnd ||
                         (!lines.empty() && lines.back()->SenderUserId == Player().Id);
    GenericBasicDataDrivenController::UpdateData(std::move(lines));
    if (follows) ShowNewest();
}

Routine SocialFriendChatScrollController::ShowNewest() {
    co_await Engine::NextFrame();  // when the new lines have their size
    if (!CellDatas().empty()) JumpToDataIndex(static_cast<int>(CellDatas().size()) - 1);
}

// ---- The alley ----

std::span<const NotificationType> SocialFriendController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::FriendUpdate, NotificationType::FriendAcceptFriend};
    return types;
}

void SocialFriendController::OnWake() {
    chatInputAdjustController->OnInputFieldSendClicked.Add([this](const std::string& words) { Send(words); });
    friendScrollController->OnCellSelectedEvent.Add([this](const FriendEntry& entry) { SelectTargetFriend(entry); });
    self->Show(LeaderOf(PlayersShip()));
}

void SocialFriendController::OnEnable() {
    TenvoBehaviour::OnEnable();
    MessageManager::Instance()->RegisterMessageReceiverDelegate(static_cast<IMessageReceiver*>(this));
    Refresh();
    DataController::Instance()->FetchUserFriendData(true);  // nobody tells of their new names, ships and trophies
}

void SocialFriendController::OnDisable() {
    TenvoBehaviour::OnDisable();
    if (auto* const messages = MessageManager::Instance()) messages->DeRegisterMessageReceiverDelegate(*this);
}

Routine SocialFriendController::Refresh() {
    const auto friends = co_await DataController::Instance()->FetchUserFriendData();
    if (!friends) co_return;
    _curDisplayFriendUserData.clear();
    for (const FriendEntry& entry : *friends)
        if (entry->Friend->FriendType == FriendType::Friend &&
            Core::Contains(Engine::Folded(entry->UserName.Value()), _searchingName))
            _curDisplayFriendUserData.push_back(entry);
    friendScrollController->emptyUi->GetInChildren<Engine::Label>(true)->SetText(Translate(
        _searchingName.empty() ? "No friends yet. Everyone started like this." : "Nobody is called like that."));
    friendScrollController->CurSelectedIndex = SelectedRow();
    friendScrollController->UpdateData(_curDisplayFriendUserData);
    _talk.Stop();
    _talk = ShowTalk();
}

int SocialFriendController::SelectedRow() const {
    const auto selected = std::ranges::find(_curDisplayFriendUserData, _selectedFriendUserData);
    return selected == _curDisplayFriendUserData.end() ? -1
                                                       : static_cast<int>(selected - _curDisplayFriendUserData.begin());
}

Routine SocialFriendController::ShowTalk() {
    const bool isSelected =
        std::ranges::find(_curDisplayFriendUserData, _selectedFriendUserData) != _curDisplayFriendUserData.end();
    friendStateController->UpdateUIState(isSelected ? FRIEND_SELECTED : NO_FRIEND_SELECTED, true);
    hint->SetText(Translate(_curDisplayFriendUserData.empty()
                                ? "Add friends, and write to each other here."
                                : "Choose a friend to see what you wrote to each other."));
    if (!isSelected) co_return;
    selectedUserProfileController->UpdateUI(_selectedFriendUserData);
    neighbour->Show(LeaderOf(*_selectedFriendUserData));
    const std::string name =
        Engine::AsTyped(TenvoEngine::GetUserNameNoNumber(_selectedFriendUserData->UserName.Value()));
    chatInputAdjustController->textInputField->Placeholder->SetText(Core::FormatText(Translate("Write to {0}"), name));
    const auto lines =
        co_await MessageManager::Instance()->GetRecentFriendChatMessages(_selectedFriendUserData->Friend->FriendUserId);
    if (!lines) co_return;
    chatScrollController->UpdateData(*lines);
    HaveRead();
}

void SocialFriendController::HaveRead() {
    SharedModel::Friend& link = *_selectedFriendUserData->Friend;
    if (std::exchange(link.UnreadMessages, 0) == 0) return;
    RefreshChatCounter(link.FriendUserId);
    Others().Badges->RefreshBadge(BadgeType::NewFriendChatMsg);
    friendScrollController->SafeReloadData();
}

void SocialFriendController::SelectTargetFriend(const FriendEntry& entry) {
    if (_selectedFriendUserData == entry) return;  // told again with each reload
    _selectedFriendUserData = entry;
    if (SelectedRow() < 0 && !_searchingName.empty()) {  // chosen elsewhere, while somebody else is looked for here
        searchingInputAdjustController->EmptyInputField();
        _searchingName.clear();
        Refresh();
    }
    if (const int row = SelectedRow(); std::exchange(friendScrollController->CurSelectedIndex, row) != row)
        friendScrollController->SafeReloadData();  // chosen elsewhere
    chatScrollController->UpdateData({});
    _talk.Stop();
    _talk = ShowTalk();
}

void SocialFriendController::OnSeachInputChanged() {
    _selectedFriendUserData = nullptr;
    _talk.Stop();
    friendScrollController->ClearSelection();
    friendScrollController->scrollList->SetScrollPosition(0);
    TenvoEngine::Theme::PlaySound("RoomSelection");
    _searchingName = Engine::Folded(searchingInputAdjustController->InputText());
    _search.Stop();
    _search = RefreshLater();
}

Routine SocialFriendController::RefreshLater() {
    co_await Engine::Wait(0.1);
    Refresh();
}

void SocialFriendController::Send(const std::string& words) {
    if (!_selectedFriendUserData) return;
    const int userId = _selectedFriendUserData->Friend->FriendUserId;
    const ChatLine line = MessageManager::Instance()->SendPrivateChatMessageToUser(
        userId, words, [self = Engine::Handle<SocialFriendController>(this), userId, words](bool isAgreed) {
            if (isAgreed || !self || !self->_selectedFriendUserData ||
                self->_selectedFriendUserData->Friend->FriendUserId != userId)
                return;
            self->_talk = self->ShowTalk();
            TenvoEngine::AInputAdjustController& field = *self->chatInputAdjustController;
            if (field.InputText().empty()) field.textInputField->SetValue(words);
        });
    if (line) chatScrollController->Append(line);
}

void SocialFriendController::OnNewMessageReceive(const ChatLine& line) {
    if (!_selectedFriendUserData || line->SenderUserId != _selectedFriendUserData->Friend->FriendUserId) return;
    chatScrollController->Append(line);
    RefreshChatCounter(line->SenderUserId);  // it was read as it came
}

// ---- What can be done about a friend ----

bool SocialFriendController::HasFriend() const {
    if (!_selectedFriendUserData) Core::LogWarning("No friend is selected.");
    return _selectedFriendUserData != nullptr;
}

Routine SocialFriendController::BlockFriendClicked() {
    if (HasFriend() && co_await SocialHelper::ShowBlockAlert(&Object(), _selectedFriendUserData->Friend->FriendUserId))
        TenvoEngine::NotificationController::Instance()->SendNotification(NotificationType::FriendUpdate);
}

Routine SocialFriendController::UnBlockFriendClicked() {
    if (!HasFriend()) co_return;
    const int userId = _selectedFriendUserData->Friend->FriendUserId;
    if (!co_await AlertController::ShowConfirmedAlert("Unblock", "Are you sure you want to unblock this user?"))
        co_return;
    const auto answer = co_await UnBlockUser(userId);
    AlertController::ShowBasicAlert(
        "Unblock", answer.IsSuccess ? Translate("User has been unblocked.")
                                    : Core::FormatText(Translate("Failed to unblock user: {0}"), answer.Message));
}

void SocialFriendController::ReportFriendClicked() {
    if (HasFriend()) SocialHelper::ShowReportUserAlert(&Object(), *_selectedFriendUserData);
}

void SocialFriendController::ChallengeFriendClicked() { HasFriend(); }

void SocialFriendController::InviteFriendClicked() { OpenFriendOptions(SocialFriendOptionPanelEnum::InviteFriend); }
void SocialFriendController::AddFriendClicked() { OpenFriendOptions(SocialFriendOptionPanelEnum::AddFriend); }
void SocialFriendController::BlockListFriendClicked() { OpenFriendOptions(SocialFriendOptionPanelEnum::BlockFriend); }

}  // namespace Orvane2
