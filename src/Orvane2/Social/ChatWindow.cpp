#include "Orvane2/Social/ChatWindow.h"

#include <algorithm>

#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Social/ChatTable.h"
#include "Orvane2/Social/SocialMenuPanel.h"
#include "Orvane2/Widgets/DropdownController.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Data/SaveManager.h"
#include "TenvoEngine/Layout/InputAdjust.h"

namespace Orvane2 {

using SharedModel::ChannelNameHelper;
using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(SocialPublicController, TenvoEngine::TenvoBehaviour)
    MEMBERS(targetChannel, publicScrollViewController, aInputAdjustController, channelDropDownList, chatCanvasGroup,
            table, nobody)
    ACTION(OpenSocialMenu)
END

DESCRIBE_COMPONENT(ChatDisplayToggle, TenvoEngine::TenvoBehaviour)
    MEMBERS(waitingTime, inputContainer, chatDisplayContainer, socialPublicController, inputField)
    ACTION(MaximiseChatDisplay)
    ACTION(OpenSocialMenu)
END

// ---- What is said ----

void SocialPublicController::OnWake() {
    if (aInputAdjustController)
        aInputAdjustController->OnInputFieldSendClicked.Add([this](const std::string& words) { Send(words); });
    if (channelDropDownList) OfferChannels();
}

void SocialPublicController::OnEnable() {
    TenvoBehaviour::OnEnable();
    MessageManager::Instance()->RegisterMessageReceiverDelegate(static_cast<IMessageReceiver*>(this));
    Show();
    // In the lobby, what was said before stays with those who heard it.
    if (!IsInLobby() && !MessageManager::Instance()->KnowsWhatWasSaid()) Fetch();
}

void SocialPublicController::OnDisable() {
    TenvoBehaviour::OnDisable();
    if (auto* const messages = MessageManager::Instance()) messages->DeRegisterMessageReceiverDelegate(*this);
}

// The hall keeps its shape. In a higher window the log takes what is left above it, and leaves room for the bubble.
void SocialPublicController::LateUpdate() {
    if (!table) return;
    constexpr float Bubble = 80;
    Engine::Object& log = publicScrollViewController->Object();
    const Engine::Object& hall = table->Object();
    const float left = Object().Rectangle().Height - hall.Placement().Position.y - hall.Rectangle().Height;
    const float lift = std::min(left, Bubble);
    if (log.Placement().Position.y == lift && log.Placement().Size.y == left - lift) return;
    log.SetPosition({0, lift, 0});
    log.SetSize({0, left - lift});
    publicScrollViewController->JumpToLastDataIndex();
}

Engine::Routine SocialPublicController::Fetch() {
    if (co_await MessageManager::Instance()->GetRecentPublicMessages()) Show();
}

void SocialPublicController::Show() {
    MessageManager& messages = *MessageManager::Instance();
    std::vector<ChatLine> lines =
        IsInLobby() ? messages.CurrentLobbyMessageList() : messages.CurrentPublicChatMessageList();
    _blocked = MessageManager::BlockedUsers();
    const bool isKnown = !lines.empty();
    if (nobody) nobody->SetActive(!isKnown);
    if (table) table->Show(lines);
    if (table && isKnown) {
        _bubble.Stop();
        _bubble = LogWhatIsCut(lines.back());
        if (lines.back() != _logged) lines.pop_back();  // it stands there where it was cut
    }
    _logged = lines.empty() ? nullptr : lines.back();
    publicScrollViewController->UpdateUI(std::move(lines));
}

std::span<const NotificationType> SocialPublicController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::FriendUpdate};
    return types;
}

// Who was blocked leaves the table.
void SocialPublicController::OnNotificationReceived(NotificationType, const std::any&) {
    if (_blocked != MessageManager::BlockedUsers()) Show();
}

void SocialPublicController::OnNewMessageReceive(const ChatLine& line) {
    if (nobody) nobody->SetActive(false);
    Log(table ? table->Say(line) : line);
    if (!table) return;
    _bubble.Stop();
    _bubble = LogWhatIsCut(line);
}

void SocialPublicController::Log(const ChatLine& line) {
    if (line && std::exchange(_logged, line) != line) publicScrollViewController->InsertData(line);
}

// The bubble is small, and may become smaller: what it has no room for can be read in the log at once.
Engine::Routine SocialPublicController::LogWhatIsCut(ChatLine newest) {
    co_await Engine::NextFrame();  // when it has its width
    co_await Engine::Until([=, this] { return table->IsCut(newest); });
    Log(newest);
}

// ---- What the player says ----

void SocialPublicController::Send(const std::string& words) {
    MessageManager::Instance()->SendChatMessageToChannel(ChannelNameHelper::GetChannelName(targetChannel), words,
                                                         [field = aInputAdjustController, words](bool isAgreed) {
                                                             if (!isAgreed && field && field->InputText().empty())
                                                                 field->textInputField->SetValue(words);
                                                         });
}

void SocialPublicController::FocusChatField() { aInputAdjustController->autoFocusInputField = true; }

// Lines go to the public channel, whatever is chosen: the server has no other.
void SocialPublicController::OfferChannels() {
    const AssetConfig& art = ConfigAsset<AssetConfig>();
    _chatChannelDropdown = std::make_shared<DropdownCustomEntity>();
    _chatChannelDropdown->DropdownDataModels = {{SharedModel::Translate("Public"), "", 0, art.GlobalChatIcon},
                                                {SharedModel::Translate("Global"), "", 1, art.PublicChatIcon}};
    _chatChannelDropdown->CurrentTargetId = TenvoEngine::SaveDataConfig::CurrentChatChannel;
    _chatChannelDropdown->SelectionChangedDelegate = [](const DropdownDataModel& chosen) {
        TenvoEngine::SaveDataConfig::CurrentChatChannel = chosen.TargetId;
    };
    channelDropDownList->RegisterDropdownDelegate(_chatChannelDropdown.get());
    channelDropDownList->UpdateSelectionEntity(_chatChannelDropdown->CurrentTargetId, true);
}

// ---- The window ----

void SocialPublicController::OpenSocialMenuPanel(bool focus) {
    GameScreen::Current()->OpenMenuPanel<SocialMenuPanel>([focus](SocialMenuPanel& panel) { panel.OpenChat(focus); });
}

// ---- The strip ----

std::span<const NotificationType> ChatDisplayToggle::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::SocialPanelClose};
    return types;
}

// On a narrower screen names and words would lie over each other.
bool ChatDisplayToggle::HasRoom() const { return Object().Rectangle().Width >= 1600; }

// Whoever comes back from the shelf has it open for a while more.
void ChatDisplayToggle::OnEnable() {
    TenvoBehaviour::OnEnable();
    StayOpen();
}

void ChatDisplayToggle::OnStart() {
    if (!HasRoom() || Others().Guide->RunningGuide()) return;
    ToggleChatDisplay(true);
    StayOpen();
}

// It would cover what newcomers are shown.
void ChatDisplayToggle::Update() {
    if (!_isTriggered && Others().Guide->GuideShowing()) Close();
}

// The window may shrink while it is open.
void ChatDisplayToggle::OnRectangleChanged() {
    if (!HasRoom()) Close();
}

void ChatDisplayToggle::MaximiseChatDisplay() {
    if (_isTriggered || !HasRoom()) return OpenSocialMenu();
    _isTriggered = true;
    ToggleChatDisplay(true);
    StayOpen();
}

void ChatDisplayToggle::OpenSocialMenu() {
    _waiting.Stop();
    socialPublicController->OpenSocialMenuPanel(false);
}

void ChatDisplayToggle::StayOpen() {
    _waiting.Stop();
    if (_isOpen) _waiting = CloseLater();
}

void ChatDisplayToggle::Close() {
    _waiting.Stop();
    if (_isOpen) ToggleChatDisplay(false);
}

// Nobody loses what they are about to say.
Engine::Routine ChatDisplayToggle::CloseLater() {
    do co_await Engine::Wait(waitingTime);
    while (inputField->IsSelected() && !inputField->Value().empty());
    ToggleChatDisplay(false);
}

// In a window that has shrunk meanwhile it goes unseen.
void ChatDisplayToggle::ToggleChatDisplay(bool open) {
    constexpr double OpeningTime = 0.5;
    _isOpen = open;
    _isTriggered &= open;
    inputContainer->Object().SetActive(HasRoom());
    _fade.Stop();
    _fade = Engine::Tween::Value(
        inputContainer->Alpha(), open ? 1 : 0, OpeningTime,
        [this, open](float alpha) {
            inputContainer->SetAlpha(alpha);
            chatDisplayContainer->SetAlpha(1 - alpha);
            inputContainer->Object().SetActive(HasRoom() && (open || alpha > 0));
        },
        &Object());
}

// ---- Named, but read by nobody ----

void SocialPublicController::AnimateChatDisplay(bool show) {
    if (Object().IsActiveSelf() == show) return;
    Object().SetActive(true);
    _fade.Stop();
    _fade = Engine::Tween::Value(
        show ? 0 : 1, show ? 1 : 0, 0.2, [this](float alpha) { chatCanvasGroup->SetAlpha(alpha); }, &Object());
    if (!show) _fade.OnComplete([this] { Object().SetActive(false); });
}

}  // namespace Orvane2
