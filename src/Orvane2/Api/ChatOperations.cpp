#include "Orvane2/Api/ChatOperations.h"

#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/User/LobbyUser.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<SendMessageToLobbyRequest> SendChatMessage(std::shared_ptr<ORVSharedUser> speaker, Text text) {
    const auto say = [&](auto request) {
        request.Text = std::move(text);
        request.SharedUser = speaker;
        return Send<decltype(request), SendMessageToLobbyResponse>(std::move(request));
    };
    if (dynamic_cast<const LobbyUser*>(speaker.get())) return say(SendMessageToLobbyRequest());
    SendMessageToChannelRequest request;
    request.ChannelName = ChannelNameHelper::RedisPublicChannel();
    return say(std::move(request));
}

AnswerTo<SendMessageToChannelRequest> SendChatMessageToChannel(Text channel, Text text) {
    SendMessageToChannelRequest request;
    request.ChannelName = std::move(channel);
    request.Text = std::move(text);
    return Send(std::move(request));
}

AnswerTo<SendPrivateChatRequest> SendPrivateChatMessage(int userId, Text text) {
    SendPrivateChatRequest request;
    request.ToUserId = userId;
    request.Text = std::move(text);
    return Send(std::move(request));
}

AnswerTo<RefreshChatCounterRequest> RefreshChatCounter(int friendUserId) {
    RefreshChatCounterRequest request;
    request.FriendUserId = friendUserId;
    return Send(std::move(request));
}

AnswerTo<ListRecentMessagesRequest> ListRecentMessages(std::string channelName) {
    ListRecentMessagesRequest request;
    request.RequestId = "ListRecentMessages=" + channelName;
    request.ChannelName = std::move(channelName);
    return Send(std::move(request));
}

AnswerTo<ReportAbuseMessageRequest> ReportAbuseMessage(int messageId) {
    ReportAbuseMessageRequest request;
    request.MessageId = messageId;
    return Send(std::move(request));
}

}  // namespace Orvane2
