#include <gtest/gtest.h>

#include <algorithm>

#include "Core/Strings.h"
#include "LocalServer/ServerTest.h"
#include "LocalServer/Tokens.h"
#include "SharedModel/Apis/AccountMessages.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/LeaderboardMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/ResearchMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

// Players among themselves.
namespace LocalServer {
namespace {

using PlayersTest = ServerTest;

TEST_F(PlayersTest, ShowsWhoLiesAtTheSamePlanetAmongManyWhoCome) {
    TestPlayer other(server);
    GoToRequest trip;
    trip.TargetPlanetId = 12;
    for (TestPlayer* both : {&player, &other}) ASSERT_TRUE(both->Ask(trip).IsSuccess());
    server.PassTime(3600);
    trip.TargetPlanetId = 10;
    for (int i = 0; i < 31; ++i) ASSERT_TRUE(TestPlayer(server).Ask(trip).IsSuccess());
    GetNearbyShipsRequest near;
    near.StarSystemId = 1;
    const auto ships = player.Ask(near).NearbyShips;
    EXPECT_EQ(std::ranges::count(ships, Look(other)->Id, &StarSystemUserData::UserId), 1);
}

TEST_F(PlayersTest, TellsAllChangesInTheirOrder) {
    GoToRequest trip;
    trip.TargetPlanetId = 12;
    const std::string answer = Wire(server.Port()).Http("POST", trip.Route.Url, player.Token, trip.ToJson());
    EXPECT_FALSE(Core::Contains(answer, "UpdatedShips")) << "by HTTP it may come after newer ones";
    EXPECT_NE(player.NextPush().find("UpdatedShips"), std::string::npos);
}

TEST_F(PlayersTest, TellsPlayersOfEachOther) {
    TestPlayer other(server);
    const int ownId = Look(player)->Id, theirId = Look(other)->Id;
    for (TestPlayer* both : {&player, &other}) both->Ask(SubscribeToDefaultChannelsRequest());
    SendMessageToChannelRequest line;
    line.ChannelName = "ORV2-Localhost-CHANNEL-PUBLIC";
    line.Text = "Anybody there?";
    const auto said = player.Ask(line);
    ASSERT_TRUE(said.IsSuccess()) << said.ErrorMessage.Value();
    const std::string heard = other.NextPush();
    EXPECT_NE(heard.find("Anybody there?"), std::string::npos);
    EXPECT_NE(heard.find("\"UserId\":" + std::to_string(ownId)), std::string::npos);

    AddFriendRequest ask;
    ask.FriendUserId = theirId;
    EXPECT_EQ(player.Ask(ask).Friend->Friend->FriendType, FriendType::Invited);
    EXPECT_NE(other.NextPush().find("UpdatedFriends"), std::string::npos);
    AcceptFriendRequestRequest accept;
    accept.FriendUserId = ownId;
    EXPECT_EQ(other.Ask(accept).Friend->Friend->FriendType, FriendType::Friend);
}

TEST_F(PlayersTest, LetsNobodyFloodTheTalk) {
    SendMessageToChannelRequest say;
    say.ChannelName = "ORV2-Localhost-CHANNEL-PUBLIC";
    for (const char* const nothing : {"", "  \n", "\u3000\u2800\u200B"}) {
        say.Text = nothing;
        EXPECT_FALSE(player.Ask(say).IsSuccess()) << nothing;
    }
    say.Text = "\x01 one\n\n\n\ttwo ";
    int said = 0;
    for (int i = 0; i < 20; ++i) said += player.Ask(say).IsSuccess();
    EXPECT_EQ(said, 10);
    ListRecentMessagesRequest list;
    list.ChannelName = say.ChannelName;
    EXPECT_EQ(player.Ask(list).Messages.back()->Text, "one two");
    server.PassTime(10);
    EXPECT_TRUE(player.Ask(say).IsSuccess());
}

TEST_F(PlayersTest, GivesEveryNameToOneCaptain) {
    TestPlayer other(server);
    SetStarshipNameRequest name;
    name.StarshipName = "Zo\u00EB";
    ASSERT_TRUE(player.Ask(name).IsSuccess());
    for (const char* const others : {"Max", "Ian"}) {
        name.StarshipName = others;
        ASSERT_TRUE(TestPlayer(server).Ask(name).IsSuccess());
    }
    for (const char* const taken : {"ZO\u00CB", "zoe\u0308", "\u3000Zo\u00EB ", "Zo\u200B\u00EB", "Zo\uFE0F\u00EB",
                                    "\u3000\u3000\u3000", "\u3164\u3164\u3164", "old tern", "Zo", "\u82B1\u5B50",
                                    "OId Tern", "Old  Tern", "\u041Eld Tern", "\u041C\u0430\u0445"}) {
        name.StarshipName = taken;
        EXPECT_FALSE(other.Ask(name).IsSuccess()) << taken;
    }
    for (const char* const free :
         {"Zoe", "Lan", "\u0417\u043E\u044F", "\u661F\u306E\u5B50", "DJ \u0412\u043E\u043B\u043A"}) {
        name.StarshipName = free;
        EXPECT_TRUE(other.Ask(name).IsSuccess()) << free;
    }
}

TEST_F(PlayersTest, RanksFleetsByTheTrophiesOfTheirMembers) {
    ListUsersByRankingRequest board;
    board.LeaderBoardType = LeaderBoardType::AllianceGlobalAllTime;
    board.Start = 1;
    board.Count = 10;
    const auto fleets = player.Ask(board).Users;
    ASSERT_GT(fleets.size(), 1u);
    EXPECT_GT(fleets.back()->Score, 0);
    EXPECT_GE(fleets.front()->Score, fleets.back()->Score);
}

TEST_F(PlayersTest, OpensTheMarketToWhoHasDoneTheResearch) {
    constexpr int laboratory = 15, marketResearch = 80, wornCap = 1001;
    const std::shared_ptr<ORVUser> before = Look(player);
    int spareCap = 0;
    for (const std::shared_ptr<Item>& item : *before->Ship->Items)
        if (item->ItemDesignId == wornCap) spareCap = item->Id;
    SellItemRequest sell;
    sell.ItemId = spareCap;
    sell.PricePerItem = 7;
    sell.Quantity = 1;
    EXPECT_FALSE(player.Ask(sell).IsSuccess());

    AddResearchByPointRequest research;
    research.ResearchDesignId = marketResearch;
    EXPECT_FALSE(player.Ask(research).IsSuccess()) << "without a laboratory";
    ASSERT_TRUE(player.Ask(Build(laboratory)).IsSuccess());
    server.PassTime(60);
    const auto begun = player.Ask(research);
    ASSERT_TRUE(begun.IsSuccess()) << begun.ErrorMessage.Value();
    EXPECT_EQ(player.Ask(research).ErrorMessage, "The Lamp Study is busy.");
    server.PassTime(600);

    EXPECT_GE(player.Ask(ListMarketSalesRequest()).ActiveSales.size(), 10u);
    EXPECT_FALSE(player.Ask(sell).IsSuccess()) << "somebody wears it";
    UnequipItemRequest takeOff;
    takeOff.ItemId = spareCap;
    for (const CharacterLayout* const member : before->Ship->GetCharacterLayouts())
        if (member && std::ranges::count(member->ItemLayouts, spareCap, &ItemLayout::Id))
            takeOff.CharacterId = member->Id;
    ASSERT_TRUE(player.Ask(takeOff).IsSuccess());
    const auto sold = player.Ask(sell);
    ASSERT_TRUE(sold.IsSuccess()) << sold.ErrorMessage.Value();
    EXPECT_FALSE(player.Ask(sell).IsSuccess()) << "there was only one";
    const auto own = player.Ask(ListOwnedMarketSalesRequest()).ActiveSales;
    ASSERT_EQ(own.size(), 1u);
    BuyItemRequest buy;
    buy.SaleId = own.front()->Id;
    EXPECT_EQ(player.Ask(buy).ErrorMessage, "This is your own offer.");

    // What was taken back comes by mail.
    CollectListedItemRequest takeBack;
    takeBack.SaleId = buy.SaleId;
    EXPECT_TRUE(player.Ask(takeBack).IsSuccess());
    EXPECT_FALSE(player.Ask(takeBack).IsSuccess());
    EXPECT_TRUE(player.Ask(ClaimAllMailRequest()).IsSuccess());
    EXPECT_TRUE(player.Ask(ClaimAllMailRequest()).IsSuccess());
    const std::shared_ptr<ORVUser> after = Look(player);
    int caps = 0;
    for (const std::shared_ptr<Item>& item : *after->Ship->Items)
        caps += item->ItemDesignId == wornCap ? item->Quantity : 0;
    EXPECT_EQ(caps, 3);
}

TEST_F(PlayersTest, SignsInByACodeAndSwitchesAccounts) {
    PreEmailCodeLoginRequest send;
    send.Email = "Nell@Harbour.example";
    const auto code = [&] {
        Wire(server.Port()).Http("POST", send.Route.Url, "", send.ToJson());
        const std::string line = server.NextLine();
        return line.substr(line.size() - 9, 8);
    };
    EmailCodeBindRequest bind;
    bind.Email = send.Email;
    bind.Code = "wrong";
    EXPECT_FALSE(player.Ask(bind).IsSuccess());
    bind.Code = code();
    EXPECT_TRUE(player.Ask(send).IsSuccess()) << "who has not heard the answer asks again";
    EXPECT_TRUE(player.Ask(bind).IsSuccess());

    TestPlayer other(server);
    EmailCodeLoginRequest login;
    login.Email = "nell@harbour.example";
    login.Code = code();
    const EmailCodeLoginResponse accounts = other.Ask(login);
    ASSERT_EQ(accounts.TenvoUsers.size(), 1u) << accounts.ErrorMessage.Value();
    EXPECT_FALSE(other.Ask(login).IsSuccess()) << "a code works once";

    // The device signs in as the chosen one from now on.
    ChooseFromPlatformUserIdRequest choose;
    choose.SelectedJwt = accounts.TenvoUsers.front()->Jwt;
    choose.UserDeviceInfo = std::make_shared<UserDeviceInfo>();
    choose.UserDeviceInfo->DeviceKey = other.DeviceKey;
    choose.UserDeviceInfo->DeviceType = DeviceType::DeviceTypeAndroid;
    const auto chosen = other.Ask(choose);
    EXPECT_TRUE(chosen.IsSuccess()) << chosen.ErrorMessage.Value();
    TestPlayer switched(server, other.DeviceKey);
    EXPECT_EQ(Look(switched)->Id, Look(player)->Id);
    UnlinkCurrentDeviceRequest leave;
    leave.DeviceKeyToUnlink = other.DeviceKey;
    EXPECT_TRUE(other.Ask(leave).IsSuccess()) << "before the game has begun anew";
}

TEST_F(PlayersTest, ForgetsADeviceAndWhoeverCameInByItAlone) {
    const int id = Look(player)->Id;
    ChooseFromPlatformUserIdRequest choose;
    choose.SelectedJwt = player.Token;
    choose.UserDeviceInfo = std::make_shared<UserDeviceInfo>();
    choose.UserDeviceInfo->DeviceKey = "a phone";
    choose.UserDeviceInfo->DeviceType = DeviceType::DeviceTypeAndroid;
    EXPECT_TRUE(player.Ask(choose).IsSuccess());
    TestPlayer phone(server, "a phone"), same(server, player.DeviceKey), thief(server, player.DeviceKey);
    UnlinkCurrentDeviceRequest unlink;
    unlink.DeviceKeyToUnlink = player.DeviceKey;
    for (int i = 0; i < 2; ++i) EXPECT_TRUE(same.Ask(unlink).IsSuccess()) << "who has not heard the answer asks again";
    EXPECT_FALSE(thief.Ask(HeartbeatRequest()).IsSuccess());
    EXPECT_EQ(Look(phone)->Id, id);
    const std::string answer = Wire(server.Port()).Http("POST", HeartbeatRequest::Route.Url, thief.Token, "{}");
    EXPECT_TRUE(Core::Contains(answer, "Please sign in again.")) << answer;
}

TEST_F(PlayersTest, TellsWhenACaptainSignedInLast) {
    constexpr double stay = 3600;
    server.PassTime(stay);
    EXPECT_TRUE(player.Ask(HeartbeatRequest()).IsSuccess());
    const LoginResponse login = TestPlayer(server, player.DeviceKey).Login;
    EXPECT_NEAR((login.ServerDateTime - login.LastLoginDate).TotalSeconds(), stay, 60);
}

TEST_F(PlayersTest, LetsAccountsGo) {
    GetUserRequest look;
    look.UserId = Look(player)->Id;
    DeleteAccountRequest leave;
    EXPECT_FALSE(player.Ask(leave).IsSuccess());
    leave.Confirm = "Confirm";
    EXPECT_TRUE(player.Ask(leave).IsSuccess());

    TestPlayer next(server, player.DeviceKey);  // the device begins anew
    EXPECT_NE(Look(next)->Id, look.UserId);
    EXPECT_EQ(next.Ask(look).User->UserName, "Nobody");
}

TEST(Tokens, EndWithTheDesignsThatTheGameKnows) {
    Realm realm(testing::TempDir() + "tokens");
    BindTokensTo(1);
    const std::string token = NewToken(realm, 5);
    EXPECT_EQ(UserOfToken(realm, token), 5);
    BindTokensTo(2);
    EXPECT_EQ(UserOfToken(realm, token), 0);
}

}  // namespace
}  // namespace LocalServer
