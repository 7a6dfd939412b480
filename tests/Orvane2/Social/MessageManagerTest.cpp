#include "Orvane2/Social/MessageManager.h"

#include <gmock/gmock.h>

#include "Orvane2/Api/FriendOperations.h"
#include "Orvane2/Api/MarketOperations.h"
#include "Orvane2/Home/HomeTest.h"
#include "Orvane2/Social/BadgeController.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using testing::Contains, testing::ElementsAre, testing::IsEmpty;

struct Listener : Engine::Component, IMessageReceiver {
    ChatKind Hears() const override { return ChatKind::Public; }
    void OnNewMessageReceive(const ChatLine& line) override { Heard.push_back(line->ChatMessage.Value()); }
    std::vector<std::string> Heard;
    COMPONENT
};
DESCRIBE_COMPONENT(Listener, Engine::Component)
END

struct MessageManagerTest : HomeTest {
    MessageManager& Messages() { return *MessageManager::Instance(); }
    static std::vector<std::string> TextsOf(const std::vector<ChatLine>& lines) {
        std::vector<std::string> texts;
        for (const ChatLine& line : lines) texts.push_back(line->ChatMessage.Value());
        return texts;
    }
};

TEST_F(MessageManagerTest, OwnLinesStandInPublicOnce) {
    ComeHome("captain");
    auto& listener = Engine::Object::Create("Listener").Add<Listener>();
    Messages().RegisterMessageReceiverDelegate(&listener);
    Messages().RegisterMessageReceiverDelegate(&listener);
    const size_t before = Messages().CurrentPublicChatMessageList().size();
    EXPECT_GT(before, 0U) << "the harbour talks";
    const std::string channel = SharedModel::ChannelNameHelper::RedisPublicChannel();
    EXPECT_EQ(Messages().SendChatMessageToChannel(channel, ""), nullptr);
    EXPECT_NE(Messages().SendChatMessageToChannel(channel, "Soup?"), nullptr);
    EXPECT_TRUE(Becomes([&] { return !listener.Heard.empty(); }));
    world.Steps(10);
    EXPECT_THAT(listener.Heard, ElementsAre("Soup?"));
    const std::vector<ChatLine> lines = Messages().CurrentPublicChatMessageList();
    EXPECT_EQ(lines.size(), before + 1);
    EXPECT_EQ(lines.back()->SenderName, Player().UserNameOnly());
    EXPECT_TRUE(Wait(Messages().GetRecentPublicMessages()));
    EXPECT_EQ(Messages().CurrentPublicChatMessageList().size(), before + 1);
    EXPECT_EQ(Messages().CurrentPublicChatMessageList().back()->SenderName, Player().UserName);
}

TEST_F(MessageManagerTest, WhatWasSaidBeforeIsThereAlsoWhereALineCameOnTheWayHome) {
    const auto line = std::make_shared<SocialChatCellData>();
    line->MessageId = 1;
    StartGame("captain");
    ASSERT_TRUE(world.StepUntil([&] {
        const auto* const data = DataController::Instance();
        if (data && data->User()) Messages().OnSocialChatMessageReceived(nullptr, line);
        return MainSceneController::Instance() != nullptr;
    }));
    WaitForHome();
    EXPECT_GT(Messages().CurrentPublicChatMessageList().size(), 1U);
}

TEST_F(MessageManagerTest, TheTalkOfFriendsEndsWithTheSessionAndRefusedLinesAtOnce) {
    ComeHome("captain");
    const int friendId = Messages().CurrentPublicChatMessageList().front()->SenderUserId;
    std::optional<bool> isAgreed;
    Messages().SendPrivateChatMessageToUser(friendId, "Psst.", [&](bool agreed) { isAgreed = agreed; });
    EXPECT_TRUE(Becomes([&] { return isAgreed.has_value(); }));
    EXPECT_EQ(isAgreed, true);
    EXPECT_THAT(TextsOf(*Wait(Messages().GetRecentFriendChatMessages(friendId))), ElementsAre("Psst."));
    SharedModel::SendPrivateChatRequest elsewhere;  // on another device of the same player
    elsewhere.ToUserId = friendId;
    elsewhere.Text = "Still there?";
    EXPECT_TRUE(LocalServer::TestPlayer(server, GetDeviceKey()).Ask(elsewhere).IsSuccess());
    EXPECT_TRUE(Becomes([&] { return Wait(Messages().GetRecentFriendChatMessages(friendId))->size() == 2; }));

    Messages().SendPrivateChatMessageToUser(Player().Id, "Nobody hears this.", [&](bool agreed) { isAgreed = agreed; });
    EXPECT_TRUE(Becomes([&] { return isAgreed == false; }));
    EXPECT_THAT(TextsOf(Messages().CurrentPublicChatMessageList()), testing::Not(IsEmpty()));

    Wait(BlockUser(friendId));
    for (const ChatLine& line : Messages().CurrentPublicChatMessageList()) EXPECT_NE(line->SenderUserId, friendId);
    DataController::Instance()->ClearUserData();
    EXPECT_THAT(Messages().CurrentPublicChatMessageList(), IsEmpty());
}

TEST_F(MessageManagerTest, WhatIsSaidWhileTheConnectionBreaksArrivesOnce) {
    ComeHome("captain");
    const std::string channel = SharedModel::ChannelNameHelper::RedisPublicChannel();
    const int friendId = Messages().CurrentPublicChatMessageList().front()->SenderUserId;
    server.Kill();
    Messages().SendChatMessageToChannel(channel, "Is anybody there? ");
    Messages().SendPrivateChatMessageToUser(friendId, "Are you?");
    server.Start();
    world.StepUntil([] { return !MainSceneController::Instance(); });  // it begins anew
    WaitForHome();
    const auto said = [&] {
        Wait(Messages().GetRecentPublicMessages());
        return std::ranges::count(TextsOf(Messages().CurrentPublicChatMessageList()), "Is anybody there?");
    };
    EXPECT_TRUE(Becomes([&] { return said() == 1; }));
    EXPECT_THAT(TextsOf(*Wait(Messages().GetRecentFriendChatMessages(friendId))), Contains("Are you?").Times(1));
    Restart();
    EXPECT_EQ(said(), 1);
}

TEST_F(MessageManagerTest, WhatCameWhileTheConnectionWasLostIsThereAndMarked) {
    constexpr int sack = 1504;
    ComeHome("admiral");
    const auto waiting = [](BadgeType type) { return BadgeController::Instance()->StateOf(type).Count; };
    const auto mails = [] { return DataController::Instance()->AllMails().size(); };
    const int requests = waiting(BadgeType::NewInviteFriends);
    const size_t mailsBefore = mails();
    EXPECT_TRUE(Wait(SellItem(Record().GetItemByItemDesignId(sack)->Id, 1, 1)).IsSuccess);
    SharedModel::BuyItemRequest buy;
    buy.SaleId = Wait(ListOwnedMarketSales()).Response->ActiveSales.front()->Id;
    SharedModel::AddFriendRequest ask;
    ask.FriendUserId = Player().Id;

    LoseServer();
    server.Start();
    LocalServer::TestPlayer other(server, "admiral:" + Core::NewGuid());  // the game has not found back yet
    EXPECT_EQ(other.Ask(buy).ErrorMessage.Value(), "");
    EXPECT_EQ(other.Ask(ask).ErrorMessage.Value(), "");
    EXPECT_TRUE(Becomes([&] { return waiting(BadgeType::NewInviteFriends) == requests + 1; }));
    EXPECT_TRUE(Becomes([&] { return mails() == mailsBefore + 1; }));
    SavePicture("home-letters", 1280, 720);
    for (int i = 0; i < 2; ++i) {  // a new window has its own density
        SavePicture("home-letters-phone", 844, 390);
        Engine::Canvas::SetDensity(160);
        world.Steps(2);
    }
    Engine::Canvas::SetDensity(0);
}

}  // namespace Orvane2
