#pragma once
#include "Orvane2/Social/UserProfileController.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace Orvane2 {

// The buttons beside another player: befriend or write, report, block. One thing at a time.
class PlayerDealings : public Engine::Component, public TenvoEngine::INotification {
public:
    Engine::Handle<Engine::Label> friendText;                     // what can be done about the friendship
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> looks;  // 1 for a friend, 2 for who is blocked
    Engine::Handle<Engine::Object> write;                         // to a friend: on the quay, where a ship leads

    void Init(const Profile& user);
    void OnAddFriendPress() {
        Act([this] { return ChangeFriendship(); });
    }
    void OnWritePress();
    void OnBlockPress();
    void OnReportPress();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override { ShowFriendship(); }
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    Engine::Routine Act(std::function<Engine::Operation<bool>()> deed);
    Engine::Operation<bool> ChangeFriendship();
    void ShowFriendship();

    Profile _user;
};

}  // namespace Orvane2
