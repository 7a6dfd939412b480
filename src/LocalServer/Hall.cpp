#include "LocalServer/Hall.h"

#include "Engine/Net/NetTimer.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"

namespace LocalServer {

void Hall::TellSoon(const std::shared_ptr<LobbyUser>& step) {
    _steps[step->UserId] = step;
    if (!std::exchange(_isTelling, true)) Engine::CallBetweenRequests(0.1, [this] { TellSteps(); });
}

void Hall::TellSteps() {
    _isTelling = false;
    SubscribeToLobbyResponse push;
    push.WssMessageType = WssMessageType::UPDATE_LOCATION;
    push.MessageArgument = ChannelNameHelper::LobbyChannel();
    for (const auto& [userId, visitor] : std::exchange(_steps, {}))
        if (push.User) push.LobbyUsers.push_back(visitor);
        else push.User = visitor;
    if (!push.User) return;                                               // all have left
    const int onlyOne = push.LobbyUsers.empty() ? push.User->UserId : 0;  // knows it already
    _connections.SendToChannel(push.MessageArgument.Value(), push.ToJson(), onlyOne);
}

}  // namespace LocalServer
