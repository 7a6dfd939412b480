#include <gtest/gtest.h>

#include <algorithm>

#include "LocalServer/ServerTest.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Apis/ResearchMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/UserMission.h"
#include "SharedModel/World.h"

namespace LocalServer {
namespace {

using BattlesTest = ServerTest;

TEST_F(BattlesTest, FightsBattlesItselfAndOnlyOnce) {
    const OfflineMatchMakingResponse found = player.Ask(OfflineMatchMakingRequest());
    ASSERT_EQ(found.BattleShipDetails.size(), 2u);
    AcceptBattleRequest accept;
    accept.BattleId = found.Battle->Id;
    EXPECT_TRUE(player.Ask(accept).IsSuccess());
    server.Kill();
    server.Start();
    TestPlayer again(server, player.DeviceKey);
    FinalizeBattleRequest finish;
    finish.BattleId = found.Battle->Id;
    EXPECT_EQ(again.Ask(finish).ErrorMessage, "This battle is still being fought.");
    server.PassTime(BattleSeconds);
    const FinalizeBattleResponse end = again.Ask(finish);
    ASSERT_TRUE(end.IsSuccess()) << end.ErrorMessage.Value();
    EXPECT_GT(end.ShipUpdateDate, player.Login.ServerDateTime);
    const std::shared_ptr<ORVUser> user = Look(again);
    EXPECT_EQ(end.UpdatedTrophy, user->Trophy);
    EXPECT_EQ(user->PVPAttackWins + user->PVPAttackLosses + user->PVPAttackDraws, 1);

    EXPECT_EQ(again.Ask(finish).UpdatedTrophy, end.UpdatedTrophy);
    EXPECT_EQ(Look(again)->Trophy, user->Trophy);
    const auto history = again.Ask(QueryBattleHistoryRequest()).Battles;
    ASSERT_EQ(history.size(), 1u);
    EXPECT_NE(history.front()->OutcomeType, OutcomeType::Playing);
    Wire wire(server.Port());
    EXPECT_FALSE(
        wire.Http("GET", "/Localhost/tblBattles/tblBattles-" + std::to_string(finish.BattleId) + ".json").empty());
}

TEST_F(BattlesTest, EmptiesTheWindOrganOfWhoFlees) {
    LoadWorld(CONTENT_DIR "/designs");
    for (const int seconds : {400, 1}) {  // the first order comes after the end
        // Whose hull is whole, or the countdown might outlast it.
        TestPlayer admiral(server, "admiral:" + Core::NewGuid());
        const DateTime later = admiral.Login.ServerDateTime.AddSeconds(400);
        const auto charge = [&] { return Look(admiral)->Ship->HyperspaceRoom()->FtlChargeForJumps(later); };
        ASSERT_GT(charge(), 0);
        FinalizeBattleRequest finish;
        finish.BattleId = Attack(admiral);
        const Command escape{.CommandType = BattleCommandType::Escape, .Frame = seconds * Battle::FramesPerSecond};
        finish.ManualCommands.Set(Look(admiral)->Ship->Id, {escape});
        EXPECT_EQ(admiral.Ask(finish).ErrorMessage, "This battle is still being fought.") << "nobody is gone at once";
        server.PassTime(200);
        const OutcomeType outcome = admiral.Ask(finish).OutcomeType;
        if (seconds == 1) EXPECT_EQ(outcome, OutcomeType::Draw);
        EXPECT_EQ(charge() > 0, seconds > 1);
    }
}

TEST_F(BattlesTest, LoadsEveryGunForEachBattle) {
    std::vector<int> rounds;
    for (int i = 0; i < 4; ++i) {
        AcceptBattleRequest accept;
        accept.BattleId = player.Ask(OfflineMatchMakingRequest()).Battle->Id;
        for (const std::shared_ptr<BattleShipDetail>& side : player.Ask(accept).BattleShipDetails) {
            int& sum = rounds.emplace_back();
            for (const auto& [roomId, place] : side->Ship->ActiveLayout()->RoomLayouts())
                for (const ParseEntity& loaded : place->AmmoLayout->Ammo.Items) sum += loaded.count;
            EXPECT_GT(sum, 0) << side->User->UserName.Value();
        }
        server.PassTime(BattleSeconds);
        FinalizeBattleRequest finish;
        finish.BattleId = accept.BattleId;
        EXPECT_TRUE(player.Ask(finish).IsSuccess());
        EXPECT_EQ(rounds[static_cast<size_t>(2 * i)], rounds.front());
    }
}

TEST_F(BattlesTest, CountsTheTimeWithoutAirFromItsBeginning) {
    constexpr int greenhouse = 660;
    RemoveRoomRequest store;
    const std::shared_ptr<ORVUser> user = Look(player);
    for (const std::shared_ptr<Room>& room : *user->Ship->Rooms)
        if (room->RoomDesignId == greenhouse) store.RoomId = room->Id;
    EXPECT_TRUE(player.Ask(ResearchShipLayoutRequest()).IsSuccess());
    LoadShipLayoutRequest withAir, without;
    withAir.ShipLayoutId = player.Ask(BuyShipLayoutRequest()).ShipLayout->Id;
    without.ShipLayoutId = user->Ship->ActiveLayout()->Id;
    server.PassTime(3600);
    EXPECT_TRUE(player.Ask(store).IsSuccess());
    const auto health = [&] {
        const OfflineMatchMakingResponse found = player.Ask(OfflineMatchMakingRequest());
        const Ship& ship = *found.BattleShipDetails.front()->Ship;
        double sum = 0;
        for (const std::shared_ptr<Character>& member : *ship.Characters)
            if (ship.GetCharacterRoomLayout(member->Id)) sum += member->CurrentHp;
        return sum;
    };
    EXPECT_GT(health(), 0);
    server.PassTime(60);
    EXPECT_EQ(health(), 0);

    EXPECT_TRUE(player.Ask(withAir).IsSuccess());
    server.PassTime(3600);
    EXPECT_TRUE(player.Ask(without).IsSuccess());
    EXPECT_GT(health(), 0) << "the air went with the whole layout";
}

TEST_F(BattlesTest, GivesWhoComesFromTheShelfTheirWholeBreath) {
    constexpr int greenhouse = 660, shelf = -1;
    const std::shared_ptr<ORVUser> user = Look(player);
    const Ship& ship = *user->Ship;
    RemoveRoomRequest store;
    for (const std::shared_ptr<Room>& room : *ship.Rooms)
        if (room->RoomDesignId == greenhouse) store.RoomId = room->Id;
    MoveCharacterToRoomRequest move;
    for (const std::shared_ptr<Character>& member : *ship.Characters)
        if (!member->IsCaptain()) move.CharacterId = member->Id;
    const int cabin = ship.GetCharacterRoomLayout(move.CharacterId)->Id;
    move.ToRoomId = shelf;
    EXPECT_TRUE(player.Ask(move).IsSuccess());
    server.PassTime(3600);
    EXPECT_TRUE(player.Ask(store).IsSuccess());
    move.ToRoomId = cabin;
    const std::shared_ptr<Character> back = player.Ask(move).Character;
    ASSERT_TRUE(back);
    EXPECT_LT((player.Login.ServerDateTime.AddSeconds(3600) - back->UpdatedAt).Absolute().TotalSeconds(), 60);
    const auto health = [&] {
        const OfflineMatchMakingResponse found = player.Ask(OfflineMatchMakingRequest());
        return found.BattleShipDetails.front()->Ship->GetCharacter(move.CharacterId)->CurrentHp;
    };
    EXPECT_GT(health(), 0);
    server.PassTime(60);
    EXPECT_EQ(health(), 0);
}

TEST_F(BattlesTest, DamagesTheLargerHullThatWasFinishedMeanwhile) {
    constexpr int secondHull = 2, day = 86400, secondsInDock = 300, hpOfFirst = 150, hpOfSecond = 460;
    for (int i = 0; i < 3; ++i) server.PassTime(day), player.Ask(CollectAllRoomResourcesRequest());
    UpgradeShipRequest dock;
    dock.ShipDesignId = secondHull;
    const auto docked = player.Ask(dock);
    ASSERT_TRUE(docked.IsSuccess()) << docked.ErrorMessage.Value();
    server.PassTime(secondsInDock - 60);
    FinalizeBattleRequest finish;
    finish.BattleId = Attack(player);
    server.PassTime(BattleSeconds);
    EXPECT_GE(player.Ask(finish).UpdateShipHp, hpOfSecond - hpOfFirst);
}

TEST_F(BattlesTest, LetsEveryNewcomerWinTheFirstBattle) {
    TestPlayer other(server);
    for (TestPlayer* const newcomer : {&player, &other}) {
        AcceptBattleRequest accept;
        const OfflineMatchMakingResponse found = newcomer->Ask(OfflineMatchMakingRequest());
        accept.BattleId = found.Battle->Id;
        EXPECT_TRUE(newcomer->Ask(accept).IsSuccess());
        server.PassTime(BattleSeconds);
        FinalizeBattleRequest finish;
        finish.BattleId = found.Battle->Id;
        EXPECT_EQ(newcomer->Ask(finish).UpdatedTrophy, 1025);
        EXPECT_NE(newcomer->Ask(OfflineMatchMakingRequest()).Battle->BattleShips->back()->ShipId,
                  found.Battle->BattleShips->back()->ShipId);
    }
}

// Whoever has built the Ore Lamp, as the first task teaches, wins more often than not, and gives no orders for that.
TEST_F(BattlesTest, LetsNewcomersWinMostOfTheirFirstTenBattles) {
    constexpr int newcomers = 3, battles = 10;
    int won = 0;
    for (int i = 0; i < newcomers; ++i) {
        TestPlayer newcomer(server);
        newcomer.Ask(Build(OreLamp));
        for (int battle = 0; battle < battles; ++battle) {
            server.PassTime(1800);
            FinalizeBattleRequest finish;
            finish.BattleId = Attack(newcomer);
            server.PassTime(BattleSeconds);
            newcomer.Ask(finish);
        }
        won += Look(newcomer)->PVPAttackWins;
    }
    EXPECT_GE(won, newcomers * battles / 2);
}

TEST_F(BattlesTest, TellsWhoeverHasLeftABattleOfItsEnd) {
    Attack(player);
    server.PassTime(BattleSeconds + 120);
    player.Ask(HeartbeatRequest());
    EXPECT_NE(player.NextPush().find("UpdatedShips"), std::string::npos);
}

TEST_F(BattlesTest, KeepsABattleForWhoeverComesBack) {
    AcceptBattleRequest accept;
    accept.BattleId = player.Ask(OfflineMatchMakingRequest()).Battle->Id;
    const AcceptBattleResponse begun = player.Ask(accept);
    EXPECT_EQ(begun.Battle->Commands, "");
    EXPECT_EQ(player.Ask(OfflineMatchMakingRequest()).ErrorMessage, "You are still in a battle.");
    CancelMissileRequest sell;
    sell.RoomId = begun.BattleShipDetails.front()->Ship->Rooms->front()->Id;
    EXPECT_EQ(player.Ask(sell).ErrorMessage, "You are still in a battle.") << "what is fired is paid at the end";
    EXPECT_EQ(player.Ask(SpeedUpShipHpRequest()).ErrorMessage, "You are still in a battle.") << "its end sets the hull";
    server.PassTime(100);
    TestPlayer again(server, player.DeviceKey);
    EXPECT_EQ(again.Ask(GetCompleteCurrentUserRequest()).OpenBattleId, accept.BattleId);
    const AcceptBattleResponse joined = again.Ask(accept);
    EXPECT_EQ(joined.Battle->BattleDate, begun.Battle->BattleDate);
    EXPECT_EQ(joined.Battle->Commands, "{}");

    // Without its captain it ends by the clock, and the captain hears of it once.
    server.PassTime(200);
    const GetCompleteCurrentUserResponse late = again.Ask(GetCompleteCurrentUserRequest());
    EXPECT_EQ(late.OpenBattleId, accept.BattleId);
    EXPECT_EQ(late.User->PVPAttackWins + late.User->PVPAttackLosses + late.User->PVPAttackDraws, 1);
    FinalizeBattleRequest finish;
    finish.BattleId = accept.BattleId;
    EXPECT_EQ(again.Ask(finish).OutcomeType, again.Ask(accept).Battle->OutcomeType);
    EXPECT_FALSE(again.Ask(GetCompleteCurrentUserRequest()).OpenBattleId);
    EXPECT_TRUE(again.Ask(OfflineMatchMakingRequest()).IsSuccess());
}

TEST_F(BattlesTest, LetsTwoPlayersFightEachOtherLive) {
    TestPlayer other(server);
    // Its end is no news any more after a later battle.
    const int missed = Attack(other);
    server.PassTime(300);
    EXPECT_EQ(other.Ask(GetCompleteCurrentUserRequest()).OpenBattleId, missed);
    other.NextPush();  // what it changed
    TestPlayer* const both[] = {&player, &other};
    const auto hear = [](TestPlayer& who, auto push) {
        Core::ReadJson(who.NextPush(), push);
        return push;
    };
    for (TestPlayer* side : both) EXPECT_TRUE(side->Ask(OnlineMatchMakingRequest()).IsSuccess());
    BattleSceneLoadedRequest loaded;
    // Who gives up before it begins calls it off for both.
    RejectBattleRequest leave;
    for (TestPlayer* side : both) leave.BattleId = hear(*side, One2OneMatchmakingReadyResponse()).Battle->Id;
    EXPECT_EQ(player.Ask(OnlineMatchMakingRequest()).ErrorMessage, "You are still in a battle.");
    EXPECT_TRUE(player.Ask(leave).IsSuccess());
    EXPECT_EQ(hear(other, AllPlayersBattleSceneLoadedResponse()).Battle->OutcomeType, OutcomeType::Draw);
    for (TestPlayer* side : both) EXPECT_TRUE(side->Ask(OnlineMatchMakingRequest()).IsSuccess());
    for (TestPlayer* side : both) {
        const auto ready = hear(*side, One2OneMatchmakingReadyResponse());
        EXPECT_EQ(ready.WssMessageType, WssMessageType::One2OneOnlineReady);
        ASSERT_EQ(ready.BattleShipDetails.size(), 2u);
        const auto healthOf = [](const SharedModel::BattleShipDetail& detail) {
            double sum = 0;
            for (const auto& member : *detail.Ship->Characters) sum += member->CurrentHp;
            return sum;
        };
        constexpr double Bare = 68, ThreeCaps = 6;  // the missed battle may have taught somebody 2 more
        EXPECT_GE(healthOf(*ready.BattleShipDetails[0]), Bare + ThreeCaps) << "they count also for who came first";
        loaded.BattleId = ready.Battle->Id;
    }
    FinalizeBattleRequest finish;
    finish.BattleId = loaded.BattleId;
    EXPECT_TRUE(player.Ask(loaded).IsSuccess());
    EXPECT_EQ(player.Ask(finish).ErrorMessage, "This battle has not begun.");
    EXPECT_TRUE(other.Ask(loaded).IsSuccess());
    for (TestPlayer* side : both) {
        const auto begin = hear(*side, AllPlayersBattleSceneLoadedResponse());
        EXPECT_EQ(begin.WssMessageType, WssMessageType::AllPlayersBattleSceneLoaded);
        EXPECT_GT(begin.Battle->BattleDate, player.Login.ServerDateTime);
    }
    EXPECT_TRUE(other.Ask(loaded).IsSuccess());
    EXPECT_EQ(hear(other, AllPlayersBattleSceneLoadedResponse()).WssMessageType,
              WssMessageType::AllPlayersBattleSceneLoaded)
        << "who was coming back in that moment hears it, too";
    // A command takes effect on both sides at the same moment, a little later than it was given.
    server.PassTime(10);
    MakeManualCommandRequest order;
    order.BattleId = loaded.BattleId;
    order.Command.CommandType = BattleCommandType::SetPower;
    order.Command.Frame = 1;
    EXPECT_TRUE(other.Ask(order).IsSuccess());
    const int frame = hear(player, MakeManualCommandResponse()).Command.Frame;
    EXPECT_EQ(hear(other, MakeManualCommandResponse()).Command.Frame, frame);
    EXPECT_GE(frame, 40);

    // Nobody can end it early, neither by asking nor by coming in again.
    EXPECT_EQ(player.Ask(finish).ErrorMessage, "This battle is still being fought.");
    const std::shared_ptr<ORVUser> fighting = Look(player);
    EXPECT_EQ(fighting->PVPAttackWins + fighting->PVPAttackLosses + fighting->PVPAttackDraws, 0);
    server.PassTime(1);
    EXPECT_TRUE(other.Ask(order).IsSuccess());
    EXPECT_GT(hear(player, MakeManualCommandResponse()).Command.Frame, frame);
    server.PassTime(180);
    const int trophies = player.Ask(finish).UpdatedTrophy + other.Ask(finish).UpdatedTrophy;
    EXPECT_EQ(trophies, Look(player)->Trophy + Look(other)->Trophy);
    EXPECT_FALSE(other.Ask(GetCompleteCurrentUserRequest()).OpenBattleId);
}

TEST_F(BattlesTest, PaysForOneDuelOfTwoCaptainsInEightHours) {
    TestPlayer other(server);
    const auto fight = [&] {  // and gives what was at stake
        One2OneMatchmakingReadyResponse ready;
        BattleSceneLoadedRequest loaded;
        FinalizeBattleRequest finish;
        for (TestPlayer* side : {&player, &other}) EXPECT_TRUE(side->Ask(OnlineMatchMakingRequest()).IsSuccess());
        while (ready.WssMessageType != WssMessageType::One2OneOnlineReady)
            Core::ReadJson(player.NextPush(), ready = One2OneMatchmakingReadyResponse());
        loaded.BattleId = finish.BattleId = ready.Battle->Id;
        for (TestPlayer* side : {&player, &other}) EXPECT_TRUE(side->Ask(loaded).IsSuccess());
        server.PassTime(BattleSeconds);
        for (TestPlayer* side : {&player, &other}) EXPECT_TRUE(side->Ask(finish).IsSuccess());
        return *ready.Battle->BattleShips;
    };
    const auto minerals = [](const auto& side) { return ParseObject::Parse(side->WinRewards).Mineral(); };
    EXPECT_GT(minerals(fight().front()), 0);
    const auto again = fight();
    EXPECT_EQ(again.front()->WinRewards, again.back()->LoseRewards);
    EXPECT_EQ(again.back()->WinRewards, again.front()->LoseRewards);
    server.PassTime(8 * 3600);
    EXPECT_GT(minerals(fight().front()), 0);
}

TEST_F(BattlesTest, TellsAStoryThroughItsBattle) {
    constexpr int firstShots = 75;
    Look(player);
    AcceptMissionRequest accept;
    accept.MissionDesignId = firstShots;
    const AcceptMissionResponse story = player.Ask(accept);
    ASSERT_TRUE(story.MissionBattleData) << story.ErrorMessage.Value();
    EXPECT_EQ(story.StoryNodes.back()->NodeId, "fight");
    EXPECT_EQ(story.MissionBattleData->Battle->BattleShips->back()->ShipId, 132);
    // Whoever goes away and comes back stands before the battle, and another one waits.
    TestPlayer again(server, player.DeviceKey);
    QueryMissionDetailRequest look;
    look.MissionDesignId = firstShots;
    look.UserMissionId = again.Ask(GetCompleteCurrentUserRequest()).UserMissions.front()->Id;
    const QueryMissionDetailResponse now = again.Ask(look);
    ASSERT_TRUE(now.MissionBattleData) << now.ErrorMessage.Value();
    FinalizeBattleRequest finish;
    finish.BattleId = story.MissionBattleData->Battle->Id;
    EXPECT_EQ(player.Ask(finish).ErrorMessage, "There is no such battle.");
    finish.BattleId = now.MissionBattleData->Battle->Id;
    const FinalizeBattleResponse end = player.Ask(finish);
    ASSERT_EQ(end.StoryNodes.size(), 1u) << end.ErrorMessage.Value();
    EXPECT_TRUE(end.StoryNodes.front()->NodeId == "won" || end.StoryNodes.front()->NodeId == "lost");
}

// The guide asks for an Ore Lamp, for power for it and for the enemy's Boiler as its target.
TEST_F(BattlesTest, LetsNewcomersWinTheirFirstShotsAsTheGuideSays) {
    constexpr int stormGlass = 8, boiler = 1351;
    ASSERT_TRUE(player.Ask(Build(OreLamp)).IsSuccess());
    server.PassTime(OreLampSeconds + 1);
    const std::shared_ptr<ORVUser> me = Look(player);
    const auto order = [&](int roomDesignId, BattleCommandType type, int power) {
        const auto& rooms = *me->Ship->Rooms;
        const int roomId = (*std::ranges::find(rooms, roomDesignId, &Room::RoomDesignId))->Id;
        return Command{.CommandType = type, .Parameter = power, .RoomId = roomId, .TargetRoomId = boiler, .Frame = 200};
    };
    AcceptMissionRequest accept;
    accept.MissionDesignId = 75;
    FinalizeBattleRequest finish;
    finish.BattleId = player.Ask(accept).MissionBattleData->Battle->Id;
    finish.ManualCommands.Set(me->Ship->Id, {order(stormGlass, BattleCommandType::SetPower, 0),
                                             order(OreLamp, BattleCommandType::SetPower, 2),
                                             order(OreLamp, BattleCommandType::SetTarget, 0)});
    const FinalizeBattleResponse end = player.Ask(finish);
    ASSERT_EQ(end.StoryNodes.size(), 1u) << end.ErrorMessage.Value();
    EXPECT_EQ(end.StoryNodes.front()->NodeId, "won");
}

}  // namespace
}  // namespace LocalServer
