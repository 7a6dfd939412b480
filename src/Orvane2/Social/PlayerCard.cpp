#include "Orvane2/Social/PlayerCard.h"

#include <algorithm>

#include "Core/Format.h"
#include "Engine/Text/AsTyped.h"
#include "Orvane2/Api/FriendOperations.h"
#include "Orvane2/Helpers/SocialHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Alerts/AlertController.h"
#include "TenvoEngine/Extensions/EngineExtensions.h"

namespace Orvane2 {

using SharedModel::FriendType;
using TenvoEngine::NotificationController, TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(PlayerInfoPopupMenuPanel, TenvoEngine::MenuPanel)
    MEMBERS(panelContainer, userProfileController, friendText, buttons)
    ACTION(OnAddFriendPress)
    ACTION(OnBlockPress)
    ACTION(OnReportPress)
    ACTION(OnViewProfilePress)
END

void OpenPlayerCard(const Profile& player, const Engine::Object& beside) {
    if (UserIdOf(*player) == Player().Id) return OpenPlayerProfile(Player().Id);
    GameScreen::Current()->OpenMenuPanel<PlayerInfoPopupMenuPanel>(
        [&](PlayerInfoPopupMenuPanel& card) { card.InitPanel(beside, player); });
}

void PlayerInfoPopupMenuPanel::InitPanel(const Engine::Object& beside, const Profile& user) {
    _beside = &beside;
    _currentUser = user;
}

void PlayerInfoPopupMenuPanel::OnStart() {
    userProfileController->UpdateUI(_currentUser);
    ShowFriendship();
}

// On the right of what was touched where there is room, else on its left.
void PlayerInfoPopupMenuPanel::LateUpdate() {
    constexpr float gap = 16;
    const Engine::Canvas* const canvas = Engine::Canvas::Of(Object());
    if (!canvas || !_beside) return;
    const Engine::Rectangle safe = Engine::Canvas::SafeArea(), touched = Engine::ScreenBounds(*_beside);
    const Engine::Vector2 half = panelContainer->Rectangle().Size() * canvas->ScaleFactor() / 2.0f;
    const float space = gap * canvas->ScaleFactor();
    const float right = touched.Max().x + space + half.x, left = touched.X - space - half.x;
    const float x = right + half.x + space <= safe.Max().x ? right : left;
    const Engine::Vector2 least = safe.Min() + half + space, most = safe.Max() - half - space;
    TenvoEngine::MoveTo(*panelContainer, {std::clamp(x, least.x, std::max(least.x, most.x)),
                                          std::clamp(touched.Center().y, least.y, std::max(least.y, most.y)), 0});
}

// ---- What the player can do ----

static std::optional<FriendType> LinkTo(const Profile& user) {
    const auto* const link = DataController::Instance()->GetFriendUserData(UserIdOf(*user));
    return link ? std::optional(link->Friend->FriendType) : std::nullopt;
}

void PlayerInfoPopupMenuPanel::ShowFriendship() {
    const std::optional<FriendType> link = LinkTo(_currentUser);
    friendText->SetText(SharedModel::Translate(link == FriendType::Friend     ? "Remove friend"
                                               : link == FriendType::Invited  ? "Cancel request"
                                               : link == FriendType::Approval ? "Accept request"
                                               : link == FriendType::Ignore   ? "Unblock"
                                                                              : "Add friend"));
}

Engine::Operation<bool> PlayerInfoPopupMenuPanel::ChangeFriendship() {
    const int userId = UserIdOf(*_currentUser);
    const std::string name = Engine::AsTyped(_currentUser->GetUserName().Value());
    switch (LinkTo(_currentUser).value_or(FriendType::Unfriended)) {
        case FriendType::Friend:
            co_return co_await TenvoEngine::AlertController::ShowConfirmedAlert(
                "Remove friend", Core::FormatText(SharedModel::Translate("Remove {0} from your friends?"), name)) &&
                (co_await RemoveFriend(userId)).IsSuccess;
        case FriendType::Invited: co_return (co_await CancelFriendRequest(userId)).IsSuccess;
        case FriendType::Approval: co_return (co_await AcceptFriendRequest(userId)).IsSuccess;
        case FriendType::Ignore: co_return (co_await UnBlockUser(userId)).IsSuccess;
        default: co_return co_await SocialHelper::ShowFriendRequestAlert(userId, _currentUser->GetUserName().Value());
    }
}

// One thing at a time.
Engine::Routine PlayerInfoPopupMenuPanel::Act(std::function<Engine::Operation<bool>()> deed) {
    buttons->IsInteractable = false;
    co_await deed();
    buttons->IsInteractable = true;
    ShowFriendship();
}

void PlayerInfoPopupMenuPanel::OnBlockPress() {
    Act([id = UserIdOf(*_currentUser)] { return SocialHelper::ShowBlockAlert(id); });
}

void PlayerInfoPopupMenuPanel::OnReportPress() {
    Act([user = _currentUser] {
        return SocialHelper::ShowReportUserAlert(UserIdOf(*user), user->GetUserName().Value());
    });
}

void PlayerInfoPopupMenuPanel::OnViewProfilePress() {
    const int userId = UserIdOf(*_currentUser);
    CloseMenu();
    OpenPlayerProfile(userId);
}

std::span<const NotificationType> PlayerInfoPopupMenuPanel::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::FriendUpdate};
    return types;
}

void PlayerInfoPopupMenuPanel::OnEnable() { NotificationController::Instance()->RegisterNotification(*this); }
void PlayerInfoPopupMenuPanel::OnDisable() {
    if (auto* const bus = NotificationController::Instance()) bus->UnregisterNotification(*this);
}

}  // namespace Orvane2
