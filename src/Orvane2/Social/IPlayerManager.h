#pragma once
#include "Orvane2/Api/ChatOperations.h"

namespace Orvane2 {
struct SocialChatCellData;
}

namespace TenvoEngine {

// Speaks for the player in a scene with a chat: at home, or in the lobby, where others see who speaks. Each registers
// itself when it wakes; GameSceneControllerExtension::CurrentPlayerManager() is the present one.
struct IPlayerManager {
    virtual ~IPlayerManager() = default;
    virtual std::shared_ptr<SharedModel::ORVSharedUser> CurrentUser() const = 0;

    Orvane2::AnswerTo<SharedModel::SendMessageToChannelRequest> SendChatMessageToChannel(
        Core::Text channel, const Orvane2::SocialChatCellData& line);
    Orvane2::AnswerTo<SharedModel::SendPrivateChatRequest> SendChatMessageToUser(
        int userId, const Orvane2::SocialChatCellData& line);
    // To all who are where the player is.
    Orvane2::AnswerTo<SharedModel::SendMessageToLobbyRequest> SendChatMessageToChannel(
        const Orvane2::SocialChatCellData& line);
};

}  // namespace TenvoEngine
