#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Orvane2/Social/UserProfileController.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Panels/MenuPanel.h"

namespace Orvane2 {

// A small card about another player, beside what was touched: OpenPlayerCard() in Menus/Openers.h.
class PlayerInfoPopupMenuPanel : public TenvoEngine::MenuPanel, public TenvoEngine::INotification {
public:
    static constexpr const char* TemplatePath = "PlayerInfoPopupMenuPanel";

    Engine::Handle<Engine::Object> panelContainer;
    Engine::Handle<UPlayerProfileInfoController> userProfileController;
    Engine::Handle<Engine::Label> friendText;  // what can be done about the friendship
    Engine::Handle<Engine::CanvasGroup> buttons;

    void InitPanel(const Engine::Object& beside, const Profile& user);
    void OnAddFriendPress() { Act([this] { return ChangeFriendship(); }); }
    void OnBlockPress();
    void OnReportPress();
    void OnViewProfilePress();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override { ShowFriendship(); }
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;
    COMPONENT

private:
    Engine::Routine Act(std::function<Engine::Operation<bool>()> deed);
    Engine::Operation<bool> ChangeFriendship();
    void ShowFriendship();

    Profile _currentUser;
    Engine::Handle<const Engine::Object> _beside;
};

}  // namespace Orvane2
