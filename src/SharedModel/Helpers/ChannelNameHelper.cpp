#include "SharedModel/Helpers/ChannelNameHelper.h"

#include <algorithm>

#include "Core/Strings.h"
#include "SharedModel/ModelServices.h"

namespace SharedModel {

static std::string Prefixed(const std::string& name) {
    return "ORV2-" + Services().Client->ServerEnvironment() + "-CHANNEL-" + name;
}

std::string ChannelNameHelper::RedisPublicChannel() { return Prefixed("PUBLIC"); }
std::string ChannelNameHelper::LobbyChannel() { return Prefixed("LOBBY"); }
std::string ChannelNameHelper::MarketFeedChannel() { return Prefixed("MARKET_FEED"); }
std::string ChannelNameHelper::BattleChannelName(int battleId) {
    return Prefixed("Battle:" + std::to_string(battleId));
}
std::string ChannelNameHelper::StarSystemChannelName(int starSystemId) {
    return Prefixed("StarSystem:" + std::to_string(starSystemId));
}
std::string ChannelNameHelper::PrivateUserChatChannelName(int firstUserId, int secondUserId) {
    const auto [smaller, larger] = std::minmax(firstUserId, secondUserId);
    return Prefixed("-PrivateChat-User:" + std::to_string(smaller) + "-AndUser:" + std::to_string(larger));
}
std::string ChannelNameHelper::AllianceChannelName(int allianceId) { return "alliance-" + std::to_string(allianceId); }

std::string ChannelNameHelper::GetChannelName(PublicChannelEnum channel) {
    if (channel == PublicChannelEnum::Battle) return BattleChannelName(0);
    return channel == PublicChannelEnum::Lobby ? LobbyChannel() : RedisPublicChannel();
}

// ---- Named, but read by nobody ----

std::string ChannelNameHelper::MarketChannelName(int userId) { return Prefixed("MARKET:" + std::to_string(userId)); }

std::string ChannelNameHelper::PrivateUserChannelName(int userId) { return Prefixed("User:" + std::to_string(userId)); }

PublicChannelEnum ChannelNameHelper::GetChannelEnum(std::string_view channelName) {
    if (channelName == RedisPublicChannel()) return PublicChannelEnum::RedisPublicChannel;
    if (channelName == LobbyChannel()) return PublicChannelEnum::Lobby;
    return Core::Contains(channelName, "Battle:") ? PublicChannelEnum::Battle : PublicChannelEnum::RedisPublicChannel;
}

}  // namespace SharedModel
