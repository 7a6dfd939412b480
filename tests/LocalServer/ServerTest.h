#pragma once
#include <gtest/gtest.h>

#include "LocalServer/TestServer.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace LocalServer {

using namespace SharedModel;

inline constexpr int OreLamp = 6, OreLampSeconds = 30;
inline constexpr int BattleSeconds = 190;  // after which every battle is decided

// A server with one newcomer.
struct ServerTest : testing::Test {
    static std::shared_ptr<ORVUser> Look(TestPlayer& player) {
        return player.Ask(GetCompleteCurrentUserRequest()).User;
    }
    static int Held(const ORVUser& user, int itemDesignId) {
        for (const std::shared_ptr<Item>& item : *user.Ship->Items)
            if (item->ItemDesignId == itemDesignId) return item->Quantity;
        return 0;
    }
    // Where a newcomer's ship has room for it.
    static BuyRoomRequest Build(int roomDesignId) {
        BuyRoomRequest request;
        request.RoomDesignId = roomDesignId;
        request.Row = 4;
        request.Column = 2;
        return request;
    }

    static int Attack(TestPlayer& attacker) {
        AcceptBattleRequest accept;
        accept.BattleId = attacker.Ask(OfflineMatchMakingRequest()).Battle->Id;
        EXPECT_TRUE(attacker.Ask(accept).IsSuccess());
        return accept.BattleId;
    }

    TestServer server;
    TestPlayer player{server};
};

}  // namespace LocalServer
