#pragma once
#include "Orvane2/Social/MessageManager.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/Lists/GenericDataDrivenController.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// Lines of a chat, and lists of them. What players write is shown as they typed it, but for the strip over the scene.
namespace Orvane2 {

class TimeStampView;
class UUserProfileController;

// A line with whoever says it. A tap opens their card.
class SocialPublicCellViewController : public TenvoEngine::GenericDataDrivenCellController<ChatLine> {
public:
    Engine::Handle<UUserProfileController> userProfileController;
    Engine::Handle<Engine::Label> chatText;
    Engine::Handle<TimeStampView> timeStampView;
    void CellClicked() override;
    COMPONENT

protected:
    void UpdateUi(const ChatLine& line) override;
};

// The same in a fleet, where notices stand between the lines: the name in them is loud.
class SocialFleetChatCellViewController : public SocialPublicCellViewController {
public:
    Engine::Handle<TenvoEngine::MultiUIStateController> messageViewStateController;  // 0 for a line, 1 for a notice
    Engine::Handle<Engine::Label> systemMessageTxt;
    void CellClicked() override;
    COMPONENT

protected:
    void UpdateUi(const ChatLine& line) override;
};

// A short one, over the scene: "Nell Good morning." Words that the game itself uses are read in the player's language.
class SceneChatCellViewController : public SocialPublicCellViewController {
public:
    COMPONENT

protected:
    void UpdateUi(const ChatLine& line) override;
};

// As the lobby has them: "@Nell:" and what she says in a column of its own.
class SceneChatUICell : public SocialPublicCellViewController {
public:
    Engine::Handle<Engine::Label> playerName, playerMessage;
    COMPONENT

protected:
    void UpdateUi(const ChatLine& line) override;
};

// The newest lines; the newest of them is at the end, and in sight.
class SocialPublicScrollViewController : public TenvoEngine::GenericDataDrivenController<ChatLine> {
public:
    int limitMessageDisplay = 100;  // 0 shows all

    void UpdateUI(std::vector<ChatLine> lines);
    void InsertData(const ChatLine& line, bool scrollsToIt = true);
    void OnEnable() override {}  // what it shows is still there
    COMPONENT

private:
    Engine::Routine ScrollToBottom();
    Engine::Routine _scrolling;
};

// Only the last line, where there is no room for more.
class SocialSingleChatController : public TenvoEngine::TenvoBehaviour, public IMessageReceiver {
public:
    Engine::Handle<Engine::Label> userNameTxt, messageTxt;
    ChatKind Hears() const override { return ChatKind::Public; }
    void OnNewMessageReceive(const ChatLine& line) override;
    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType, const std::any&) override { ShowNewest(); }
    void OnEnable() override;
    void OnDisable() override;
    COMPONENT

private:
    void ShowNewest();
    Engine::Routine Fetch();
};

}  // namespace Orvane2
