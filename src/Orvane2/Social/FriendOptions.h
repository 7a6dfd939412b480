#pragma once
#include "Orvane2/Social/Friends.h"
#include "SharedModel/Models/Friend.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace Orvane2 {

using OtherUser = std::shared_ptr<SharedModel::ORVSharedUser>;

ENUM(SocialFriendOptionPanelEnum, AddFriend = 0, InviteFriend = 1, BlockFriend = 2)

void OpenFriendOptions(SocialFriendOptionPanelEnum option);

// Who could become a friend, who asks to be one, and who is not to be heard any more.
class SocialFriendOptionPanel : public TenvoEngine::MenuPanel {
public:
    static constexpr const char* TemplatePath = "SocialFriendOptionPanel";

    Engine::Handle<TenvoEngine::MultiUIStateController> uIstateController;  // by the option
    Engine::Handle<Engine::Label> titleText;

    void InitiliseWithOption(SocialFriendOptionPanelEnum option);
    COMPONENT

    // ---- Named, but read by nobody ----
    SocialFriendOptionPanelEnum OptionPanelEnum() const { return _optionPanelEnum; }

private:
    SocialFriendOptionPanelEnum _optionPanelEnum = SocialFriendOptionPanelEnum::AddFriend;
};

// ---- The search ----

// Whom one can ask; beside the others stands why not.
class SocialAddFriendCellController : public TenvoEngine::GenericDataDrivenCellController<OtherUser> {
public:
    Engine::Handle<TenvoEngine::MultiUIStateController> cellStateController;  // 0 offers to ask, 1 has words instead
    Engine::Handle<Engine::Label> friendStateTxt;
    Engine::Handle<UUserProfileController> userRankProfileController;
    Engine::Handle<Engine::Button> addButton;
    Engine::Routine AddFriendClicked();
    COMPONENT

protected:
    void UpdateUi(const OtherUser& user) override;
};

class SocialAddFriendScrollController : public TenvoEngine::GenericDataDrivenController<OtherUser> {
public:
    COMPONENT
};

class SocialAddFriendController : public TenvoEngine::TenvoBehaviour {
public:
    Engine::Handle<TenvoEngine::AInputAdjustController> inputAdjustController;
    Engine::Handle<SocialAddFriendScrollController> friendSearchResultScrollController;
    Engine::Handle<Engine::Object> searchingTxt, emptySearchResult;
    void OnInputChange();
    void ResetClicked();
    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override;
    COMPONENT

private:
    Engine::Routine Search(std::string name);
    Engine::Routine _search;
};

// ---- Who asks, and who is blocked ----

class SocialInviteFriendCellController : public TenvoEngine::GenericDataDrivenCellController<FriendEntry> {
public:
    Engine::Handle<UUserProfileController> userRankProfileController;
    Engine::Handle<Engine::Object> badgeUi;  // on whoever was not seen before
    Engine::Handle<Engine::Button> acceptButton, rejectButton;
    void AcceptClicked();
    void RejectClicked();
    COMPONENT

protected:
    void UpdateUi(const FriendEntry& entry) override;
};

class SocialBlockFriendCellController : public TenvoEngine::GenericDataDrivenCellController<FriendEntry> {
public:
    Engine::Handle<UUserProfileController> userRankProfileController;
    Engine::Handle<Engine::Button> unblockButton;
    void UnblockFriendClicked();
    COMPONENT

protected:
    void UpdateUi(const FriendEntry& entry) override;
};

// The links of one kind, as they are while one looks.
class FriendLinkScrollController : public TenvoEngine::GenericDataDrivenController<FriendEntry>,
                                   public TenvoEngine::INotification {
public:
    void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override { Refresh(); }
    void OnEnable() override;
    void OnDisable() override;
    static const Core::RecordType& Type();
    void OwnTable() const {}

protected:
    virtual SharedModel::FriendType Kind() const = 0;
    virtual void Seen(const std::vector<FriendEntry>& shown) {}

private:
    Engine::Routine Refresh();
};

class SocialInviteFriendScrollController : public FriendLinkScrollController {
public:
    // Nobody had seen the request before the list was last filled.
    bool IsNew(const SharedModel::FriendUserData& entry) const { return _new.contains(entry.GetModelHash()); }
    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    COMPONENT

protected:
    SharedModel::FriendType Kind() const override;
    void Seen(const std::vector<FriendEntry>& shown) override;

private:
    std::set<int> _new;
};

class SocialUnblockFriendScrollController : public FriendLinkScrollController {
public:
    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    COMPONENT

protected:
    SharedModel::FriendType Kind() const override;
};

}  // namespace Orvane2
