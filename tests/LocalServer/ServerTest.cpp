#include <fmt/format.h>
#include <gmock/gmock.h>

#include <algorithm>
#include <filesystem>
#include <thread>

#include "Engine/Storage/Storage.h"

#include "LocalServer/TestServer.h"
#include "SharedModel/Apis/AccountMessages.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/Apis/LeaderboardMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Apis/ResearchMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Constant.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/DrawHelper.h"
#include "SharedModel/Models/Achievement.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Character/CharacterLookJson.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/Story/StoryNode.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "SharedModel/Models/UserMission.h"
#include "SharedModel/World.h"

namespace LocalServer {
namespace {

using namespace SharedModel;

constexpr int OreLamp = 6, OreLampSeconds = 30;
constexpr int BattleSeconds = 190;  // after which every battle is decided

struct ServerTest : testing::Test {
    static std::shared_ptr<ORVUser> Look(TestPlayer& player) {
        return player.Ask(GetCompleteCurrentUserRequest()).User;
    }
    static int Held(const ORVUser& user, int itemDesignId) {
        for (const std::shared_ptr<Item>& item : *user.Ship->Items)
            if (item->ItemDesignId == itemDesignId) return item->Quantity;
        return 0;
    }
    // Each draw brings one or the other.
    static int CrewAndStars(const ORVUser& user) {
        int sum = 0;
        for (const std::shared_ptr<Character>& member : *user.Ship->Characters) sum += 1 + member->Stars;
        return sum;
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

// ---- Crashes ----

TEST_F(ServerTest, KeepsEverythingThatItAnsweredThroughACrash) {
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

TEST_F(ServerTest, SaysThatItsDiskIsFullAndGoesOnOnceThereIsRoom) {
    const int before = Held(*Look(player), Constant::MINERAL_ITEM_DESIGN_ID);
    server.FillDisk();
    EXPECT_THAT(player.Ask(Build(OreLamp)).ErrorMessage.Value(), testing::HasSubstr("disk is full"));
    server.FillDisk(false);
    EXPECT_EQ(Held(*Look(player), Constant::MINERAL_ITEM_DESIGN_ID), before) << "nothing was paid";
    EXPECT_TRUE(player.Ask(Build(OreLamp)).IsSuccess());
}

TEST_F(ServerTest, GoesOnWithoutWhatIsDamaged) {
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
}

// One record of each kind, among them the layout in which all rooms stand.
TEST_F(ServerTest, LosesNoMoreThanWhatWasDamaged) {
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

TEST_F(ServerTest, BeginsNoNewWorldOverTheCopiesOfALostOne) {
    server.Kill();
    std::filesystem::create_directories(std::filesystem::path(server.World()).replace_filename("copies"));
    std::filesystem::resize_file(server.World(), 0);
    EXPECT_THROW(server.Start(), std::runtime_error);
}

TEST_F(ServerTest, LetsOthersInAfterACrowd) {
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

// ---- Who may do what ----

TEST_F(ServerTest, RefusesWhatIsNotTheSendersOwnAndGoesOn) {
    TestPlayer other(server);
    const std::shared_ptr<ORVUser> before = Look(player), theirs = Look(other);
    Wire stranger(server.Port());
    stranger.OpenSocket("/EstablishWebSocket?jwt=" + player.Token);
    stranger.Receive();
    stranger.Send("null");
    EXPECT_NE(stranger.Receive(), "") << "what is no message";
    const auto refuses = [&](auto request, const char* what) {
        const auto response = player.Ask(request);
        EXPECT_EQ(response.ErrorCode, ORVErrorCode::NonCriticalError) << what;
        EXPECT_FALSE(response.ErrorMessage.IsNullOrEmpty()) << what;
        EXPECT_FALSE(response.reload) << what;
    };
    MoveRoomRequest move;
    move.RoomId = theirs->Ship->Rooms->front()->Id;
    refuses(move, "somebody else's room");
    UpgradeCharacterRequest upgrade;
    upgrade.CharacterId = theirs->Ship->Characters->front()->Id;
    refuses(upgrade, "somebody else's crew");
    ConvertKorrinToItemRequest convert;
    convert.ItemDesignId = Constant::GAS_ITEM_DESIGN_ID;
    convert.Quantity = -1000;
    refuses(convert, "a negative amount");
    convert.Quantity = 100;
    refuses(convert, "korrin that is not there");
    SendMessageToChannelRequest line;
    line.ChannelName = "alliance-1";
    line.Text = "x";
    refuses(line, "somebody else's fleet");
    line.Text = std::string(10'000, 'x');
    refuses(line, "a long text");
    FinalizeBattleRequest battle;
    battle.BattleId = 12345;
    refuses(battle, "a battle that never was");
    BattleSceneLoadedRequest loaded;
    loaded.BattleId = player.Ask(OfflineMatchMakingRequest()).Battle->Id;
    refuses(loaded, "a duel with nobody");
    refuses(Build(1), "a second wheelhouse");
    refuses(InspectAllianceShipRequest(), "a path that nobody serves");

    const std::shared_ptr<ORVUser> after = Look(player);
    EXPECT_EQ(after->Ship->Rooms->size(), before->Ship->Rooms->size());
    for (const int currency : {Constant::GAS_ITEM_DESIGN_ID, Constant::MINERAL_ITEM_DESIGN_ID})
        EXPECT_EQ(Held(*after, currency), Held(*before, currency));

    // What is no request at all, and tokens that nobody was given.
    Wire wire(server.Port());
    int status = 0;
    for (const char* body : {"", "{", "[]", R"({"RoomId":"many"})", "\xff\xfe"})
        EXPECT_NE(wire.Http("POST", MoveRoomRequest::Route.Url, player.Token, body, &status).find("ErrorMessage"),
                  std::string::npos)
            << body;
    EXPECT_EQ(status, 200);
    for (const std::string& token : {std::string(), player.Token + "x", std::string("1.x"), player.Token.substr(8)})
        EXPECT_NE(wire.Http("POST", HeartbeatRequest::Route.Url, token, "{}").find(R"("reload":true)"),
                  std::string::npos);
    EXPECT_THROW(Wire(server.Port()).Http("POST", HeartbeatRequest::Route.Url, "", std::string(3 << 20, ' ')),
                 std::runtime_error)
        << "so much would hold up everybody";
    for (const char* path : {"/../CMakeLists.txt", "/%2e%2e/CMakeLists.txt", "/Localhost/Profiles/../../realm.db"})
        EXPECT_EQ((wire.Http("GET", path, "", "", &status), status), 404) << path;
    EXPECT_TRUE(player.Ask(HeartbeatRequest()).IsSuccess());
}

TEST_F(ServerTest, TellsBrowsersInTheirLanguageWhoComesForADrink) {
    struct {
        const char *Query, *Header, *Title, *Sign;
    } cases[] = {{"", "", "Who comes for a drink", "."},
                 {"?language=de", "ja", "Wer auf ein Glas kommt", ","},
                 {"", "fr-FR, de-DE;q=0.9,en;q=0.8", "Wer auf ein Glas kommt", ","},
                 {"?language=../texts/de", "", "Who comes for a drink", "."}};
    for (const auto& [query, header, title, sign] : cases) {
        const std::string page = Wire(server.Port())
                                     .Http("GET", std::string(DrawHelper::RatesPage) + query,
                                           std::string("none\r\nAccept-Language: ") + header);
        EXPECT_NE(page.find(std::string("<h1>") + title), std::string::npos) << query << header;
        EXPECT_EQ(page[page.find(" %") - 3], *sign) << query << header;
    }
}

TEST_F(ServerTest, SpendsEveryCoinOnce) {
    const std::shared_ptr<ORVUser> before = Look(player);
    int drawn = 0;
    const auto draw = [&](TestPlayer& hand, int& count) {
        DrawRequest request;
        request.DrawDesignId = 1;
        for (int i = 0; i < 10; ++i) count += hand.Ask(request).IsSuccess();
    };
    TestPlayer second(server, player.DeviceKey);
    int drawnBySecond = 0;
    std::jthread([&] { draw(second, drawnBySecond); }), draw(player, drawn);
    const std::shared_ptr<ORVUser> after = Look(player);
    EXPECT_GT(drawn + drawnBySecond, 0);
    EXPECT_LT(drawn + drawnBySecond, 20);
    EXPECT_EQ(CrewAndStars(*after), CrewAndStars(*before) + drawn + drawnBySecond);
    EXPECT_GE(Held(*after, Constant::MINERAL_ITEM_DESIGN_ID), 0);
    EXPECT_LE(Held(*after, Constant::MINERAL_ITEM_DESIGN_ID),
              Held(*before, Constant::MINERAL_ITEM_DESIGN_ID) - 500 * (drawn + drawnBySecond));
}

TEST_F(ServerTest, GivesAStarInPlaceOfASecondOneOfTheSameKind) {
    LoadWorld(CONTENT_DIR "/designs");  // tells how many stars there are
    TestPlayer rich(server, "admiral:" + Core::NewGuid());
    std::map<int, std::shared_ptr<Character>> crew;
    const std::shared_ptr<ORVUser> start = Look(rich);
    for (const std::shared_ptr<Character>& member : *start->Ship->Characters) crew[member->Id] = member;
    DrawRequest request;
    request.DrawDesignId = 1;
    int learned = 0;
    for (DrawResponse answer = rich.Ask(request); answer.IsSuccess(); answer = rich.Ask(request)) {
        const std::shared_ptr<Character>& guest = answer.Character;
        const bool canLearn = std::ranges::any_of(crew, [&](const auto& entry) {
            const Character& member = *entry.second;
            return member.CharacterDesignId == guest->CharacterDesignId && !member.IsCaptain() &&
                   !member.IsStarsMaxed();
        });
        EXPECT_EQ(crew.contains(guest->Id), canLearn);
        if (canLearn) EXPECT_EQ(guest->Stars, crew[guest->Id]->Stars + 1);
        learned += canLearn;
        crew[guest->Id] = guest;
    }
    EXPECT_GT(learned, 0);
    EXPECT_EQ(Look(rich)->Ship->Characters->size(), crew.size());

    int status = 0;  // a browser has not signed in
    const std::string page = Wire(server.Port()).Http("GET", "/api/web/rate/characterdrawrate", "", "", &status);
    EXPECT_EQ(status, 200);
    EXPECT_NE(page.find("Ginger Fizz"), page.npos) << page;
}

TEST_F(ServerTest, TakesWhoeverIsHiredOnBoardWhileABedIsFree) {
    LoadWorld(CONTENT_DIR "/designs");
    const std::shared_ptr<ORVUser> me = Look(player);
    const Ship& ship = *me->Ship;
    std::vector<int> bunkRooms{-1};  // the first one makes room on the shelf, the others sleep
    for (const std::shared_ptr<Room>& room : *ship.Rooms)
        if (room->RoomType() == RoomType::Bedroom) bunkRooms.push_back(room->Id);
    for (const std::shared_ptr<Character>& member : *ship.Characters) {
        MoveCharacterToRoomRequest request;
        request.CharacterId = member->Id;
        request.ToRoomId = bunkRooms.front();
        if (!player.Ask(request).IsSuccess()) continue;
        if (bunkRooms.front() < 0) bunkRooms.erase(bunkRooms.begin());
        else std::ranges::rotate(bunkRooms, bunkRooms.begin() + 1);
    }
    DrawRequest request;
    request.DrawDesignId = 1;
    DrawResponse hired = player.Ask(request);
    while (hired.IsSuccess() && hired.Character->Stars > 0) hired = player.Ask(request);  // somebody's twin
    ASSERT_TRUE(hired.IsSuccess()) << hired.ErrorMessage.Value();
    ASSERT_TRUE(hired.AssignedRoomLayout);
    EXPECT_NE(ship.GetRoom(hired.AssignedRoomLayout->Id)->RoomType(), RoomType::Bedroom);
}

TEST_F(ServerTest, GivesShipsAndTreasuresOnlyWhereExamplesWereAskedFor) {
    const TestServer ofPlayers("");
    EXPECT_FALSE(TestPlayer(ofPlayers, "admiral:x").Login.IsSuccess());
    TestPlayer newcomer(ofPlayers, "x");
    EXPECT_EQ(Look(newcomer)->Ship->ShipDesignId, Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID);
}

// ---- Time ----

TEST_F(ServerTest, GivesKorrinOnceADay) {
    PurchaseCatalogRequest gift;
    gift.Argument = 1;
    EXPECT_TRUE(player.Ask(gift).IsSuccess());
    EXPECT_FALSE(player.Ask(gift).IsSuccess());
    server.PassTime(20 * 3600);
    EXPECT_TRUE(player.Ask(gift).IsSuccess());
}

TEST_F(ServerTest, BuildsRoomsWhoseResearchIsDone) {
    constexpr int twinLamp = 35;
    TestPlayer captain(server, "captain:" + Core::NewGuid());
    EXPECT_EQ(player.Ask(Build(twinLamp)).ErrorMessage, "You cannot build more of these.");
    EXPECT_EQ(captain.Ask(Build(twinLamp)).ErrorMessage, "The room does not fit there.");
}

TEST_F(ServerTest, BuildsWhileTimePassesAndWhileItIsDown) {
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

TEST_F(ServerTest, OrdersNothingAgainThatWasBuiltOnTheWay) {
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

TEST_F(ServerTest, FliesByItsOwnClock) {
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

TEST_F(ServerTest, EndsATripThatBeganInTheFuture) {
    server.PassTime(3 * 86400);
    GoToRequest trip;
    trip.TargetPlanetId = 12;
    ASSERT_TRUE(player.Ask(trip).IsSuccess());
    server.PassTime(-3 * 86400);  // the clock of the host was set right
    EXPECT_TRUE(Look(player)->Ship->IsTravelling());
    server.PassTime(600);
    EXPECT_EQ(player.Ask(SpeedUpTravellingRequest()).ErrorMessage, "Your ship has arrived.");
}

TEST_F(ServerTest, CountsALampWhenItBurns) {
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

// ---- Battles ----

TEST_F(ServerTest, FightsBattlesItselfAndOnlyOnce) {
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

TEST_F(ServerTest, EmptiesTheWindOrganOfWhoFlees) {
    LoadWorld(CONTENT_DIR "/designs");
    TestPlayer admiral(server, "admiral:" + Core::NewGuid());
    const DateTime later = admiral.Login.ServerDateTime.AddSeconds(400);
    const auto charge = [&] { return Look(admiral)->Ship->HyperspaceRoom()->FtlChargeForJumps(later); };
    ASSERT_GT(charge(), 0);
    for (const int seconds : {400, 1}) {  // the first order comes after the end
        FinalizeBattleRequest finish;
        finish.BattleId = Attack(admiral);
        const Command escape{.CommandType = BattleCommandType::Escape, .Frame = seconds * Battle::FramesPerSecond};
        finish.ManualCommands.Set(Look(admiral)->Ship->Id, {escape});
        server.PassTime(200);
        const OutcomeType outcome = admiral.Ask(finish).OutcomeType;
        if (seconds == 1) EXPECT_EQ(outcome, OutcomeType::Draw);
        EXPECT_EQ(charge() > 0, seconds > 1);
    }
}

TEST_F(ServerTest, LoadsEveryGunForEachBattle) {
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

TEST_F(ServerTest, CountsTheTimeWithoutAirFromItsBeginning) {
    constexpr int greenhouse = 660;
    RemoveRoomRequest store;
    const std::shared_ptr<ORVUser> user = Look(player);
    for (const std::shared_ptr<Room>& room : *user->Ship->Rooms)
        if (room->RoomDesignId == greenhouse) store.RoomId = room->Id;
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
}

TEST_F(ServerTest, DamagesTheLargerHullThatWasFinishedMeanwhile) {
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

TEST_F(ServerTest, LetsEveryNewcomerWinTheFirstBattle) {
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

// Whoever has built the Ore Lamp and gives it the power of the Wheelhouse, as the first tasks teach, wins more often
// than not.
TEST_F(ServerTest, LetsNewcomersWinMostOfTheirFirstTenBattles) {
    constexpr int newcomers = 3, battles = 10, wheelhouse = 1;
    int won = 0;
    for (int i = 0; i < newcomers; ++i) {
        TestPlayer newcomer(server);
        newcomer.Ask(Build(OreLamp));
        const std::shared_ptr<ORVUser> me = Look(newcomer);
        const auto power = [&](int roomDesignId, int amount) {
            const int roomId = (*std::ranges::find(*me->Ship->Rooms, roomDesignId, &Room::RoomDesignId))->Id;
            return Command{
                .CommandType = BattleCommandType::SetPower, .Parameter = amount, .RoomId = roomId, .Frame = 100};
        };
        for (int battle = 0; battle < battles; ++battle) {
            server.PassTime(1800);
            FinalizeBattleRequest finish;
            finish.BattleId = Attack(newcomer);
            server.PassTime(BattleSeconds);
            finish.ManualCommands.Set(me->Ship->Id, {power(wheelhouse, 0), power(OreLamp, 1)});
            newcomer.Ask(finish);
        }
        won += Look(newcomer)->PVPAttackWins;
    }
    EXPECT_GE(won, newcomers * battles / 2);
}

TEST_F(ServerTest, KeepsABattleForWhoeverComesBack) {
    AcceptBattleRequest accept;
    accept.BattleId = player.Ask(OfflineMatchMakingRequest()).Battle->Id;
    const AcceptBattleResponse begun = player.Ask(accept);
    EXPECT_EQ(begun.Battle->Commands, "");
    EXPECT_EQ(player.Ask(OfflineMatchMakingRequest()).ErrorMessage, "You are still in a battle.");
    CancelMissileRequest sell;
    sell.RoomId = begun.BattleShipDetails.front()->Ship->Rooms->front()->Id;
    EXPECT_EQ(player.Ask(sell).ErrorMessage, "You are still in a battle.") << "what is fired is paid at the end";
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

TEST_F(ServerTest, LetsTwoPlayersFightEachOtherLive) {
    TestPlayer other(server);
    // Its end is no news any more after a later battle.
    const int missed = Attack(other);
    server.PassTime(300);
    EXPECT_EQ(other.Ask(GetCompleteCurrentUserRequest()).OpenBattleId, missed);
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

TEST_F(ServerTest, PaysForOneDuelOfTwoCaptainsInEightHours) {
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

TEST_F(ServerTest, TellsAStoryThroughItsBattle) {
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
TEST_F(ServerTest, LetsNewcomersWinTheirFirstShotsAsTheGuideSays) {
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

// ---- Ashore: who is new has no ship yet ----

constexpr int Sprat = 5, Wick = 1, PiratePaint = 4, GrayPaint = 11;

struct AshoreTest : ServerTest {
    static ChooseShipRequest Choose(int shipDesignId, int paint = 0) {
        ChooseShipRequest request;
        request.ShipDesignId = shipDesignId;
        request.ShipSkinDesignId = paint;
        return request;
    }
    static CharacterLookJson Dress(TestPlayer& player, GenderType gender) {
        SetGenderTypeRequest who;
        who.GenderType = gender;
        EXPECT_TRUE(player.Ask(who).IsSuccess());
        SetGenderAndCharacterLooksRequest looks;
        looks.GenderType = gender;
        looks.CharacterLookJson = std::make_shared<CharacterLookJson>();
        looks.CharacterLookJson->HairCharacterTraitDesignId = 109;
        looks.CharacterLookJson->ShoesCharacterTraitDesignId = 272;
        EXPECT_TRUE(player.Ask(looks).IsSuccess());
        return *looks.CharacterLookJson;
    }

    TestPlayer ashore{server, "fresh"};
};

TEST_F(AshoreTest, GivesEachPeoplesShipWithCrewAndPaintAtItsHomePort) {
    struct Case {
        int Ship, Race, Planet;
        int Paint;
    };
    for (const auto& [hull, race, planet, paint] :
         {Case{Sprat, 1, 11, PiratePaint}, {6, 2, 21, 6}, {7, 3, 31, 8}, {8, 5, 41, GrayPaint}}) {
        SCOPED_TRACE(hull);
        TestPlayer fresh(server, "fresh" + std::to_string(hull));
        ASSERT_EQ(Look(fresh)->Ship->ShipDesignId, Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID);
        const CharacterLookJson looks = Dress(fresh, GenderType::Female);
        const auto chosen = fresh.Ask(Choose(hull, paint));
        ASSERT_TRUE(chosen.IsSuccess()) << chosen.ErrorMessage.Value();
        server.Kill();
        server.Start();

        TestPlayer again(server, fresh.DeviceKey);
        const std::shared_ptr<ORVUser> me = Look(again);
        const Ship& ship = *me->Ship;
        EXPECT_EQ(ship.ShipDesignId, hull);
        EXPECT_EQ(ship.OriginalRaceId, race);
        EXPECT_EQ(ship.CurrentPlanetId, planet);
        EXPECT_FALSE(ship.IsTravelling());
        EXPECT_EQ(ship.ActiveLayout()->CurrentShipSkinDesignId, paint);
        InspectShipRequest look;
        look.UserId = me->Id;
        EXPECT_EQ(TestPlayer(server).Ask(look).Ship->ActiveLayout()->CurrentShipSkinDesignId, paint) << "to others";
        EXPECT_EQ(ship.ActiveLayout()->RoomLayouts().size(), ship.Rooms->size()) << "nothing lies in the hold";
        const Character* const captain = ship.GetCaptainCharacter();
        ASSERT_TRUE(captain);
        EXPECT_EQ(captain->CharacterDesignId, Constant::PLAYER_BASE_CAPTAIN_FEMALE_DESIGN_ID);
        EXPECT_EQ(captain->CharacterLookJson->ToJson(), looks.ToJson());
        const RoomLayout* const place = ship.GetCharacterRoomLayout(captain->Id);
        ASSERT_TRUE(place);
        EXPECT_EQ(ship.GetRoom(place->Id)->RoomDesignId, 1) << "at the wheel";
        EXPECT_EQ(again.Ask(GetCaptainRequest()).Character->Id, captain->Id);
    }
}

TEST_F(AshoreTest, GivesOneShipOfTheOnesThatAreForNewcomers) {
    const auto refuses = [&](const ChooseShipRequest& request, const char* why) {
        EXPECT_EQ(ashore.Ask(request).ErrorMessage, why);
        EXPECT_EQ(Look(ashore)->Ship->ShipDesignId, Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID);
    };
    refuses(Choose(Sprat), "Please choose who you are.");
    Dress(ashore, GenderType::Male);
    refuses(Choose(12345), "There is no such ship.");
    refuses(Choose(Wick), "Nobody begins with this ship.");
    refuses(Choose(Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID), "Nobody begins with this ship.");
    refuses(Choose(Sprat, GrayPaint), "This paint is not for this ship.");
    EXPECT_TRUE(ashore.Ask(Choose(Sprat)).IsSuccess());
    EXPECT_EQ(ashore.Ask(Choose(6)).ErrorMessage, "You have a ship already.");
    EXPECT_EQ(player.Ask(Choose(6)).ErrorMessage, "You have a ship already.");
}

TEST_F(AshoreTest, TakesGiftsAlongToTheFirstShip) {
    PurchaseCatalogRequest gift;
    gift.Argument = 1;
    ASSERT_TRUE(ashore.Ask(gift).IsSuccess());
    const int korrin = Held(*Look(ashore), Constant::KORRIN_ITEM_DESIGN_ID);
    EXPECT_GT(korrin, 0);
    Dress(ashore, GenderType::Male);
    ASSERT_TRUE(ashore.Ask(Choose(Sprat)).IsSuccess());
    EXPECT_EQ(Held(*Look(ashore), Constant::KORRIN_ITEM_DESIGN_ID), korrin);
}

TEST_F(AshoreTest, KeepsNoMoreMailsThanAnybodyReads) {
    const int id = Look(ashore)->Id;
    server.Kill();
    {
        Engine::Storage world(server.World());
        for (int mail = 1; mail <= 300; ++mail)
            world.SetText(fmt::format("{:010}/Message/{:010}", id, mail),
                          fmt::format(R"({{"Id":{},"ActivityType":{}}})", mail, mail == 1 ? 7 : 0));
    }
    server.Start();
    TestPlayer again(server, ashore.DeviceKey);
    Dress(again, GenderType::Male);
    ASSERT_TRUE(again.Ask(Choose(Sprat)).IsSuccess()) << "which brings a mail";
    const auto mails = again.Ask(ListMailsRequest()).Messages;
    EXPECT_EQ(mails.size(), 202u);
    EXPECT_EQ(mails.front()->Id, 1) << "it still holds something";
}

TEST_F(AshoreTest, HasOneCaptainHoweverOftenTheyDress) {
    EXPECT_FALSE(ashore.Ask(GetCaptainRequest()).IsSuccess());
    for (const GenderType gender : {GenderType::Male, GenderType::Female, GenderType::Female}) Dress(ashore, gender);
    EXPECT_EQ(Look(ashore)->Ship->Characters->size(), 1u);
}

TEST_F(AshoreTest, IsNobodysOpponentNeighbourOrRival) {
    const int id = Look(ashore)->Id;
    EXPECT_FALSE(ashore.Ask(OfflineMatchMakingRequest()).IsSuccess());
    EXPECT_FALSE(ashore.Ask(OnlineMatchMakingRequest()).IsSuccess());
    GetNearbyShipsRequest near;
    near.StarSystemId = Look(player)->Ship->StarSystemId;
    for (const auto& other : player.Ask(near).NearbyShips) EXPECT_NE(other->UserId, id);
    GetCurrentUserRankDataRequest rank;
    rank.LeaderBoardType = LeaderBoardType::GlobalMonthly;
    rank.LeaderboardArgument = std::to_string(Core::Clock::UtcNow().Month());
    EXPECT_TRUE(player.Ask(rank).userData);
    EXPECT_FALSE(ashore.Ask(rank).userData);
    Dress(ashore, GenderType::Male);
    ASSERT_TRUE(ashore.Ask(Choose(Sprat)).IsSuccess());
    EXPECT_TRUE(ashore.Ask(rank).userData);
}

// ---- What is due at a date ----

TEST_F(ServerTest, EndsTheWeekForWhoeverIsHere) {
    const int season = player.Ask(GetCompleteCurrentUserRequest()).UserLeagues.front()->LeagueSeasonId;
    server.PassTime(8 * 86400);
    player.Ask(HeartbeatRequest());
    EXPECT_NE(player.NextPush().find("UserLeagues"), std::string::npos);
    EXPECT_NE(player.Ask(GetCompleteCurrentUserRequest()).UserLeagues.front()->LeagueSeasonId, season);
    for (const auto& mail : player.Ask(ListMailsRequest()).Messages)
        EXPECT_EQ(mail->MessageValue.Value().find("you came in"), std::string::npos) << "without a fight";
}

TEST_F(ServerTest, HasALeagueForEveryNewcomer) {
    for (int i = 0; i < 110; ++i) {
        TestPlayer newcomer(server);
        ASSERT_EQ(newcomer.Ask(GetCompleteCurrentUserRequest()).UserLeagues.size(), 1u) << i;
    }
}

// ---- Players among themselves ----

TEST_F(ServerTest, ShowsWhoLiesAtTheSamePlanetAmongManyWhoCome) {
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

TEST_F(ServerTest, TellsPlayersOfEachOther) {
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

TEST_F(ServerTest, LetsNobodyFloodTheTalk) {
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

TEST_F(ServerTest, GivesEveryNameToOneCaptain) {
    TestPlayer other(server);
    SetStarshipNameRequest name;
    name.StarshipName = "Zo\u00EB";
    ASSERT_TRUE(player.Ask(name).IsSuccess());
    for (const char* const taken : {"ZO\u00CB", "zoe\u0308", "\u3000Zo\u00EB ", "Zo\u200B\u00EB", "Zo\uFE0F\u00EB",
                                    "\u3000\u3000\u3000", "\u3164\u3164\u3164", "old tern"}) {
        name.StarshipName = taken;
        EXPECT_FALSE(other.Ask(name).IsSuccess()) << taken;
    }
    for (const char* const free : {"Zoe", "\u0417\u043E\u044F", "\u661F\u306E\u5B50"}) {
        name.StarshipName = free;
        EXPECT_TRUE(other.Ask(name).IsSuccess()) << free;
    }
}

TEST_F(ServerTest, RanksFleetsByTheTrophiesOfTheirMembers) {
    ListUsersByRankingRequest board;
    board.LeaderBoardType = LeaderBoardType::AllianceGlobalAllTime;
    board.Start = 1;
    board.Count = 10;
    const auto fleets = player.Ask(board).Users;
    ASSERT_GT(fleets.size(), 1u);
    EXPECT_GT(fleets.back()->Score, 0);
    EXPECT_GE(fleets.front()->Score, fleets.back()->Score);
}

TEST_F(ServerTest, OpensTheMarketToWhoHasDoneTheResearch) {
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

TEST_F(ServerTest, SignsInByACodeAndSwitchesAccounts) {
    PreEmailCodeLoginRequest send;
    send.Email = "Nell@Harbour.example";
    const auto code = [&] {
        Wire(server.Port()).Http("POST", send.Route.Url, "", send.ToJson());
        const std::string line = server.NextLine();
        return line.substr(line.size() - 7, 6);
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
}

TEST_F(ServerTest, LetsAccountsGo) {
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

}  // namespace
}  // namespace LocalServer
