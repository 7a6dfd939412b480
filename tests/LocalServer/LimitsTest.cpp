#include <fmt/format.h>
#include <gmock/gmock.h>

#include <semaphore>

#include "Core/Codec.h"
#include "Core/Strings.h"
#include "Engine/Net/Http.h"
#include "Engine/Render/Pictures.h"
#include "Engine/Storage/Storage.h"
#include "LocalServer/TestServer.h"
#include "SharedModel/Apis/AccountMessages.h"
#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/CharacterMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/MissionMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShopMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/GameLogic/RulesOfBattle.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/ShipLayout/ShipLayout.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"

// What strangers may take of a server that stands on the internet.
namespace LocalServer {
namespace {

using namespace SharedModel;
using testing::HasSubstr, testing::Not;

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
    for (int i = 0; i < 10; ++i) EXPECT_THAT(SignIn("2001:db8:0:" + std::to_string(i) + "::1"), HasSubstr("Jwt"));
    EXPECT_THAT(SignIn("2001:db8:0:ffff::1"), HasSubstr(refusal)) << "a customer has many of these";
    EXPECT_THAT(SignIn("2001:db8:1::1"), HasSubstr("Jwt"));
    EXPECT_THAT(SignIn("::ffff:203.0.113.7"), HasSubstr(refusal)) << "the first one, written otherwise";
    EXPECT_THAT(SignIn("::ffff:203.0.113.9"), HasSubstr("Jwt"));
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

// All sockets of one address share what the server keeps for it.
TEST_F(LimitsTest, KeepLittleForWhoReadsNothing) {
    std::counting_semaphore<> gone(0);
    const Engine::HttpServer talker(0, {.Accept = [](const auto&) { return true; },
                                        .Opened =
                                            [](const auto& client) {
                                                for (int i = 0; i < 10; ++i) client->Send(std::string(1 << 20, 'x'));
                                            },
                                        .Gone = [&](const auto&) { gone.release(); }});
    Wire first(talker.Port()), second(talker.Port());
    for (Wire* const wire : {&first, &second})
        wire->OpenSocket("/ HTTP/1.1\r\nX-Forwarded-For: 203.0.113.7\r\nX-Rest:");
    EXPECT_TRUE(gone.try_acquire_for(std::chrono::seconds(20)));
}

// Neither by asking for another nor by wrong guesses, from elsewhere or the same address. Its owner has no ship yet.
TEST_F(LimitsTest, LetNobodyTakeACodeAway) {
    PreEmailCodeLoginRequest send;
    send.Email = "bea@harbour.example";
    std::vector<std::string> codes;
    for (const char* const guest : {"203.0.113.7", "198.51.100.1"}) {
        EXPECT_THAT(Ask(send, guest), Not(HasSubstr("ErrorMessage\":\"")));
        const std::string line = server.NextLine();
        codes.push_back(line.substr(line.size() - 9, 8));
        server.PassTime(60);
    }
    EmailCodeLoginRequest enter;
    enter.Email = send.Email;
    enter.Code = "none";
    for (int i = 0; i < 550; ++i) Ask(enter, "192.0.2." + std::to_string(i / 11));
    EXPECT_THAT(Ask(enter, "192.0.2.1"), HasSubstr("Too many wrong answers"));
    TestPlayer owner(server, Core::NewGuid()), sibling(server, Core::NewGuid());
    for (int i = 0; i < 10; ++i) sibling.Ask(enter);
    EXPECT_THAT(sibling.Ask(enter).ErrorMessage.Value(), HasSubstr("Too many wrong answers"));
    for (const std::string& code : codes) {
        std::string typed = Core::Lower(code.substr(0, 4) + " - " + code.substr(4));
        std::ranges::replace(typed, '0', 'O');
        std::ranges::replace(typed, '1', 'I');
        enter.Code = typed;
        EXPECT_EQ(owner.Ask(enter).ErrorMessage, "No account belongs to this address.") << typed;
    }
    EXPECT_EQ(owner.Ask(enter).ErrorMessage, "This code is wrong or too old.") << "once";
}

TEST_F(LimitsTest, LetTheOwnerInWhileStrangersGuessThePassword) {
    TestPlayer owner(server);
    CreateTenvoIdAndBindGameAccountToTenvoIdByEmailRequest link;
    TenvoIdEmailLoginRequest enter;
    link.Email = enter.Email = "bea@harbour.example";
    link.Md5Password = "right";
    ASSERT_EQ(owner.Ask(link).ErrorMessage.Value(), "");
    enter.UserDeviceInfo = std::make_shared<UserDeviceInfo>();
    enter.UserDeviceInfo->DeviceType = DeviceType::DeviceTypeAndroid;
    enter.UserDeviceInfo->DeviceKey = "a stranger's";
    enter.Md5Password = "wrong";
    for (int i = 0; i < 50; ++i) Ask(enter, "192.0.2." + std::to_string(i));
    enter.Md5Password = link.Md5Password;
    EXPECT_THAT(Ask(enter, "192.0.2.50"), HasSubstr("Too many wrong answers"));
    enter.UserDeviceInfo->DeviceKey = owner.DeviceKey;
    EXPECT_THAT(Ask(enter, "203.0.113.7"), HasSubstr("Jwt"));
}

TEST_F(LimitsTest, LetAClassBehindOneAddressTalk) {
    std::vector<TestPlayer> pupils;
    for (int i = 0; i < 32; ++i) pupils.emplace_back(server);
    const auto writes = [&](size_t from, size_t to) {
        SendPrivateChatRequest letter;
        letter.ToUserId = static_cast<int>(pupils[to].Ask(GetCompleteCurrentUserRequest()).User->Id);
        letter.Text = "Psst.";
        const std::string pupil = pupils[from].Token + "\r\nX-Forwarded-For: 203.0.113.7";
        return Core::Contains(Wire(server.Port()).Http("POST", letter.Route.Url, pupil, letter.ToJson()), "MessageId");
    };
    for (size_t pupil = 1; pupil < pupils.size(); ++pupil) EXPECT_TRUE(writes(pupil, 0)) << pupil;
    size_t written = 0;
    for (size_t other = 2; other < pupils.size(); ++other) server.PassTime(2), written += writes(1, other);
    EXPECT_EQ(written, 29) << "nobody writes to everybody";
}

// They would be kept for up to a week, and everybody's requests look through all of them.
TEST_F(LimitsTest, ForgetBattlesThatNobodyWantsAnyMore) {
    TestPlayer player(server, "newcomer:" + Core::NewGuid());
    AcceptBattleRequest first, second;
    first.BattleId = player.Ask(OfflineMatchMakingRequest()).Battle->Id;
    second.BattleId = player.Ask(OfflineMatchMakingRequest()).Battle->Id;
    EXPECT_EQ(player.Ask(first).ErrorMessage, "Your opponent has sailed on.");
    EXPECT_TRUE(player.Ask(second).IsSuccess());

    constexpr int firstShots = 75;
    TestPlayer reader(server);
    AcceptMissionRequest story;
    DropMissionRequest drop;
    story.MissionDesignId = drop.MissionDesignId = firstShots;
    FinalizeBattleRequest finish;
    finish.BattleId = reader.Ask(story).MissionBattleData->Battle->Id;
    server.PassTime(24 * 3600);
    EXPECT_EQ(reader.Ask(drop).ErrorMessage.Value(), "");
    EXPECT_EQ(reader.Ask(finish).ErrorMessage, "There is no such battle.");
}

// All of it lies in memory. Whoever talks without end drives away nobody else's words.
TEST_F(LimitsTest, ForgetFirstWhatThoseSaidWhoSaidMost) {
    TestPlayer player(server);
    ListRecentMessagesRequest list;
    list.ChannelName = "ORV2-Localhost-CHANNEL-PUBLIC";
    SendMessageToChannelRequest say;
    say.ChannelName = list.ChannelName;
    say.Text = "Ahoy!";
    EXPECT_TRUE(player.Ask(say).IsSuccess());
    const auto known = player.Ask(list).Messages;
    server.Kill();
    {
        Engine::Storage world(server.World());
        const auto keyOf = [](int lineId) { return fmt::format("0000000000/Message/{:010}", lineId); };
        const int last = known.back()->MessageId;
        auto line = world.Get<Message>(keyOf(last));
        line.UserId = 1;
        line.ChannelName = "a letter";
        world.Together([&] {
            for (line.Id = last + 1; line.Id <= last + 50'000; ++line.Id) world.Set(keyOf(line.Id), line);
            world.SetInt("LastId", line.Id);
        });
    }
    server.Start();
    server.PassTime(60);
    EXPECT_EQ(TestPlayer(server, player.DeviceKey).Ask(list).Messages.size(), known.size());
}

// However many accounts somebody makes for it, they keep no friend out.
TEST_F(LimitsTest, LetTheOldestFriendRequestGiveWay) {
    TestPlayer player(server);
    const auto linksOf = [](TestPlayer& who) {
        ListFriendsRequest list;
        list.UserId = who.Ask(GetCompleteCurrentUserRequest()).User->Id;
        return who.Ask(list).Friends;
    };
    AddFriendRequest add;
    add.FriendUserId = player.Ask(GetCompleteCurrentUserRequest()).User->Id;
    TestPlayer first(server), last(server);
    EXPECT_TRUE(first.Ask(add).IsSuccess());
    for (int i = 0; i < 199; ++i) TestPlayer(server).Ask(add);
    EXPECT_EQ(linksOf(first).size(), 1);
    EXPECT_TRUE(last.Ask(add).IsSuccess());
    EXPECT_EQ(linksOf(player).size(), 200);
    EXPECT_EQ(linksOf(first).size(), 0) << "they may ask again";

    server.Kill();
    {
        Engine::Storage world(server.World());
        Friend link;
        world.Together([&] {
            for (link.Id = 1; link.Id <= 300; ++link.Id)
                world.Set(fmt::format("{:010}/Friend/{:010}", add.FriendUserId, link.Id), link);
        });
    }
    server.Start();
    TestPlayer sameAgain(server, player.DeviceKey), another(server);
    add.FriendUserId = another.Ask(GetCompleteCurrentUserRequest()).User->Id;
    EXPECT_TRUE(sameAgain.Ask(add).IsSuccess()) << "requests take no room from 300 friends";
}

// A few kilobytes of one colour can be more than a game that shows them has memory for.
TEST_F(LimitsTest, ShowNoPortraitThatIsTooLarge) {
    TestPlayer player(server);
    const auto pictureOf = [](int width, int height) {
        return Engine::Pictures::EncodePng(width, height, std::vector<uint8_t>(size_t{4} * width * height));
    };
    const auto upload = [&](const std::string& picture) {
        UploadProfileIconRequest request;
        request.Base64ImageString = Core::Base64Encode(picture);
        return player.Ask(request).ErrorMessage.Value();
    };
    const std::string usual = pictureOf(256, 1);
    EXPECT_EQ(upload(usual), "");
    EXPECT_EQ(upload(pictureOf(20'000, 1)), "This is no picture that can be shown.");
    const auto jpegOf = [](int scans) {  // one grey pixel
        using namespace std::literals;
        std::string file = "\xff\xd8\xff\xdb\0\x43\0"s + std::string(64, '\1') +
                           "\xff\xc2\0\x0b\x08\0\1\0\1\1\1\x11\0\xff\xc4\0\x14\0\1"s + std::string(16, '\0');
        while (scans-- > 0) file += "\xff\xda\0\x08\1\1\0\0\0\0\x7f"s;
        return file + "\xff\xd9";
    };
    EXPECT_EQ(upload(jpegOf(10)), "");
    EXPECT_EQ(upload(jpegOf(3000)), "This is no picture that can be shown.") << "it would keep everybody waiting";
}

TEST_F(LimitsTest, ForgetWhoOnlyLookedIn) {
    const std::string passerBy = Core::NewGuid(), captain = "newcomer:" + Core::NewGuid();
    const auto idOf = [&](const std::string& device) {
        return TestPlayer(server, device).Ask(GetCompleteCurrentUserRequest()).User->Id;
    };
    SendMessageToChannelRequest say;
    ListRecentMessagesRequest list;
    say.ChannelName = list.ChannelName = "ORV2-Localhost-CHANNEL-PUBLIC";
    say.Text = "Which ship floats?";
    const auto hears = [&](const std::string& device) {
        const auto lines = TestPlayer(server, device).Ask(list).Messages;
        return std::ranges::any_of(lines, [&](const auto& line) { return line->Text == say.Text; });
    };
    const int first = idOf(passerBy), second = idOf(captain);
    EXPECT_TRUE(TestPlayer(server, passerBy).Ask(say).IsSuccess());
    server.PassTime(29 * 86400);
    EXPECT_EQ(idOf(passerBy), first);
    EXPECT_TRUE(hears(captain));
    server.PassTime(31 * 86400);
    EXPECT_EQ(idOf(captain), second);
    EXPECT_NE(idOf(passerBy), first);
    EXPECT_FALSE(hears(captain));
}

// What the server tells whoever has found an opponent.
std::shared_ptr<Battle> NextDuel(TestPlayer& player) {
    One2OneMatchmakingReadyResponse ready;
    while (ready.WssMessageType != WssMessageType::One2OneOnlineReady)
        Core::ReadJson(player.NextPush(), ready = One2OneMatchmakingReadyResponse());
    return ready.Battle;
}

TEST_F(LimitsTest, LetWhoDoesNotComeWait) {
    TestPlayer idler(server), player(server), other(server);
    const auto looks = [](TestPlayer& who) { return who.Ask(OnlineMatchMakingRequest()).IsSuccess(); };
    EXPECT_TRUE(looks(idler) && looks(player));
    BattleSceneLoadedRequest loaded;
    RejectBattleRequest giveUp;
    for (const double seconds : {1, 60}) {  // nobody comes at once
        loaded.BattleId = giveUp.BattleId = NextDuel(player)->Id;
        EXPECT_TRUE(player.Ask(loaded).IsSuccess());
        server.PassTime(seconds);
        EXPECT_TRUE(player.Ask(giveUp).IsSuccess());
        EXPECT_TRUE(looks(idler) && looks(player));
    }
    EXPECT_TRUE(looks(other));
    giveUp.BattleId = NextDuel(other)->Id;
    EXPECT_TRUE(player.Ask(giveUp).IsSuccess()) << "they have found each other";
    EXPECT_TRUE(looks(player));
    EXPECT_TRUE(looks(player)) << "for a while";
    EXPECT_FALSE(looks(idler)) << "nobody better has come";
}

// Whoever makes accounts that give up gains no more by them than in a few fights.
TEST_F(LimitsTest, LetFewDuelsCount) {
    TestPlayer player(server);
    std::vector<std::string> stakes;
    for (int i = 0; i < 7; ++i) {
        TestPlayer other(server);
        BattleSceneLoadedRequest loaded;
        FinalizeBattleRequest finish;
        for (TestPlayer* side : {&player, &other}) EXPECT_TRUE(side->Ask(OnlineMatchMakingRequest()).IsSuccess());
        const std::shared_ptr<Battle> duel = NextDuel(player);
        stakes.push_back(duel->BattleShips->front()->WinRewards.Value());
        loaded.BattleId = finish.BattleId = duel->Id;
        for (TestPlayer* side : {&player, &other}) EXPECT_TRUE(side->Ask(loaded).IsSuccess());
        server.PassTime(190);
        for (TestPlayer* side : {&player, &other}) EXPECT_TRUE(side->Ask(finish).IsSuccess());
    }
    EXPECT_THAT(stakes[4], HasSubstr("trophy"));
    EXPECT_EQ(stakes[5], "");
    EXPECT_EQ(stakes[6], "");
}

// A captain's friends may pay more for a thing than it is worth, but not for a living, whatever the server goes
// through.
TEST_F(LimitsTest, LetNobodyLiveOnGenerousBuyers) {
    constexpr int sack = 1504, worth = 5;
    const std::string device = "admiral:" + Core::NewGuid();
    TestPlayer seller(server, device);
    SellItemRequest sell;
    const auto self = seller.Ask(GetCompleteCurrentUserRequest()).User;
    for (const std::shared_ptr<Item>& item : *self->Ship->Items)
        if (item->ItemDesignId == sack) sell.ItemId = item->Id;
    sell.Quantity = 1;
    sell.PricePerItem = 200;
    EXPECT_EQ(seller.Ask(sell).ErrorMessage, "Nobody may pay more than 131 korrin for one of these.");
    sell.Quantity = 2;
    sell.PricePerItem = 131;
    EXPECT_THAT(seller.Ask(sell).ErrorMessage.Value(), HasSubstr("Nobody may pay more")) << "all of them at once";
    sell.Quantity = 1;
    for (const int price : {100, 100, worth}) {
        sell.PricePerItem = price;
        ASSERT_EQ(seller.Ask(sell).ErrorMessage.Value(), "");
    }
    const auto offers = seller.Ask(ListOwnedMarketSalesRequest()).ActiveSales;
    const auto buy = [&](size_t offer) {
        BuyItemRequest request;
        request.SaleId = offers[offer]->Id;
        return TestPlayer(server, "admiral:" + Core::NewGuid()).Ask(request).ErrorMessage.Value();
    };
    EXPECT_EQ(buy(0), "");
    server.Kill();
    server.Start();
    EXPECT_THAT(buy(1), HasSubstr("too far from the usual one"));
    EXPECT_EQ(buy(2), "");
    server.PassTime(24 * 3600);
    EXPECT_EQ(buy(1), "");

    // Whatever people offer, there are the goods of neighbours beside it.
    server.PassTime(24 * 3600);
    TestPlayer again(server, device);
    ASSERT_EQ(again.Ask(sell).ErrorMessage.Value(), "");
    const auto isOfOthers = [&](const auto& sale) { return sale->SellerShipId != self->Ship->Id; };
    EXPECT_EQ(std::ranges::count_if(again.Ask(ListMarketSalesRequest()).ActiveSales, isOfOthers), 12);
}

struct FleetLimitsTest : LimitsTest {
    // Admirals have a room for the council, and korrin for a fleet.
    FleetLimitsTest() {
        PurchaseCatalogRequest korrin;
        for (korrin.Argument = 1; korrin.Argument < 10; ++korrin.Argument) founder.Ask(korrin);
        CreateAllianceRequest found;
        found.AllianceName = "Kettle Guard";
        found.AllianceSpriteId = 1;
        join.AllianceId = founder.Ask(found).Alliance->Id;
    }
    static std::shared_ptr<ORVUser> UserOf(TestPlayer& player) {
        return player.Ask(GetCompleteCurrentUserRequest()).User;
    }

    TestPlayer founder{server, "admiral:" + Core::NewGuid()}, member{server, "admiral:" + Core::NewGuid()};
    JoinAllianceRequest join;
};

TEST_F(FleetLimitsTest, LetWhoWasThrownOutAskFirst) {
    ASSERT_EQ(member.Ask(join).User->AllianceMembership, AllianceMembership::Ensign);
    SetMembershipRequest dismiss;
    dismiss.UserId = UserOf(member)->Id;
    dismiss.AllianceMembership = AllianceMembership::None;
    EXPECT_TRUE(founder.Ask(dismiss).IsSuccess());
    for (int i = 0; i < 110; ++i) {  // more than a fleet keeps notices
        ASSERT_EQ(member.Ask(join).User->AllianceMembership, AllianceMembership::Candidate);
        member.Ask(LeaveAllianceRequest());
    }
}

TEST_F(FleetLimitsTest, UndressNobodyWhoIsLent) {
    member.Ask(join);
    const auto lookOf = [this](int id) { return UserOf(member)->Ship->GetCharacter(id)->CharacterLookJson->ToJson(); };
    const std::shared_ptr<Ship> ship = UserOf(member)->Ship;
    MoveCharacterToRoomRequest move;
    for (const auto& [roomId, place] : ship->ActiveLayout()->RoomLayouts())
        for (const auto& [id, entry] : place->CharacterLayouts)
            if (!entry->ItemLayouts.empty() && !ship->GetCharacter(id)->IsCaptain())
                move.CharacterId = id, move.ToRoomId = roomId;
    const int roomId = std::exchange(move.ToRoomId, -1);
    member.Ask(move);  // and back, with everything that they wore
    move.ToRoomId = roomId;
    member.Ask(move);
    const std::string look = lookOf(move.CharacterId);
    DonateCharacterRequest lend;
    BorrowCharacterRequest borrow;
    lend.CharacterId = borrow.CharacterId = move.CharacterId;
    EXPECT_TRUE(member.Ask(lend).IsSuccess());
    EXPECT_TRUE(founder.Ask(borrow).IsSuccess());
    EXPECT_EQ(lookOf(move.CharacterId), look);

    // They bring along what they wear and were told.
    const std::shared_ptr<ORVUser> owner = UserOf(member), host = UserOf(founder);
    const CharacterLayout *const atHome = owner->Ship->GetCharacterLayout(move.CharacterId),
                                 *const here = host->Ship->GetCharacterLayout(move.CharacterId);
    ASSERT_TRUE(atHome && here);
    EXPECT_FALSE(atHome->AILayouts.empty());
    EXPECT_EQ(here->AILayouts.size(), atHome->AILayouts.size());
    ASSERT_EQ(here->ItemLayouts.size(), atHome->ItemLayouts.size());
    EXPECT_EQ(here->ItemLayouts.front().DesignId, atHome->ItemLayouts.front().DesignId);
    EXPECT_TRUE(here->ItemLayouts.front().BorrowedCharacterItem);

    EquipItemRequest dress;  // else one thing would serve two
    dress.CharacterId = move.CharacterId;
    for (const std::shared_ptr<Item>& item : *host->Ship->Items) {
        dress.ItemId = item->Id;
        EXPECT_FALSE(founder.Ask(dress).IsSuccess());
    }
}

TEST_F(FleetLimitsTest, PutGuestsLast) {
    member.Ask(join);
    DonateCharacterRequest lend;
    BorrowCharacterRequest borrow;
    const std::shared_ptr<ORVUser> owner = UserOf(founder);
    for (const std::shared_ptr<Character>& older : *owner->Ship->Characters) {
        lend.CharacterId = borrow.CharacterId = older->Id;
        if (founder.Ask(lend).IsSuccess()) break;
    }
    EXPECT_EQ(member.Ask(borrow).ErrorMessage.Value(), "");
    const auto last = [](TestPlayer& player) { return UserOf(player)->Ship->Characters->back()->Id; };
    EXPECT_EQ(last(member), borrow.CharacterId);
    DrawRequest drink;
    drink.DrawDesignId = 1;
    DrawResponse hired = member.Ask(drink);
    while (hired.IsSuccess() && hired.Character->Stars > 0) hired = member.Ask(drink);  // somebody's twin
    ASSERT_EQ(hired.ErrorMessage.Value(), "");
    EXPECT_EQ(last(member), borrow.CharacterId) << "also behind who came after them";
    server.Kill();
    server.Start();
    TestPlayer again(server, member.DeviceKey);
    EXPECT_EQ(last(again), borrow.CharacterId);
}

TEST_F(FleetLimitsTest, WriteToWhoHadToGoWhileAway) {
    member.Ask(join);
    SetMembershipRequest go;
    go.UserId = UserOf(member)->Id;
    server.Kill();
    server.Start();
    EXPECT_EQ(TestPlayer(server, founder.DeviceKey).Ask(go).ErrorMessage.Value(), "");
    const auto mails = TestPlayer(server, member.DeviceKey).Ask(ListMailsRequest()).Messages;
    ASSERT_FALSE(mails.empty());
    EXPECT_TRUE(mails.back()->MessageValue.Value().starts_with("You are no longer in the fleet "));
}

TEST_F(FleetLimitsTest, LendNobodyTwice) {
    member.Ask(join);
    const auto lendAny = [](TestPlayer& owner) {
        DonateCharacterRequest lend;
        const std::shared_ptr<ORVUser> user = UserOf(owner);
        for (const std::shared_ptr<Character>& any : *user->Ship->Characters)
            if (lend.CharacterId = any->Id; owner.Ask(lend).IsSuccess()) return any->Id;
        return 0;
    };
    const auto isAboard = [](TestPlayer& host, int id) { return UserOf(host)->Ship->GetCharacter(id) != nullptr; };
    BorrowCharacterRequest borrow;
    const int theirs = borrow.CharacterId = lendAny(founder);
    EXPECT_TRUE(member.Ask(borrow).IsSuccess());
    const int own = borrow.CharacterId = lendAny(member);
    EXPECT_TRUE(founder.Ask(borrow).IsSuccess());

    EXPECT_TRUE(member.Ask(LeaveAllianceRequest()).IsSuccess());
    EXPECT_FALSE(isAboard(member, theirs)) << "somebody else may borrow them now";
    EXPECT_TRUE(isAboard(founder, own));
    CreateAllianceRequest found;
    found.AllianceName = "Elsewhere";
    found.AllianceSpriteId = 1;
    EXPECT_EQ(member.Ask(found).ErrorMessage.Value(), "");
    ListCharactersGivenInAllianceRequest list;
    list.Take = 50;
    EXPECT_TRUE(member.Ask(list).Characters.empty()) << "they are with the old fleet until tomorrow";
}

// Who was lent for a day may be lent again, also while the last host has not been back to let them go.
TEST_F(FleetLimitsTest, WaitForNoHostWhoStaysAway) {
    TestPlayer other{server, "admiral:" + Core::NewGuid()};
    member.Ask(join), other.Ask(join);
    const auto isAboard = [](TestPlayer& host, int id) { return UserOf(host)->Ship->GetCharacter(id) != nullptr; };
    DonateCharacterRequest lend;
    BorrowCharacterRequest borrow;
    const std::shared_ptr<ORVUser> owner = UserOf(founder);
    for (const std::shared_ptr<Character>& any : *owner->Ship->Characters)
        if (lend.CharacterId = borrow.CharacterId = any->Id; founder.Ask(lend).IsSuccess()) break;
    EXPECT_TRUE(member.Ask(borrow).IsSuccess());
    server.PassTime(24 * 3600);
    EXPECT_EQ(founder.Ask(lend).ErrorMessage.Value(), "");
    EXPECT_EQ(other.Ask(borrow).ErrorMessage.Value(), "");
    EXPECT_FALSE(isAboard(member, borrow.CharacterId));
    EXPECT_TRUE(isAboard(other, borrow.CharacterId));
}

TEST_F(FleetLimitsTest, GiveTheFleetToPeopleFirst) {
    const auto live = [&](TestPlayer& player, int times) {
        for (int i = 0; i < times; ++i) server.PassTime(130), player.Ask(HeartbeatRequest());
    };
    live(founder, 3);  // neighbours join
    member.Ask(join);
    EXPECT_TRUE(founder.Ask(LeaveAllianceRequest()).IsSuccess());
    EXPECT_EQ(UserOf(member)->AllianceMembership, AllianceMembership::FleetAdmiral);
    EXPECT_TRUE(member.Ask(LeaveAllianceRequest()).IsSuccess());
    EXPECT_EQ(founder.Ask(join).User->AllianceMembership, AllianceMembership::Ensign) << "neighbours keep it going";
    live(founder, 1);
    EXPECT_EQ(UserOf(founder)->AllianceMembership, AllianceMembership::FleetAdmiral);
}

TEST_F(FleetLimitsTest, NeedNobodyWhoStaysAwayForGood) {
    UpdateAllianceRequest close;
    close.RequiresApproval = true;
    EXPECT_TRUE(founder.Ask(close).IsSuccess());
    const auto rankAfter = [&](TestPlayer& player, double days) {
        server.PassTime(days * 86400);
        player.Ask(HeartbeatRequest());
        return UserOf(player)->AllianceMembership;
    };
    founder.Ask(HeartbeatRequest());
    EXPECT_EQ(member.Ask(join).User->AllianceMembership, AllianceMembership::Candidate);
    EXPECT_EQ(rankAfter(member, 20), AllianceMembership::Candidate) << "the founder may be on holiday";
    EXPECT_EQ(rankAfter(member, 11), AllianceMembership::Ensign);
    EXPECT_EQ(rankAfter(member, 20), AllianceMembership::Ensign) << "whom the founder has never seen";
    EXPECT_EQ(rankAfter(member, 11), AllianceMembership::FleetAdmiral);
    EXPECT_EQ(rankAfter(founder, 0), AllianceMembership::ViceAdmiral);
}

TEST_F(FleetLimitsTest, WaitForWhoeverCouldNotComeSinceTheServerWasOff) {
    member.Ask(join);
    server.PassTime(31 * 86400);
    founder.Ask(HeartbeatRequest());
    server.Kill();
    server.PassTime(31 * 86400);
    server.Start();
    TestPlayer first(server, member.DeviceKey);
    first.Ask(HeartbeatRequest());
    EXPECT_EQ(UserOf(first)->AllianceMembership, AllianceMembership::Ensign);
}

}  // namespace
}  // namespace LocalServer
