#include <fmt/format.h>
#include <gmock/gmock.h>

#include <filesystem>
#include <thread>

#include "Core/Files.h"
#include "Engine/Storage/Storage.h"
#include "LocalServer/ServerTest.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Constant.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace LocalServer {
namespace {

using CrashesTest = ServerTest;

TEST_F(CrashesTest, KeepsEverythingThatItAnsweredThroughACrash) {
    // Friends are asked one after the other until the server dies in the middle.
    SearchUsersRequest search;
    search.SearchString = "e";
    const auto others = player.Ask(search).Users;
    ASSERT_GT(others.size(), 10u);
    size_t answered = 0;
    std::jthread crash([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(3));
        server.Kill();
    });
    try {
        for (const auto& other : others) {
            AddFriendRequest request;
            request.FriendUserId = other->UserId;
            ASSERT_TRUE(player.Ask(request).IsSuccess());
            ++answered;
        }
        while (true) player.Ask(HeartbeatRequest());
    } catch (const std::runtime_error&) {
    }
    crash.join();

    server.Start();
    TestPlayer again(server, player.DeviceKey);
    ListFriendsRequest list;
    list.UserId = Look(again)->Id;
    const size_t kept = again.Ask(list).Friends.size();
    EXPECT_GE(kept, answered);
    EXPECT_LE(kept, answered + 1);  // one may have been written and not told of
}

TEST_F(CrashesTest, KeepsTheOrdersOfWhoStoodInARoomThatWasCalledOff) {
    CancelRoomUpgradeRequest cancel;
    cancel.RoomId = player.Ask(Build(OreLamp)).Room->Id;
    MoveCharacterToRoomRequest move;
    move.CharacterId = Look(player)->Ship->Characters->front()->Id;
    move.ToRoomId = cancel.RoomId;
    ASSERT_TRUE(player.Ask(move).IsSuccess());
    ASSERT_TRUE(player.Ask(cancel).IsSuccess());
    server.Kill();
    server.Start();
    TestPlayer again(server, player.DeviceKey);
    const std::shared_ptr<Ship> ship = Look(again)->Ship;
    EXPECT_FALSE(ship->GetCharacter(move.CharacterId)->PreviousCharacterLayoutJson->AILayouts.empty());
}

TEST_F(CrashesTest, SaysThatItsDiskIsFullAndGoesOnOnceThereIsRoom) {
    const int before = Held(*Look(player), Constant::MINERAL_ITEM_DESIGN_ID);
    server.FillDisk();
    EXPECT_THAT(player.Ask(Build(OreLamp)).ErrorMessage.Value(), testing::HasSubstr("disk is full"));
    server.FillDisk(false);
    EXPECT_EQ(Held(*Look(player), Constant::MINERAL_ITEM_DESIGN_ID), before) << "nothing was paid";
    EXPECT_TRUE(player.Ask(Build(OreLamp)).IsSuccess());
}

TEST_F(CrashesTest, KeepsTheCopyOfADayOnceItsDiskHasRoom) {
    const auto waitForCopies = [&](std::ptrdiff_t count) {
        const auto copies = std::filesystem::path(server.World()).replace_filename("copies");
        const auto isThere = [&] {
            return std::filesystem::exists(copies) &&
                   std::ranges::count(std::filesystem::directory_iterator(copies), ".db",
                                      [](const auto& entry) { return entry.path().extension().string(); }) == count;
        };
        for (int i = 0; i < 100 && !isThere(); ++i) std::this_thread::sleep_for(std::chrono::milliseconds(100));
        return isThere();
    };
    ASSERT_TRUE(waitForCopies(1));
    server.FillDisk();
    server.PassTime(86400);
    player.Ask(HeartbeatRequest());
    std::this_thread::sleep_for(std::chrono::milliseconds(100));
    server.FillDisk(false);
    server.PassTime(3600);
    player.Ask(HeartbeatRequest());
    EXPECT_TRUE(waitForCopies(2));
}

TEST_F(CrashesTest, GoesOnWithoutWhatIsDamaged) {
    const std::shared_ptr<ORVUser> before = Look(player);
    const int battleId = Attack(player);
    server.Kill();
    {
        Engine::Storage world(server.World());
        world.SetText(fmt::format("{:010}/Ship/{:010}", before->Id, before->Ship->Id), "null");
        world.SetText(fmt::format("{:010}/BattleBook/{:010}", 0, battleId), fmt::format(R"({{"Id":{}}})", battleId));
    }
    server.Start();
    TestPlayer again(server, player.DeviceKey);
    const std::shared_ptr<ORVUser> after = Look(again);
    EXPECT_EQ(after->Id, before->Id) << "others know the player by it";
    EXPECT_EQ(after->Ship->Rooms->size(), before->Ship->Rooms->size());
    EXPECT_TRUE(again.Ask(Build(OreLamp)).ImpactedUserData->UpdatedRooms) << "the game hears of what changes";
}

// One record of each kind, among them the layout in which all rooms stand.
TEST_F(CrashesTest, LosesNoMoreThanWhatWasDamaged) {
    TestPlayer other(server, "admiral:other");
    const std::shared_ptr<ORVUser> before = Look(player);
    Attack(player);
    server.Kill();
    {
        Engine::Storage world(server.World());
        std::map<std::string, std::pair<std::string, std::string>> halves;  // by kind
        for (const int owner : {0, before->Id})
            world.ForEach(fmt::format("{:010}/", owner), [&](std::string_view key, std::string_view text) {
                const std::string kind(key.substr(0, key.rfind('/')));
                if (!kind.ends_with("/Ship") && !kind.ends_with("/ORVUser") && !kind.ends_with("/Device"))
                    halves.try_emplace(kind, key, text.substr(0, text.size() / 2));
            });
        EXPECT_GT(halves.size(), 12u);
        for (const auto& [kind, half] : halves) world.SetText(half.first, half.second);
    }
    server.Start();
    TestPlayer again(server, player.DeviceKey);
    EXPECT_EQ(Look(again)->Ship->Rooms->size(), before->Ship->Rooms->size() - 1);
    again.Ask(RearmAllAmmoRequest());
    MoveRoomRequest fetch;
    fetch.RoomId = before->Ship->Rooms->back()->Id;
    for (const auto& [id, place] : before->Ship->ActiveLayout()->RoomLayouts())
        if (id == fetch.RoomId) fetch.Row = place->Row, fetch.Column = place->Column;
    const auto fetched = again.Ask(fetch);
    EXPECT_TRUE(fetched.IsSuccess()) << fetched.ErrorMessage.Value();
    server.PassTime(8 * 86400);
    for (const std::string& device : {player.DeviceKey, other.DeviceKey})
        EXPECT_TRUE(TestPlayer(server, device).Ask(HeartbeatRequest()).IsSuccess());
}

TEST_F(CrashesTest, BeginsNoNewWorldOverTheCopiesOfALostOne) {
    server.Kill();
    std::filesystem::create_directories(std::filesystem::path(server.World()).replace_filename("copies"));
    std::filesystem::resize_file(server.World(), 0);
    EXPECT_THROW(server.Start(), std::runtime_error);
}

TEST_F(CrashesTest, LeavesItsHostsOwnCopiesAlone) {
    const auto copies = std::filesystem::path(server.World()).replace_filename("copies");
    std::filesystem::create_directories(copies);
    Core::WriteFile(copies / "before-the-update.db", "a world");
    Core::WriteFile(copies / "2100-01-01.db", "of a wrong clock");
    server.PassTime(86400);
    EXPECT_TRUE(player.Ask(HeartbeatRequest()).IsSuccess());
    for (int i = 0; i < 100 && std::filesystem::exists(copies / "2100-01-01.db"); ++i)
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    EXPECT_FALSE(std::filesystem::exists(copies / "2100-01-01.db"));
    EXPECT_TRUE(std::filesystem::exists(copies / "before-the-update.db"));
}

TEST_F(CrashesTest, LetsOthersInAfterACrowd) {
    const auto beats = [&] { return player.Ask(HeartbeatRequest()).IsSuccess(); };
    ASSERT_TRUE(beats());  // the sanitizers need a file when they see a type for the first time
    server.LimitFiles(60);
    {
        std::vector<std::unique_ptr<Wire>> crowd;
        while (crowd.size() < 100) crowd.push_back(std::make_unique<Wire>(server.Port()));
        EXPECT_TRUE(beats());
    }
    TestPlayer late(server);
    EXPECT_TRUE(late.Ask(HeartbeatRequest()).IsSuccess());
}

}  // namespace
}  // namespace LocalServer
