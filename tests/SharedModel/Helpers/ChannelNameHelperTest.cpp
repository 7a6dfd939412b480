#include "SharedModel/Helpers/ChannelNameHelper.h"

#include <gtest/gtest.h>

#include "SharedModel/Helpers/BrotliHelper.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

TEST(ChannelNameHelper, NamesChannelsByServer) {
    struct Signed : TestPlayer {
        std::string ServerEnvironment() override { return "Prod"; }
    };
    const std::string beforeLogin = ChannelNameHelper::LobbyChannel();
    Signed player;
    EXPECT_EQ(beforeLogin, "ORV2--CHANNEL-LOBBY");
    EXPECT_EQ(ChannelNameHelper::RedisPublicChannel(), "ORV2-Prod-CHANNEL-PUBLIC");
    const char* const chat = "ORV2-Prod-CHANNEL--PrivateChat-User:7-AndUser:42";
    EXPECT_EQ(ChannelNameHelper::PrivateUserChatChannelName(42, 7), chat);
    EXPECT_EQ(ChannelNameHelper::PrivateUserChatChannelName(7, 42), chat);
    EXPECT_EQ(ChannelNameHelper::AllianceChannelName(5), "alliance-5");
    EXPECT_EQ(ChannelNameHelper::GetChannelEnum(ChannelNameHelper::BattleChannelName(9)), PublicChannelEnum::Battle);
    EXPECT_EQ(ChannelNameHelper::GetChannelEnum(ChannelNameHelper::LobbyChannel()), PublicChannelEnum::Lobby);
    EXPECT_EQ(ChannelNameHelper::GetChannelEnum("elsewhere"), PublicChannelEnum::RedisPublicChannel);
}

TEST(BrotliHelper, LeavesPlainTextsAlone) {
    bool success = true;
    EXPECT_EQ(BrotliHelper::DecompressToStringFromBase64String("{\"a\":1}", success), "{\"a\":1}");
    EXPECT_FALSE(success);
    EXPECT_EQ(BrotliHelper::DecompressToStringFromBase64String(BrotliHelper::CompressToBase64String("grün"), success),
              "grün");
    EXPECT_TRUE(success);
}

}  // namespace SharedModel
