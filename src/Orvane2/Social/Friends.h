#pragma once
#include "Orvane2/Social/MessageManager.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Lists/GenericBasicDataDrivenController.h"
#include "TenvoEngine/Lists/GenericDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace TenvoEngine {
class AInputAdjustController;
}

namespace Orvane2 {

class CharacterEntityUI;
class TimeStampView;
class UUserProfileController;

using FriendEntry = std::shared_ptr<SharedModel::FriendUserData>;

// ---- Who they are ----

class SocialFriendCellController : public TenvoEngine::GenericDataDrivenCellController<FriendEntry> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateController> cellStateUiController;  // 1 while selected
    Engine::Handle<UUserProfileController> userRankProfileController;
    Engine::Handle<Engine::Object> msgNotification;  // lines that were not read
    COMPONENT

protected:
    void EnableSelectionUi(bool selected) override;
    void UpdateUi(const FriendEntry& entry) override;
};

class SocialFriendScrollController : public TenvoEngine::GenericDataDrivenController<FriendEntry> {
public:
    bool SafeReloadData() override;  // the player goes on looking at the same place,
    void OnEnable() override;        // unless they were elsewhere
    COMPONENT
};

// ---- What they write ----

// A letter: theirs hangs on the left, the player's own on the right. Between them stands the time after a long silence.
class SocialFriendChatCellController : public TenvoEngine::GenericBasicDataDrivenCellController<ChatLine> {
public:
    static constexpr int UserMessage = 0, TimeMessage = 1, UserLeftView = 0, UserRightView = 1;

    Engine::Handle<TenvoEngine::MultiUIStateController> cellViewState, userViewState;
    Engine::Handle<UUserProfileController> userAllianceMemberProfileController;
    Engine::Handle<Engine::Label> chatTxt;
    Engine::Handle<TimeStampView> timeTxt;
    Engine::Handle<Engine::StackLayout> row;  // the player's own lines end with the face
    COMPONENT

protected:
    void UpdateUi(const ChatLine& line, int index) override;
};

class SocialFriendChatScrollController : public TenvoEngine::GenericBasicDataDrivenController<ChatLine> {
public:
    static constexpr double GapBetweenTimestamps = 15;  // minutes

    void UpdateData(std::vector<ChatLine> lines) override;
    void Append(const ChatLine& line);
    COMPONENT

private:
    void Show(std::vector<ChatLine> lines);
    Engine::Routine ShowNewest();
    std::vector<ChatLine> _lines;  // without the times between them
};

// ---- The alley: friends on the left, and the talk with one of them ----

class SocialFriendController : public TenvoEngine::TenvoBehaviour, public IMessageReceiver {
public:
    static constexpr int FRIEND_SELECTED = 0, NO_FRIEND_SELECTED = 1;

    Engine::Handle<TenvoEngine::MultiUIStateController> friendStateController;
    Engine::Handle<SocialFriendScrollController> friendScrollController;
    Engine::Handle<SocialFriendChatScrollController> chatScrollController;
    Engine::Handle<TenvoEngine::AInputAdjustController> searchingInputAdjustController, chatInputAdjustController;
    Engine::Handle<UUserProfileController> selectedUserProfileController;
    Engine::Handle<CharacterEntityUI> neighbour, self;  // at their windows
    Engine::Handle<Engine::Label> hint;                 // what to do, as long as nobody is chosen

    void SelectTargetFriend(const FriendEntry& entry);
    void OnSeachInputChanged();
    Engine::Routine BlockFriendClicked();
    Engine::Routine UnBlockFriendClicked();
    void ReportFriendClicked();
    void ChallengeFriendClicked();
    void InviteFriendClicked();
    void AddFriendClicked();
    void BlockListFriendClicked();

    ChatKind Hears() const override { return ChatKind::Private; }
    void OnNewMessageReceive(const ChatLine& line) override;
    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override { Refresh(); }
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    Engine::Routine Refresh();
    Engine::Routine RefreshLater();  // once the player stops typing
    int SelectedRow() const;         // -1 for nobody in the list
    Engine::Routine ShowTalk();
    void HaveRead();
    void Send(const std::string& words);
    bool HasFriend() const;  // selected; it is told where not

    std::string _searchingName;  // folded
    FriendEntry _selectedFriendUserData;
    std::vector<FriendEntry> _curDisplayFriendUserData;
    Engine::Routine _search, _talk;
};

}  // namespace Orvane2
