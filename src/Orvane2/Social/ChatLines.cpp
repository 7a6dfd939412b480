#include "Orvane2/Social/ChatLines.h"

#include <algorithm>

#include "Engine/Text/AsTyped.h"
#include "Engine/Text/Direction.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Menus/Openers.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/UserOptions.h"
#include "Orvane2/Social/UserProfileController.h"
#include "Orvane2/Widgets/AssetViews.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::AsTyped;

DESCRIBE_COMPONENT(SocialPublicCellViewController, TenvoEngine::EnhancedScrollCell)
    MEMBERS(userProfileController, chatText, timeStampView)
END

DESCRIBE_COMPONENT(SocialFleetChatCellViewController, SocialPublicCellViewController)
    MEMBERS(messageViewStateController, systemMessageTxt)
END

DESCRIBE_COMPONENT(SceneChatCellViewController, SocialPublicCellViewController)
END

DESCRIBE_COMPONENT(SceneChatUICell, SocialPublicCellViewController)
    MEMBERS(playerName, playerMessage)
END

DESCRIBE_COMPONENT(SocialPublicScrollViewController, TenvoEngine::RowDataDrivenPanel)
    MEMBERS(limitMessageDisplay)
END

DESCRIBE_COMPONENT(SocialSingleChatController, TenvoEngine::TenvoBehaviour)
    MEMBERS(userNameTxt, messageTxt)
END

// ---- Lines ----

void SocialPublicCellViewController::UpdateUi(const ChatLine& line) {
    chatText->SetText(AsTyped(line->ChatMessage.Value()));
    userProfileController->UpdateUI(*line);
    if (timeStampView) timeStampView->UpdateUI(line->TimStamp, TimeStampViewType::Past);
}

void SocialPublicCellViewController::CellClicked() {
    const ChatLine line = CurData();
    if (!line->SharedUser || line->SenderUserId == Player().Id) return;
    TenvoEngine::Theme::PlaySound("RoomSelection");
    OpenPlayerCard(line->SharedUser, Object());
}

void SocialFleetChatCellViewController::UpdateUi(const ChatLine& line) {
    const bool isNotice = !line->SharedUser;
    messageViewStateController->UpdateUIState(isNotice, true);
    std::string words = AsTyped(line->ChatMessage.Value());
    if (isNotice) {
        const std::string name = AsTyped(line->NoticeOf);
        if (const size_t at = words.find(name); !name.empty() && at != std::string::npos)
            words.replace(at, name.size(), ColorHelper::ColorString(name, *Engine::Color::Parse("Paper")));
        systemMessageTxt->SetText(ColorHelper::ColorString(words, *Engine::Color::Parse("Glass")));
    } else {
        chatText->SetText(words);
        userProfileController->UpdateUI(Profile(line->SharedUser));
    }
    if (timeStampView) timeStampView->UpdateUI(line->TimStamp, TimeStampViewType::Past);
}

void SocialFleetChatCellViewController::CellClicked() {
    const ChatLine line = CurData();
    if (!line->SharedUser || line->SenderUserId == Player().Id) return;
    const Engine::Object& face = userProfileController->captain->Object();
    auto* const options = PopUpsOver(Object()).ShowPopUpOption<PopUpUserOptionUi>(
        face.ToWorld(Engine::Vector3(face.Rectangle().Center(), 0)), &Object(), PopUpPanelAnchor::Left, false);
    if (options) options->Line = line;
}

void SceneChatCellViewController::UpdateUi(const ChatLine& line) {
    if (userProfileController) userProfileController->UpdateUI(*line);
    chatText->SetText(ColorHelper::ColorString(AsTyped(line->SenderName.Value()), *Engine::Color::Parse("Paper")) +
                      " " + AsTyped(SharedModel::Translate(line->ChatMessage)));
    if (timeStampView) timeStampView->UpdateUI(line->TimStamp, TimeStampViewType::Past);
}

void SceneChatUICell::UpdateUi(const ChatLine& line) {
    // To the right of the name, a colon would part nothing.
    playerName->SetText("@" + AsTyped(line->SenderName.Value()) + (Engine::ReadsFromRight ? "" : ":"));
    playerMessage->SetText(AsTyped(line->ChatMessage.Value()));
}

// ---- Lists ----

// Whoever comes back, and has missed nothing, reads on where they were.
void SocialPublicScrollViewController::UpdateUI(std::vector<ChatLine> lines) {
    if (limitMessageDisplay > 0 && std::ssize(lines) > limitMessageDisplay)
        lines.erase(lines.begin(), lines.end() - limitMessageDisplay);
    const auto isSame = [](const ChatLine& line, const ChatLine& shown) {
        return line->SenderUserId == shown->SenderUserId && line->ChatMessage == shown->ChatMessage;
    };
    if (Initialized() && std::ranges::equal(lines, CellDatas(), isSame)) return;
    UpdateData(std::move(lines));
    _scrolling.Stop();
    _scrolling = ScrollToBottom();
}

// The rows that stay keep the heights that were measured.
void SocialPublicScrollViewController::InsertData(const ChatLine& line, bool scrollsToIt) {
    if (!Initialized()) {
        std::vector<ChatLine> lines(CellDatas().begin(), CellDatas().end());
        lines.push_back(line);
        return UpdateUI(std::move(lines));
    }
    TenvoEngine::ItemList lines = TenvoEngine::Join<ChatLine>(_cellDatas, std::span(&line, 1));
    const int tooMany = limitMessageDisplay > 0 ? std::max(0, lines.Count() - limitMessageDisplay) : 0;
    _cellDatas = lines.Part(tooMany, lines.Count());
    AppendRow(_cellDatas, tooMany);
    if (scrollsToIt) JumpToLastDataIndex();
}

// The list knows its height once it was laid out.
Engine::Routine SocialPublicScrollViewController::ScrollToBottom() {
    co_await Engine::NextFrame();
    JumpToLastDataIndex();
}

// ---- The last line ----

void SocialSingleChatController::OnNewMessageReceive(const ChatLine& line) {
    userNameTxt->SetText(AsTyped(line->SenderName.Value()));
    messageTxt->SetText(AsTyped(line->ChatMessage.Value()));
}

// Its speaker may have been blocked.
std::span<const TenvoEngine::NotificationType> SocialSingleChatController::ListenNotificationTypes() const {
    static constexpr TenvoEngine::NotificationType types[] = {TenvoEngine::NotificationType::FriendUpdate};
    return types;
}

void SocialSingleChatController::OnEnable() {
    TenvoBehaviour::OnEnable();
    MessageManager::Instance()->RegisterMessageReceiverDelegate(static_cast<IMessageReceiver*>(this));
    ShowNewest();
    if (!MessageManager::Instance()->KnowsWhatWasSaid()) Fetch();
}

void SocialSingleChatController::ShowNewest() {
    const std::vector<ChatLine> lines = MessageManager::Instance()->CurrentPublicChatMessageList();
    if (!lines.empty()) OnNewMessageReceive(lines.back());
}

// On a phone nobody else has asked for them.
Engine::Routine SocialSingleChatController::Fetch() {
    if (co_await MessageManager::Instance()->GetRecentPublicMessages()) ShowNewest();
}

void SocialSingleChatController::OnDisable() {
    TenvoBehaviour::OnDisable();
    if (auto* const messages = MessageManager::Instance()) messages->DeRegisterMessageReceiverDelegate(*this);
}

}  // namespace Orvane2
