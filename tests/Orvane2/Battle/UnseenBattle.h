#pragma once
#include <gtest/gtest.h>

#include "LocalServer/TestServer.h"
#include "Orvane2/Api/BattleOperations.h"
#include "SharedModel/Models/Battle.h"

namespace Orvane2 {

// A battle against whoever is found, without its scene. Gives its id.
inline Engine::Operation<int> FightUnseen(LocalServer::TestServer& server) {
    const int id = (co_await MatchMaking({})).Response->Battle->Id;
    co_await AcceptBattle(id);
    server.PassTime(190);  // until it is decided
    const auto end = co_await FinaliseBattle(id, {});
    EXPECT_TRUE(end.IsSuccess);
    co_return id;
}

}  // namespace Orvane2
