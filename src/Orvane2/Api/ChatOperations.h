#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/SessionMessages.h"

// What players say to each other. The server knows who speaks.
namespace Orvane2 {

// To everybody: in the lobby when the player stands there, else on the public channel.
AnswerTo<SharedModel::SendMessageToLobbyRequest> SendChatMessage(std::shared_ptr<SharedModel::ORVSharedUser> speaker,
                                                                 SharedModel::Text text);
AnswerTo<SharedModel::SendMessageToChannelRequest> SendChatMessageToChannel(SharedModel::Text channel,
                                                                            SharedModel::Text text);
AnswerTo<SharedModel::SendPrivateChatRequest> SendPrivateChatMessage(int userId, SharedModel::Text text);
// The player has read what this friend wrote.
AnswerTo<SharedModel::RefreshChatCounterRequest> RefreshChatCounter(int friendUserId);

AnswerTo<SharedModel::ListRecentMessagesRequest> ListRecentMessages(std::string channelName);
AnswerTo<SharedModel::ReportAbuseMessageRequest> ReportAbuseMessage(int messageId);

}  // namespace Orvane2
