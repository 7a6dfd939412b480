#pragma once
#include "Engine/Canvas/Canvas.h"
#include "Engine/Tween.h"
#include "Orvane2/Social/ChatLines.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace TenvoEngine {
class AInputAdjustController;
}

namespace Orvane2 {

class ChatTable;
class DropdownEntityController;
class DropdownCustomEntity;

// The public chat: at home, in the social menu and in the lobby. A line that the player writes shows when the server
// has it; one that is refused goes back into the field.
class SocialPublicController : public TenvoEngine::TenvoBehaviour, public IMessageReceiver {
public:
    SharedModel::PublicChannelEnum targetChannel =
        SharedModel::PublicChannelEnum::RedisPublicChannel;  // to which lines go
    Engine::Handle<SocialPublicScrollViewController> publicScrollViewController;
    Engine::Handle<TenvoEngine::AInputAdjustController> aInputAdjustController;
    Engine::Handle<DropdownEntityController> channelDropDownList;  // where there is more than one channel
    Engine::Handle<Engine::CanvasGroup> chatCanvasGroup;
    Engine::Handle<ChatTable> table;        // the newest line hangs there until the next one comes
    Engine::Handle<Engine::Object> nobody;  // shown as long as nobody has said anything

    void FocusChatField();
    virtual void OpenSocialMenuPanel(bool focus);
    void OpenSocialMenu() { OpenSocialMenuPanel(false); }  // for a button

    ChatKind Hears() const override { return IsInLobby() ? ChatKind::Lobby : ChatKind::Public; }
    void OnNewMessageReceive(const ChatLine& line) override;
    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    void LateUpdate() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    void AnimateChatDisplay(bool show);

private:
    bool IsInLobby() const { return targetChannel == SharedModel::PublicChannelEnum::Lobby; }
    Engine::Routine Fetch();
    void Show();
    void Log(const ChatLine& line);
    Engine::Routine LogWhatIsCut(ChatLine newest);
    void Send(const std::string& words);
    void OfferChannels();

    std::set<int> _blocked;   // whose lines were left out
    ChatLine _logged;         // the last one
    Engine::Routine _bubble;  // watches whether its line is cut
    std::shared_ptr<DropdownCustomEntity> _chatChannelDropdown;
    Engine::Tween _fade;
};

// The strip on the home screen begins open, and closes after a while. A touch opens it, or keeps it open for a while
// more; a second one leads to the social menu.
class ChatDisplayToggle : public TenvoEngine::TenvoBehaviour {
public:
    float waitingTime = 8;
    Engine::Handle<Engine::CanvasGroup> inputContainer, chatDisplayContainer;  // what is open; what is closed
    Engine::Handle<SocialPublicController> socialPublicController;
    Engine::Handle<Engine::TextField> inputField;

    void MaximiseChatDisplay();
    void OpenSocialMenu();
    void Close();
    bool IsOpen() const { return _isOpen; }

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override { StayOpen(); }
    void OnEnable() override;
    void OnStart() override;
    void Update() override;
    void OnRectangleChanged() override;
    COMPONENT

private:
    bool HasRoom() const;
    void ToggleChatDisplay(bool open);
    void StayOpen();  // for a while
    Engine::Routine CloseLater();

    bool _isOpen = false, _isTriggered = false;  // by a touch
    Engine::Routine _waiting;
    Engine::Tween _fade;
};

}  // namespace Orvane2
