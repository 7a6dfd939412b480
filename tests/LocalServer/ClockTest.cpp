#include <gmock/gmock.h>

#include "LocalServer/ServerTest.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/ORVTask.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"

// What time brings.
namespace LocalServer {
namespace {

using ClockTest = ServerTest;

TEST_F(ClockTest, GivesKorrinOnceADay) {
    PurchaseCatalogRequest gift;
    gift.Argument = 1;
    EXPECT_TRUE(player.Ask(gift).IsSuccess());
    EXPECT_FALSE(player.Ask(gift).IsSuccess());
    server.PassTime(20 * 3600);
    EXPECT_TRUE(player.Ask(gift).IsSuccess());
}

TEST_F(ClockTest, BuildsRoomsWhoseResearchIsDone) {
    constexpr int twinLamp = 35;
    TestPlayer captain(server, "captain:" + Core::NewGuid());
    EXPECT_EQ(player.Ask(Build(twinLamp)).ErrorMessage, "You cannot build more of these.");
    EXPECT_EQ(captain.Ask(Build(twinLamp)).ErrorMessage, "The room does not fit there.");
}

TEST_F(ClockTest, BuildsWhileTimePassesAndWhileItIsDown) {
    const int minerals = Held(*Look(player), Constant::MINERAL_ITEM_DESIGN_ID);
    const BuyRoomResponse bought = player.Ask(Build(OreLamp));
    ASSERT_TRUE(bought.IsSuccess()) << bought.ErrorMessage.Value();
    const int roomId = bought.Room->Id;
    const std::shared_ptr<RoomLayout> place = bought.ImpactedUserData->UpdatedRoomLayouts->Get(roomId);
    EXPECT_EQ(place->RoomLayoutStatus, RoomStatus::Building);
    EXPECT_TRUE(bought.ImpactedUserData->UpdatedRooms->Contains(roomId));
    EXPECT_EQ(Held(*Look(player), Constant::MINERAL_ITEM_DESIGN_ID), minerals - 300);

    RefreshRoomStateRequest refresh;
    refresh.RoomId = roomId;
    const auto statusNow = [&](TestPlayer& whose) {
        return whose.Ask(refresh).ImpactedUserData->UpdatedRoomLayouts->Get(roomId)->RoomLayoutStatus;
    };
    EXPECT_EQ(statusNow(player), RoomStatus::Building);
    server.Kill();
    server.PassTime(OreLampSeconds + 1);
    server.Start();
    TestPlayer again(server, player.DeviceKey);
    EXPECT_EQ(statusNow(again), RoomStatus::Normal);

    // Who wished to have it sooner, and was heard too late, pays nothing.
    SpeedUpRoomConstructionUsingCreditsRequest rush;
    rush.RoomId = roomId;
    const int korrin = Held(*Look(again), Constant::KORRIN_ITEM_DESIGN_ID);
    EXPECT_TRUE(again.Ask(rush).IsSuccess());
    EXPECT_EQ(Held(*Look(again), Constant::KORRIN_ITEM_DESIGN_ID), korrin);

    // What the rooms made in an hour.
    CollectAllRoomResourcesRequest collect;
    again.Ask(collect);
    const int before = Held(*Look(again), Constant::MINERAL_ITEM_DESIGN_ID);
    server.PassTime(3600);
    EXPECT_GT(again.Ask(collect).Items.size(), 0u);
    EXPECT_GT(Held(*Look(again), Constant::MINERAL_ITEM_DESIGN_ID), before);
}

TEST_F(ClockTest, TellsEachDeviceOfThePlayerWhatHasEnded) {
    ASSERT_TRUE(player.Ask(Build(OreLamp)).IsSuccess());
    server.PassTime(OreLampSeconds + 1);
    const TestPlayer phone(server, player.DeviceKey);
    EXPECT_NE(player.NextPush().find("UpdatedUsers"), std::string::npos) << "of the sign-in";
    EXPECT_NE(player.NextPush().find("UpdatedRoomLayouts"), std::string::npos);
}

TEST_F(ClockTest, OrdersNothingAgainThatWasBuiltOnTheWay) {
    constexpr int HarpoonRack = 36, TinHerringSeconds = 15;
    const BuyRoomResponse rack = player.Ask(Build(HarpoonRack));
    ASSERT_TRUE(rack.IsSuccess()) << rack.ErrorMessage.Value();
    server.PassTime(24 * 3600);
    BuyMissileRequest order;
    order.RoomId = rack.Room->Id;
    order.ItemDesignString = "item:301x2";
    ASSERT_TRUE(player.Ask(order).IsSuccess());
    // One more, for a player who still sees two in the queue.
    order.ItemDesignString = "item:301x3";
    order.ClientDateTime = Core::Clock::UtcNow().AddSeconds(24 * 3600);
    server.PassTime(TinHerringSeconds + 1);
    const BuyMissileResponse answer = player.Ask(order);
    ASSERT_TRUE(answer.IsSuccess()) << answer.ErrorMessage.Value();
    const auto place = answer.ImpactedUserData->UpdatedRoomLayouts->Get(order.RoomId);
    EXPECT_EQ(place->AmmoLayout->TotalAmmo().ItemCount(301), 3);
}

TEST_F(ClockTest, EachMonthBringsItsTasksAnew) {
    constexpr int nextSystem = 21;
    TestPlayer admiral(server, "admiral:" + Core::NewGuid());
    const auto trips = [&] {
        for (const std::shared_ptr<ORVTask>& task : admiral.Ask(GetCompleteCurrentUserRequest()).UserTasks)
            if (task->TaskDesignId == 3012) return task->ProgressValue;
        return -1;
    };
    const auto secondsLeft = [&] {
        const DateTime now = TestPlayer(server, admiral.DeviceKey).Login.ServerDateTime;
        return (DateTime::Of(now.Year(), now.Month(), 1).AddMonths(1) - now).TotalSeconds();
    };
    server.PassTime(secondsLeft() + 1);
    EXPECT_EQ(trips(), 0);
    GoToRequest trip;
    trip.TargetPlanetId = nextSystem;
    ASSERT_TRUE(admiral.Ask(trip).IsSuccess());
    server.PassTime(86400);
    EXPECT_EQ(trips(), 1);
    server.PassTime(secondsLeft() - 60);
    EXPECT_EQ(trips(), 1);
    server.PassTime(120);
    EXPECT_EQ(trips(), 0);
}

TEST_F(ClockTest, FliesByItsOwnClock) {
    GoToRequest trip;
    trip.TargetPlanetId = 12;
    const GoToResponse left = player.Ask(trip);
    ASSERT_TRUE(left.IsSuccess()) << left.ErrorMessage.Value();
    EXPECT_GT(left.Ship->CurrentPlanetArrivalDate, player.Login.ServerDateTime);
    // The last minutes of a trip cost nothing.
    EXPECT_LE(player.Ask(SpeedUpTravellingRequest()).Ship->CurrentPlanetArrivalDate,
              left.Ship->CurrentPlanetArrivalDate);
    EXPECT_EQ(player.Ask(SpeedUpTravellingRequest()).ErrorMessage, "Your ship has arrived.");
    trip.TargetPlanetId = 11;
    ASSERT_TRUE(player.Ask(trip).IsSuccess());
    server.PassTime(3600);
    EXPECT_EQ(player.Ask(SpeedUpTravellingRequest()).ErrorMessage, "Your ship has arrived.");
}

// The host's clock ran ahead for an evening, and was put right.
struct WrongClockTest : ClockTest, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Hours, WrongClockTest, testing::Values(2, 20 * 24, 365 * 24));

TEST_P(WrongClockTest, WhatWasBegunMeanwhileEndsOnTime) {
    constexpr int firstHull = 1, secondHull = 2, nextPlanet = 12, starts = 3;
    constexpr double hullSeconds = 300;
    const double ahead = GetParam() * 3600.0;
    for (int i = 0; i < 4; ++i) server.PassTime(86400), player.Ask(CollectAllRoomResourcesRequest());
    server.PassTime(ahead);
    UpgradeShipRequest dock;
    dock.ShipDesignId = secondHull;
    ASSERT_TRUE(player.Ask(dock).IsSuccess());
    const BuyRoomResponse bought = player.Ask(Build(OreLamp));
    ASSERT_TRUE(bought.IsSuccess()) << bought.ErrorMessage.Value();
    GoToRequest trip;
    trip.TargetPlanetId = nextPlanet;
    ASSERT_TRUE(player.Ask(trip).IsSuccess());
    FinalizeBattleRequest attack;
    attack.BattleId = Attack(player);
    server.PassTime(-ahead);

    // The server starts anew again and again, and time passes also while it is off.
    std::unique_ptr<TestPlayer> again;
    for (int i = 0; i < starts; ++i) {
        EXPECT_EQ(Look(again ? *again : player)->Ship->ShipDesignId, firstHull) << "sooner than on time";
        server.Kill();
        server.PassTime(hullSeconds / starts + 1);
        server.Start();
        EXPECT_NE(server.NextLine().find("clock"), std::string::npos);
        again = std::make_unique<TestPlayer>(server, player.DeviceKey);
    }
    const std::shared_ptr<Ship> ship = Look(*again)->Ship;
    EXPECT_EQ(ship->ShipDesignId, secondHull);
    EXPECT_FALSE(ship->FindRoomLayout(bought.Room->Id)->HasBuilders());
    EXPECT_EQ(ship->CurrentPlanetId, nextPlanet);
    EXPECT_EQ(again->Ask(SpeedUpTravellingRequest()).ErrorMessage, "Your ship has arrived.");
    EXPECT_TRUE(again->Ask(attack).IsSuccess());
    EXPECT_TRUE(again->Ask(OfflineMatchMakingRequest()).IsSuccess());
}

TEST_F(ClockTest, CountsALampWhenItBurns) {
    TestPlayer captain(server, "admiral:" + Core::NewGuid());
    const auto counted = [&] {
        constexpr int OffTheQuay = 41;
        for (const auto& achievement : captain.Ask(GetCompleteCurrentUserRequest()).UserAchievements)
            if (achievement->AchievementDesignId == OffTheQuay) return achievement->ProgressValue;
        return 0;
    };
    GoToRequest trip;
    trip.TargetPlanetId = 21;
    ASSERT_TRUE(captain.Ask(trip).IsSuccess());
    const int before = counted();
    server.PassTime(700);
    EXPECT_EQ(counted(), before);
    server.PassTime(1800);
    EXPECT_EQ(counted(), before + 1);
    trip.TargetPlanetId = 22;
    ASSERT_TRUE(captain.Ask(trip).IsSuccess());
    EXPECT_EQ(counted(), before + 1);
}

TEST_F(ClockTest, EndsTheWeekForWhoeverIsHere) {
    const int season = player.Ask(GetCompleteCurrentUserRequest()).UserLeagues.front()->LeagueSeasonId;
    server.PassTime(8 * 86400);
    const auto next = player.Ask(ListActiveLeagueSeasonsRequest()).ImpactedUserData;
    EXPECT_TRUE(next && next->UserLeagues) << "whoever reads on stands in the next one";
    EXPECT_NE(player.NextPush().find("UserLeagues"), std::string::npos);
    EXPECT_NE(player.Ask(GetCompleteCurrentUserRequest()).UserLeagues.front()->LeagueSeasonId, season);
    for (const auto& mail : player.Ask(ListMailsRequest()).Messages)
        EXPECT_EQ(mail->MessageValue.Value().find("you came in"), std::string::npos) << "without a fight";
}

TEST_F(ClockTest, HasALeagueForEveryNewcomer) {
    for (int i = 0; i < 110; ++i) {
        TestPlayer newcomer(server);
        ASSERT_EQ(newcomer.Ask(GetCompleteCurrentUserRequest()).UserLeagues.size(), 1u) << i;
    }
}

}  // namespace
}  // namespace LocalServer
