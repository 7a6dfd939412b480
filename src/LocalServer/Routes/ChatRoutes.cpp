#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "LocalServer/Chat.h"
#include "LocalServer/Profiles.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace LocalServer {

// Two players alone with each other share a channel that only they can read.
static bool IsPrivateChannelOf(int userId, std::string_view channel) {
    const std::vector<std::string_view> parts = Core::SplitKeepEmpty(channel, "User:");
    if (parts.size() != 3) return false;
    const std::optional<int> first = Core::TryParseInt(parts[1].substr(0, parts[1].find('-')));
    const std::optional<int> second = Core::TryParseInt(parts[2]);
    return first && second && (first == userId || second == userId) &&
           channel == ChannelNameHelper::PrivateUserChatChannelName(*first, *second);
}

// The game asks for the lines of a fleet also while it waits to be let in.
static bool IsApplicant(const ORVUser& user, std::string_view channel) {
    return user.AllianceId && !IsMember(user) && channel == ChannelNameHelper::AllianceChannelName(*user.AllianceId);
}

void ServeChat(Router& router) {
    router.Serve<SendMessageToChannelRequest>([](Call& call, const auto& request, auto&) {
        RequireAccess(call.Me(), request.ChannelName.Value());
        Say(call, request.ChannelName.Value(), request.Text);
    });
    router.Serve<SendMessageToLobbyRequest>(
        [](Call& call, const auto& request, auto&) { Say(call, ChannelNameHelper::LobbyChannel(), request.Text); });
    // The game that sends shows the line already, and learns its number.
    router.Serve<SendPrivateChatRequest>([](Call& call, const auto& request, auto& response) {
        Require(request.ToUserId != call.UserId, "Nobody needs a channel to talk to themselves.");
        Player& receiver = call.Realm.PlayerOf(request.ToUserId);
        Friend* const link = LinkTo(receiver, call.UserId);
        Require(!link || link->FriendType != FriendType::Ignore, "This player does not receive your messages.");
        const Message& line =
            Say(call, ChannelNameHelper::PrivateUserChatChannelName(call.UserId, receiver.Id()), request.Text);
        if (link) {
            ++receiver.Touch(*link).UnreadMessages;
            receiver.Show(EntryOf(call.Realm, *link));
        }
        call.Tell(receiver.Id(), PushOf(call.Realm, line));
        call.TellOtherDevices(PushOf(call.Realm, line));
        response.MessageId = line.Id;
    });
    router.Serve<ListRecentMessagesRequest>([](Call& call, const auto& request, auto& response) {
        const std::string& channel = request.ChannelName.Value();
        if (IsApplicant(call.Me().User(), channel)) return;
        if (!IsPrivateChannelOf(call.UserId, channel)) RequireAccess(call.Me(), channel);
        for (const Message* line : call.Realm.ChatLines.Group(channel))
            response.Messages.push_back(std::make_shared<MessageApiResponseBase>(PushOf(call.Realm, *line)));
    });
    router.Serve<ReportAbuseMessageRequest>([](Call& call, const auto& request, auto&) {
        const Message& line = Found(call.Realm.ChatLines.Find(request.MessageId), "This message is gone.");
        Report(call, "message " + std::to_string(line.Id) + " of player " + std::to_string(line.UserId));
    });
}

}  // namespace LocalServer
