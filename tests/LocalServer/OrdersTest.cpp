#include <gtest/gtest.h>

#include <algorithm>
#include <thread>

#include "LocalServer/ServerTest.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Helpers/DrawHelper.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/World.h"

// Who may do what, and what it costs.
namespace LocalServer {
namespace {

struct OrdersTest : ServerTest {
    // Each draw brings one or the other.
    static int CrewAndStars(const ORVUser& user) {
        int sum = 0;
        for (const std::shared_ptr<Character>& member : *user.Ship->Characters) sum += 1 + member->Stars;
        return sum;
    }
};

TEST_F(OrdersTest, RefusesWhatIsNotTheSendersOwnAndGoesOn) {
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

TEST_F(OrdersTest, TellsBrowsersInTheirLanguageWhoComesForADrink) {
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

TEST_F(OrdersTest, SpendsEveryCoinOnce) {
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

TEST_F(OrdersTest, GivesAStarInPlaceOfASecondOneOfTheSameKind) {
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

TEST_F(OrdersTest, TakesWhoeverIsHiredOnBoardWhileABedIsFree) {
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

TEST_F(OrdersTest, LeavesTheLastOnBoardWhenTheRoomAroundThemIsCalledOff) {
    const std::shared_ptr<SharedModel::Ship> ship = Look(player)->Ship;
    CancelRoomUpgradeRequest cancel;
    cancel.RoomId = player.Ask(Build(OreLamp)).Room->Id;
    MoveCharacterToRoomRequest move;
    for (const std::shared_ptr<Character>& member : *ship->Characters) {
        move.CharacterId = member->Id;
        move.ToRoomId = member == ship->Characters->back() ? cancel.RoomId : -1;
        ASSERT_TRUE(player.Ask(move).IsSuccess());
    }
    EXPECT_FALSE(player.Ask(cancel).IsSuccess());
    move.ToRoomId = ship->Rooms->front()->Id;
    ASSERT_TRUE(player.Ask(move).IsSuccess());
    EXPECT_TRUE(player.Ask(cancel).IsSuccess());
    EXPECT_EQ(Look(player)->Ship->TotalCrewInShip(), 1);
}

TEST_F(OrdersTest, GivesShipsAndTreasuresOnlyWhereExamplesWereAskedFor) {
    const TestServer ofPlayers("");
    EXPECT_FALSE(TestPlayer(ofPlayers, "admiral:x").Login.IsSuccess());
    TestPlayer newcomer(ofPlayers, "x");
    EXPECT_EQ(Look(newcomer)->Ship->ShipDesignId, Constant::PLAYER_SATELLITE_SHIP_DESIGN_ID);
}

}  // namespace
}  // namespace LocalServer
