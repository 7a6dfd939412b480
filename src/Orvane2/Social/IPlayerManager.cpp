#include "Orvane2/Social/IPlayerManager.h"

#include "Orvane2/Social/MessageManager.h"

namespace TenvoEngine {

using namespace SharedModel;
using Orvane2::AnswerTo, Orvane2::SocialChatCellData;

AnswerTo<SendMessageToChannelRequest> IPlayerManager::SendChatMessageToChannel(Core::Text channel,
                                                                               const SocialChatCellData& line) {
    return Orvane2::SendChatMessageToChannel(std::move(channel), line.ChatMessage);
}
AnswerTo<SendPrivateChatRequest> IPlayerManager::SendChatMessageToUser(int userId, const SocialChatCellData& line) {
    return Orvane2::SendPrivateChatMessage(userId, line.ChatMessage);
}
AnswerTo<SendMessageToLobbyRequest> IPlayerManager::SendChatMessageToChannel(const SocialChatCellData& line) {
    return Orvane2::SendChatMessage(CurrentUser(), line.ChatMessage);
}

}  // namespace TenvoEngine
