#include "Orvane2/Social/PlayerDealings.h"

#include "Core/Format.h"
#include "Engine/Canvas/Canvas.h"
#include "Engine/Text/AsTyped.h"
#include "Orvane2/Api/FriendOperations.h"
#include "Orvane2/Helpers/SocialHelper.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/SocialMenuPanel.h"
#include "SharedModel/BLLs/HullBLL.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Extensions/StringHelper.h"

namespace Orvane2 {

using SharedModel::FriendType;
using TenvoEngine::NotificationController, TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(PlayerDealings, Engine::Component)
    MEMBERS(friendText, looks, write)
    ACTION(OnAddFriendPress)
    ACTION(OnWritePress)
    ACTION(OnBlockPress)
    ACTION(OnReportPress)
END

void PlayerDealings::Init(const Profile& user) {
    _user = user;
    ShowFriendship();
}

static std::optional<FriendType> LinkTo(const Profile& user) {
    const auto* const link = DataController::Instance()->GetFriendUserData(UserIdOf(*user));
    return link ? std::optional(link->Friend->FriendType) : std::nullopt;
}

void PlayerDealings::ShowFriendship() {
    if (!_user) return;
    const std::optional<FriendType> link = LinkTo(_user);
    looks->UpdateUIState(link == FriendType::Friend ? 1 : link == FriendType::Ignore ? 2 : 0);
    write->SetActive(link == FriendType::Friend && SharedModel::HullBLL::HasShip(Player()));
    friendText->SetText(SharedModel::Translate(link == FriendType::Invited    ? "Cancel request"
                                               : link == FriendType::Approval ? "Accept request"
                                               : link == FriendType::Ignore   ? "Unblock"
                                                                              : "Add friend"));
}

Engine::Operation<bool> PlayerDealings::ChangeFriendship() {
    const int userId = UserIdOf(*_user);
    const std::string name = Engine::AsTyped(TenvoEngine::GetUserNameNoNumber(_user->GetUserName().Value()));
    switch (LinkTo(_user).value_or(FriendType::Unfriended)) {
        case FriendType::Friend:
            co_return co_await TenvoEngine::AlertController::ShowConfirmedAlert(
                "Remove friend", Core::FormatText(SharedModel::Translate("Remove {0} from your friends?"), name)) &&
                (co_await RemoveFriend(userId)).IsSuccess;
        case FriendType::Invited: co_return (co_await CancelFriendRequest(userId)).IsSuccess;
        case FriendType::Approval: co_return (co_await AcceptFriendRequest(userId)).IsSuccess;
        case FriendType::Ignore: co_return (co_await UnBlockUser(userId)).IsSuccess;
        default: co_return co_await SocialHelper::ShowFriendRequestAlert(&Object(), *_user);
    }
}

Engine::Routine PlayerDealings::Act(std::function<Engine::Operation<bool>()> deed) {
    auto& buttons = *Object().Get<Engine::CanvasGroup>();
    buttons.IsInteractable = false;
    co_await deed();
    buttons.IsInteractable = true;
    ShowFriendship();
}

void PlayerDealings::OnWritePress() { OpenTalkWith(UserIdOf(*_user)); }

void PlayerDealings::OnBlockPress() {
    Act([this] { return SocialHelper::ShowBlockAlert(&Object(), UserIdOf(*_user)); });
}

void PlayerDealings::OnReportPress() {
    Act([this] { return SocialHelper::ShowReportUserAlert(&Object(), *_user); });
}

std::span<const NotificationType> PlayerDealings::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::FriendUpdate};
    return types;
}

void PlayerDealings::OnEnable() { NotificationController::Instance()->RegisterNotification(*this); }
void PlayerDealings::OnDisable() {
    if (auto* const bus = NotificationController::Instance()) bus->UnregisterNotification(*this);
}

}  // namespace Orvane2
