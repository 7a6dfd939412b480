#pragma once
#include <string>
#include <string_view>

#include "Core/Enum.h"

namespace SharedModel {

ENUM(PublicChannelEnum, RedisPublicChannel = 0, Lobby = 1, Battle = 2)

// The names of the chat and push channels. Most carry the server environment that the log-in told.
struct ChannelNameHelper {
    static std::string RedisPublicChannel();
    static std::string LobbyChannel();
    static std::string MarketFeedChannel();
    static std::string BattleChannelName(int battleId);
    static std::string StarSystemChannelName(int starSystemId);
    // The same for both players.
    static std::string PrivateUserChatChannelName(int firstUserId, int secondUserId);
    static std::string AllianceChannelName(int allianceId);

    static std::string GetChannelName(PublicChannelEnum channel);

    // ---- Named, but read by nobody ----
    static std::string MarketChannelName(int userId);
    static std::string PrivateUserChannelName(int userId);
    // Any other channel counts as the public one.
    static PublicChannelEnum GetChannelEnum(std::string_view channelName);
};

}  // namespace SharedModel
