#include <gmock/gmock.h>

#include "Core/Strings.h"
#include "LocalServer/TestServer.h"
#include "SharedModel/Apis/AccountMessages.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

// What strangers may take of a server that stands on the internet.
namespace LocalServer {
namespace {

using namespace SharedModel;
using testing::HasSubstr;

struct LimitsTest : testing::Test {
    // Over a connection of its own, as a proxy passes it on.
    template <class Request>
    std::string Ask(const Request& request, const std::string& address, int* status = nullptr) {
        return Wire(server.Port())
            .Http("POST", Request::Route.Url, "\r\nX-Forwarded-For: 1.1.1.1, " + address, request.ToJson(), status);
    }
    std::string SignIn(const std::string& address) {
        DeviceLoginRequest request;
        request.UserDeviceInfo = std::make_shared<UserDeviceInfo>();
        request.UserDeviceInfo->DeviceKey = Core::NewGuid();
        request.UserDeviceInfo->RulesOfBattle = SharedModel::RulesOfBattle;
        request.UserDeviceInfo->DeviceType = DeviceType::DeviceTypeAndroid;
        return Ask(request, address);
    }

    TestServer server;
};

TEST_F(LimitsTest, LetOneAddressMakeTenAccountsAnHour) {
    constexpr const char* refusal = "So many people have come in lately";
    for (int i = 0; i < 10; ++i) EXPECT_THAT(SignIn("203.0.113.7"), HasSubstr("Jwt"));
    EXPECT_THAT(SignIn("203.0.113.7"), HasSubstr(refusal));
    EXPECT_THAT(SignIn("198.51.100.1"), HasSubstr("Jwt")) << "somebody else";
    for (int i = 0; i < 10; ++i) EXPECT_THAT(SignIn("2001:db8::" + std::to_string(i)), HasSubstr("Jwt"));
    EXPECT_THAT(SignIn("2001:db8::ffff"), HasSubstr(refusal)) << "a connection has many of these";
    server.PassTime(3600);
    EXPECT_THAT(SignIn("203.0.113.7"), HasSubstr("Jwt"));
    for (int i = 0; i < 20; ++i) TestPlayer(server, Core::NewGuid());  // of this machine
}

TEST_F(LimitsTest, SendCodesOnlyToAddresses) {
    PreEmailCodeLoginRequest request;
    for (const char* const nonsense :
         {"bea", "@harbour.example", "bea@", "b\nea@harbour.example", "b\x1b[2J@x.example"}) {
        request.Email = nonsense;
        EXPECT_THAT(Ask(request, "203.0.113.7"), HasSubstr("This is no e-mail address.")) << nonsense;
    }
    for (int i = 0; i < 7; ++i) {
        request.Email = "bea" + std::to_string(i) + "@harbour.example";
        EXPECT_EQ(Core::Contains(Ask(request, "203.0.113.7"), "Too many codes"), i >= 5);
    }
}

TEST_F(LimitsTest, HearNobodyOutWhoGoesOnForEver) {
    TestPlayer player(server);
    DoesUsernameExistRequest request;
    request.UserName = std::string(3000, 'x');
    EXPECT_EQ(player.Ask(request).ErrorMessage, "This text is too long.");
    request.UserName = std::string(20'000, 'x');
    EXPECT_EQ(player.Ask(request).ErrorMessage, "This message is too long.");
    int status = 0;
    Ask(request, "203.0.113.7", &status);
    EXPECT_EQ(status, 413) << "without an account it is not even read";
    EXPECT_TRUE(player.Ask(HeartbeatRequest()).IsSuccess());
}

// Whoever makes accounts that give up gains no more by them than in a few fights.
TEST_F(LimitsTest, LetFewDuelsCount) {
    TestPlayer player(server);
    std::vector<std::string> stakes;
    for (int i = 0; i < 7; ++i) {
        TestPlayer other(server);
        One2OneMatchmakingReadyResponse ready;
        BattleSceneLoadedRequest loaded;
        FinalizeBattleRequest finish;
        for (TestPlayer* side : {&player, &other}) EXPECT_TRUE(side->Ask(OnlineMatchMakingRequest()).IsSuccess());
        while (ready.WssMessageType != WssMessageType::One2OneOnlineReady)
            Core::ReadJson(player.NextPush(), ready = One2OneMatchmakingReadyResponse());
        stakes.push_back(ready.Battle->BattleShips->front()->WinRewards.Value());
        loaded.BattleId = finish.BattleId = ready.Battle->Id;
        for (TestPlayer* side : {&player, &other}) EXPECT_TRUE(side->Ask(loaded).IsSuccess());
        server.PassTime(190);
        for (TestPlayer* side : {&player, &other}) EXPECT_TRUE(side->Ask(finish).IsSuccess());
    }
    EXPECT_THAT(stakes[4], HasSubstr("trophy"));
    EXPECT_EQ(stakes[5], "");
    EXPECT_EQ(stakes[6], "");
}

// A captain's friends may pay more for a thing than it is worth, but not for a living.
TEST_F(LimitsTest, LetNobodyLiveOnGenerousBuyers) {
    constexpr int sack = 1504;
    TestPlayer seller(server, "admiral:" + Core::NewGuid()), buyer(server, "admiral:" + Core::NewGuid());
    SellItemRequest sell;
    const auto self = seller.Ask(GetCompleteCurrentUserRequest()).User;
    for (const std::shared_ptr<Item>& item : *self->Ship->Items)
        if (item->ItemDesignId == sack) sell.ItemId = item->Id;
    sell.PricePerItem = 100;
    sell.Quantity = 2;
    ASSERT_EQ(seller.Ask(sell).ErrorMessage.Value(), "");
    BuyItemRequest buy;
    buy.SaleId = seller.Ask(ListOwnedMarketSalesRequest()).ActiveSales.back()->Id;
    buy.Quantity = 1;
    EXPECT_EQ(buyer.Ask(buy).ErrorMessage.Value(), "");
    EXPECT_THAT(buyer.Ask(buy).ErrorMessage.Value(), HasSubstr("too far from the usual one"));
    server.PassTime(24 * 3600);
    EXPECT_EQ(buyer.Ask(buy).ErrorMessage.Value(), "");
}

}  // namespace
}  // namespace LocalServer
