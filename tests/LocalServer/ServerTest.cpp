#include <gtest/gtest.h>

#include "LocalServer/TestServer.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"

namespace LocalServer {
namespace {

using namespace SharedModel;

struct ServerTest : testing::Test {
    TestServer server;
    TestPlayer player{server};
};

TEST_F(ServerTest, KeepsWhatItAnsweredThroughACrash) {
    SearchAlliancesRequest search;
    search.Take = 1;
    const std::shared_ptr<Alliance> fleet = player.Ask(search).Alliances.at(0);
    JoinAllianceRequest join;
    join.AllianceId = fleet->Id;
    ASSERT_TRUE(player.Ask(join).IsSuccess());
    server.Kill();
    EXPECT_ANY_THROW(player.Ask(HeartbeatRequest()));

    server.Start();
    Wire wire(server.Port());
    EXPECT_NE(wire.Http("POST", SubscribeToLobbyRequest::Route.Url, player.Token, "{}").find("RequestId"),
              std::string::npos);
    TestPlayer again(server, player.DeviceKey);
    EXPECT_EQ(again.Ask(join).ErrorMessage, "You are in a fleet already.");
}

}  // namespace
}  // namespace LocalServer
