#include <gtest/gtest.h>

#include "LocalServer/TestServer.h"
#include "SharedModel/Apis/AccountMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/User/LobbyUser.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace LocalServer {
namespace {

using namespace SharedModel;

struct LobbyTest : testing::Test {
    // The next push of this kind, about anybody or somebody.
    static std::shared_ptr<SubscribeToLobbyResponse> Next(TestPlayer& listener, WssMessageType kind, int userId = 0) {
        while (true) {
            const auto push = Core::FromJson<SubscribeToLobbyResponse>(listener.NextPush());
            for (const auto& user : push->LobbyUsers)
                if (userId && user->UserId == userId) push->User = user;
            if (push->WssMessageType == kind && (!userId || push->User->UserId == userId)) return push;
        }
    }
    static JoinLobbyRequest JoinAt(double x, double z) {
        JoinLobbyRequest request;
        request.UserPosition = {x, 0, z};
        return request;
    }
    static bool CanWalkTo(TestPlayer& player, EngineVector3 place) {
        UpdateLobbyCoordinateRequest request;
        request.UserPosition = place;
        return player.Ask(request).IsSuccess();
    }

    TestServer server;
    TestPlayer player{server};
};

TEST_F(LobbyTest, ShowsWhoHasSignedAndNobodyOutsideTheHall) {
    TestPlayer other(server);
    const int id = player.Ask(GetCompleteCurrentUserRequest()).User->Id;
    player.Ask(SubscribeToLobbyRequest());
    other.Ask(SubscribeToLobbyRequest());
    const auto lobby = Next(other, WssMessageType::SUBSCRIBE);
    for (const auto& visitor : lobby->LobbyUsers) EXPECT_NE(visitor->UserId, id);

    player.Ask(JoinAt(115, 130));  // in the washroom
    EXPECT_EQ(Next(other, WssMessageType::JOIN_CHANNEL, id)->User->UserPosition.Z, 50);
    EXPECT_TRUE(CanWalkTo(player, {20, 0, 10}));
    EXPECT_EQ(Next(other, WssMessageType::UPDATE_LOCATION, id)->User->UserPosition.X, 20);
    EXPECT_FALSE(CanWalkTo(player, {1e300, 0, 0}));
    player.Ask(UnsubscribeFromLobbyRequest());
    Next(other, WssMessageType::UNSUBSCRIBE, id);
}

TEST_F(LobbyTest, NobodyStaysWhoseAccountIsGone) {
    const int id = player.Ask(GetCompleteCurrentUserRequest()).User->Id;
    player.Ask(SubscribeToLobbyRequest());
    EXPECT_TRUE(player.Ask(JoinAt(20, 10)).IsSuccess());
    DeleteAccountRequest leave;
    leave.Confirm = "Confirm";
    EXPECT_EQ(player.Ask(leave).ErrorMessage.Value(), "");
    TestPlayer other(server);
    other.Ask(SubscribeToLobbyRequest());
    const auto lobby = Next(other, WssMessageType::SUBSCRIBE);
    for (const auto& visitor : lobby->LobbyUsers) EXPECT_NE(visitor->UserId, id);
}

TEST_F(LobbyTest, WhoStartsTheGameAgainStaysWhenTheOldOneIsGone) {
    TestPlayer other(server);
    other.Ask(SubscribeToLobbyRequest());
    const int id = player.Ask(GetCompleteCurrentUserRequest()).User->Id;
    auto before = std::make_unique<TestPlayer>(server, player.DeviceKey);
    for (TestPlayer* const game : {before.get(), &player}) {
        game->Ask(SubscribeToLobbyRequest());
        game->Ask(JoinAt(0, 0));
        Next(other, WssMessageType::JOIN_CHANNEL, id);
    }
    before.reset();
    EXPECT_TRUE(CanWalkTo(player, {20, 0, 10}));
    auto news = Core::FromJson<LobbyApiResponseBase>(other.NextPush());
    while (!news->User || news->User->UserId != id) news = Core::FromJson<LobbyApiResponseBase>(other.NextPush());
    EXPECT_EQ(news->WssMessageType, WssMessageType::UPDATE_LOCATION);
}

TEST_F(LobbyTest, TellsOfStepsTogether) {
    constexpr int steps = 50;
    TestPlayer other(server), watcher(server);
    const int ids[] = {player.Ask(GetCompleteCurrentUserRequest()).User->Id,
                       other.Ask(GetCompleteCurrentUserRequest()).User->Id};
    for (TestPlayer* const game : {&player, &other, &watcher}) {
        game->Ask(SubscribeToLobbyRequest());
        game->Ask(JoinAt(0, 0));
    }
    for (int step = 1; step <= steps; ++step)
        for (TestPlayer* const game : {&player, &other}) EXPECT_TRUE(CanWalkTo(*game, {1.0 * step, 0, 0}));
    std::map<int, double> places;
    int pushes = 0;
    for (; places[ids[0]] < steps || places[ids[1]] < steps; ++pushes) {
        const auto push = Next(watcher, WssMessageType::UPDATE_LOCATION);
        places[push->User->UserId] = push->User->UserPosition.X;
        for (const auto& user : push->LobbyUsers) places[user->UserId] = user->UserPosition.X;
    }
    EXPECT_LT(pushes, steps / 2);
}

TEST_F(LobbyTest, DressesNewcomersInWhatTheyAreOffered) {
    constexpr int oilskin = 222, potHead = 301;
    const auto canWear = [&](std::optional<int> CharacterLookJson::* slot, int traitId) {
        UpdateCharacterLooksRequest request;
        request.GenderType = GenderType::Female;
        request.CharacterLookJson = std::make_shared<CharacterLookJson>();
        (*request.CharacterLookJson).*slot = traitId;
        return player.Ask(request).IsSuccess();
    };
    EXPECT_TRUE(canWear(&CharacterLookJson::ClothesCharacterTraitDesignId, oilskin));
    EXPECT_FALSE(canWear(&CharacterLookJson::HeaddressCharacterTraitDesignId, oilskin)) << "on the head";
    EXPECT_FALSE(canWear(&CharacterLookJson::HeadCharacterTraitDesignId, potHead)) << "nobody offers it";
}

TEST_F(LobbyTest, NeighboursDropInAsLongAsSomebodyIsThere) {
    player.Ask(SubscribeToLobbyRequest());
    for (const WssMessageType deed :
         {WssMessageType::JOIN_CHANNEL, WssMessageType::UPDATE_LOCATION, WssMessageType::UNSUBSCRIBE})
        do server.PassTime(240);
        while (Core::FromJson<ApiResponseBase>(player.NextPush())->WssMessageType != deed);
}

TEST_F(LobbyTest, WhoComesBackHearsOtherLines) {
    SetTutorialStatusRequest sign;
    sign.TutorialStatus = TutorialStatus::SetUsername;
    player.Ask(sign);
    std::set<std::string> heard;
    for (size_t visit = 1; visit <= 2; ++visit) {
        TestPlayer visitor(server, player.DeviceKey);
        visitor.Ask(SubscribeToLobbyRequest());
        while (heard.size() < visit * 3) {
            server.PassTime(10);
            visitor.Ask(HeartbeatRequest());
            const auto push = Core::FromJson<MessageApiResponseBase>(visitor.NextPush());
            if (push->WssMessageType == WssMessageType::CHAT_MESSAGE)
                ASSERT_TRUE(heard.insert(push->Text.Value()).second) << push->Text.Value();
        }
        server.Kill();
        server.Start();
    }
}

}  // namespace
}  // namespace LocalServer
