#include "Orvane2/Social/MessageManager.h"

#include <algorithm>

#include "Engine/Text/Letters.h"
#include "Orvane2/Characters/CharacterHead.h"
#include "Orvane2/Services/Badges.h"
#include "Orvane2/Session/ConnectionController.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Social/AllianceManager.h"
#include "Orvane2/Social/IPlayerManager.h"
#include "SharedModel/DesignManagers/SharedManager.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Controller/GameSceneController.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {

using Engine::Operation;
using SharedModel::ChannelNameHelper, SharedModel::Text, SharedModel::WssMessageType;
using TenvoEngine::GameSceneControllerExtension, TenvoEngine::NotificationController, TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(MessageManager, TenvoEngine::SingletonBase)
END

ChatLine SocialChatCellData::ToSocialChatCellData(const SharedModel::MessageApiResponseBase& message) {
    const auto line = std::make_shared<SocialChatCellData>();
    line->MessageId = message.MessageId;
    line->ChatMessage = message.IsTranslated ? SharedModel::Text(SharedModel::Translate(message.Text)) : message.Text;
    line->TimStamp = message.SendTime;
    line->SharedUser = message.SharedUser;
    line->SenderUserId = message.SharedUser ? message.SharedUser->UserId : 0;
    line->SenderName = message.SharedUser ? message.SharedUser->UserName : "";
    return line;
}

ChatLine SocialChatCellData::Heard(const Push& push) {
    ChatLine line = ToSocialChatCellData(*push.Read<SharedModel::MessageApiResponseBase>());
    if (line->SharedUser) line->SenderName = line->SharedUser->UserNameOnly;
    return line;
}

bool MessageManager::IsBlocked(const SocialChatCellData& line) {
    const SharedModel::FriendUserData* const link = DataController::Instance()->GetFriendUserData(line.SenderUserId);
    return link && link->Friend->FriendType == SharedModel::FriendType::Ignore;
}

std::set<int> MessageManager::BlockedUsers() {
    std::set<int> blocked;
    for (const auto& [id, known] : DataController::Instance()->Friends())
        if (known->Friend->FriendType == SharedModel::FriendType::Ignore) blocked.insert(known->Friend->FriendUserId);
    return blocked;
}

// ---- What is said ----

// Null where the server has not answered.
static Operation<std::optional<std::vector<ChatLine>>> Ask(std::string channel) {
    const auto answer = co_await ListRecentMessages(std::move(channel));
    if (!answer.IsSuccess) co_return std::nullopt;
    std::vector<ChatLine> lines;
    for (const auto& message : answer.Response->Messages)
        if (message->WssMessageType == WssMessageType::CHAT_MESSAGE)
            lines.push_back(SocialChatCellData::ToSocialChatCellData(*message));
    co_return lines;
}

// Nobody has pushed what came while the connection was lost, also from the player.
static Engine::Routine CatchUpWithPublic(MessageManager& messages) {
    const auto lines = co_await Ask(ChannelNameHelper::RedisPublicChannel());
    if (!lines) co_return;
    std::set<int> known;
    for (const ChatLine& line : messages.CurrentPublicChatMessageList()) known.insert(line->MessageId);
    for (const ChatLine& line : *lines)
        if (!known.contains(line->MessageId)) messages.OnSocialChatMessageReceived(nullptr, line);
}

static Engine::Routine CatchUpWithFriends() {
    if (!co_await DataController::Instance()->FetchUserFriendData(true)) co_return;
    Others().Badges->RefreshBadge(BadgeType::NewFriendChatMsg);
    Others().Badges->RefreshBadge(BadgeType::NewInviteFriends);
}

static Engine::Routine CatchUpWithFleet() {
    if (co_await AllianceManager::Instance()->GetRecentAllianceMessages())
        NotificationController::Instance()->SendNotification(NotificationType::AllianceUpdate);
}

void MessageManager::SingletonAwake() {
    _lines = {Pushes(WssMessageType::CHAT_MESSAGE), [this](const Push& push) { Hear(push); }};
    ConnectionController::Instance()->Reconnected.Add([this] {  // both live equally long
        for (auto& [id, talk] : Now().Private) talk.HasHistory = false;
        CatchUpWithPublic(*this);
        CatchUpWithFriends();
        CatchUpWithFleet();
        DataController::Instance()->QueryAllMails(true);
    });
}

MessageManager::Session& MessageManager::Now() {
    const auto& user = DataController::Instance()->User();
    if (_session.Of.lock() != user) _session = {.Of = user};
    return _session;
}

void MessageManager::Hear(const Push& push) {
    const ChatLine line = SocialChatCellData::Heard(push);
    const int self = Player().Id, speaker = line->SenderUserId;
    const bool isInLobby = push.Channel == ChannelNameHelper::LobbyChannel();
    if (isInLobby) Now().Lobby.push_back(line);
    if (isInLobby) Tell(ChatKind::Lobby, line, nullptr);
    else if (push.Channel == ChannelNameHelper::RedisPublicChannel()) OnSocialChatMessageReceived(nullptr, line);
    else if (speaker == self) HearOwn(push.Channel, line);
    else if (push.Channel == ChannelNameHelper::PrivateUserChatChannelName(speaker, self))
        OnPrivateChatMessageReceived(line);
}

// What the player writes to a friend on another device. Talks that nobody has opened here are fetched whole.
void MessageManager::HearOwn(const Text& channel, const ChatLine& line) {
    for (auto& [userId, talk] : Now().Private) {
        if (channel != ChannelNameHelper::PrivateUserChatChannelName(userId, Player().Id)) continue;
        talk.Lines.push_back(line);
        NotificationController::Instance()->SendNotification(NotificationType::FriendUpdate);
    }
}

void MessageManager::OnSocialChatMessageReceived(const IMessageReceiver* origin, const ChatLine& line) {
    Now().Public.Set(line->MessageId, line);
    Tell(ChatKind::Public, line, origin);
}

void MessageManager::OnPrivateChatMessageReceived(const ChatLine& line) {
    Now().Private[line->SenderUserId].Lines.push_back(line);
    Tell(ChatKind::Private, line, nullptr);
}

void MessageManager::RegisterMessageReceiverDelegate(Engine::Handle<IMessageReceiver> receiver) {
    if (std::ranges::find(_messageReceivers, receiver) == _messageReceivers.end())
        _messageReceivers.push_back(receiver);
}

bool MessageManager::DeRegisterMessageReceiverDelegate(const IMessageReceiver& receiver) {
    return std::erase_if(_messageReceivers, [&](const auto& known) { return known.TryGet() == &receiver; });
}

void MessageManager::Tell(ChatKind kind, const ChatLine& line, const IMessageReceiver* origin) {
    std::erase_if(_messageReceivers, [](const auto& receiver) { return !receiver; });
    if (IsBlocked(*line)) return;
    for (const auto& receiver : std::vector(_messageReceivers))
        if (receiver && receiver.TryGet() != origin && receiver->Hears() == kind) receiver->OnNewMessageReceive(line);
}

// ---- What was said ----

std::vector<ChatLine> MessageManager::CurrentPublicChatMessageList() {
    const std::set<int> blocked = BlockedUsers();  // looked up once: there may be thousands of lines
    std::vector<ChatLine> lines;
    for (const auto& [id, line] : Now().Public)
        if (!blocked.contains(line->SenderUserId)) lines.push_back(line);
    std::ranges::stable_sort(lines, {}, &SocialChatCellData::TimStamp);
    return lines;
}

std::vector<ChatLine> MessageManager::CurrentLobbyMessageList() {
    std::vector<ChatLine> lines = Now().Lobby;
    std::erase_if(lines, [](const ChatLine& line) { return IsBlocked(*line); });
    return lines;
}

Operation<bool> MessageManager::GetRecentPublicMessages() {
    const auto lines = co_await Ask(ChannelNameHelper::RedisPublicChannel());
    if (!lines) co_return false;
    for (const ChatLine& line : *lines) Now().Public.Set(line->MessageId, line);
    Now().HasPublicHistory = true;
    co_return true;
}

Operation<std::optional<std::vector<ChatLine>>> MessageManager::GetRecentFriendChatMessages(int friendUserId) {
    if (!Now().Private[friendUserId].HasHistory) {
        auto lines = co_await Ask(ChannelNameHelper::PrivateUserChatChannelName(friendUserId, Player().Id));
        if (!lines) co_return std::nullopt;
        Talk& talk = Now().Private[friendUserId];
        for (const ChatLine& line : talk.Lines)  // that came since
            if (!line->MessageId ||
                std::ranges::find(*lines, line->MessageId, &SocialChatCellData::MessageId) == lines->end())
                lines->push_back(line);
        talk = {std::move(*lines), true};
    }
    std::vector<ChatLine> lines = Now().Private[friendUserId].Lines;
    std::erase_if(lines, [](const ChatLine& line) { return IsBlocked(*line); });
    co_return lines;
}

// ---- What the player says ----

ChatLine MessageManager::Write(Text text) {
    if (text.IsNullOrEmpty()) return nullptr;
    const SharedModel::ORVUser& user = Player();
    const auto self = std::make_shared<SharedModel::ORVSharedUserBase>(user);
    if (const auto& ship = DataController::Instance()->Ship()) self->CharacterModel = LeaderOf(*ship);
    const auto line = std::make_shared<SocialChatCellData>();
    line->ChatMessage = std::move(text);
    line->SenderUserId = user.Id;
    line->SenderName = self->UserNameOnly;
    line->TimStamp = SharedModel::SharedManager::CurrentTime();
    line->SharedUser = self;
    return line;
}

template <class Sent>
static Engine::Routine Follow(Sent sent, std::function<void(bool, int)> answered) {
    const auto answer = co_await sent;
    answered(answer.IsSuccess, answer.Response ? answer.Response->MessageId : 0);
}

ChatLine MessageManager::SendChatMessageToChannel(Text channel, Text text, std::function<void(bool)> answered) {
    const ChatLine line = Write(std::move(text));
    auto* const speaker = GameSceneControllerExtension::CurrentPlayerManager();
    if (!line || !speaker) return line;
    _unanswered.push_back({line, channel.Value(), 0});
    Follow(speaker->SendChatMessageToChannel(std::move(channel), *line), [this, line, answered](bool isAgreed, int) {
        Answer(line);
        if (answered) answered(isAgreed);
    });
    return line;
}

ChatLine MessageManager::SendPrivateChatMessageToUser(int userId, Text text, std::function<void(bool)> answered) {
    const ChatLine line = Write(std::move(text));
    auto* const speaker = GameSceneControllerExtension::CurrentPlayerManager();
    if (!line || !speaker) return line;
    Now().Private[userId].Lines.push_back(line);
    _unanswered.push_back({line, ChannelNameHelper::PrivateUserChatChannelName(userId, Player().Id), userId});
    Follow(speaker->SendChatMessageToUser(userId, *line), [this, userId, line, answered](bool isAgreed, int id) {
        Answer(line);
        line->MessageId = id;
        if (!isAgreed) std::erase(Now().Private[userId].Lines, line);
        if (answered) answered(isAgreed);
    });
    return line;
}

void MessageManager::Answer(const ChatLine& line) {
    std::erase_if(_unanswered, [&](const Said& said) { return said.Line == line; });
}

Engine::Routine MessageManager::SayWhatWasLost() {
    for (const Said& said : std::exchange(_unanswered, {})) {
        constexpr double seconds = 60;  // the clocks may differ
        const SocialChatCellData& lost = *said.Line;
        if (lost.SenderUserId != Player().Id) continue;
        const auto lines = co_await Ask(said.Channel);
        const auto isThere = [&](const ChatLine& line) {
            return line->SenderUserId == lost.SenderUserId && line->TimStamp > lost.TimStamp.AddSeconds(-seconds) &&
                   line->ChatMessage == Engine::InOneLine(lost.ChatMessage.Value());
        };
        if (!lines || std::ranges::any_of(*lines, isThere)) continue;
        if (said.FriendUserId) SendPrivateChatMessageToUser(said.FriendUserId, lost.ChatMessage);
        else SendChatMessageToChannel(said.Channel, lost.ChatMessage);
    }
}

}  // namespace Orvane2
