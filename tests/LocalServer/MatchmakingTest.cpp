#include <fmt/format.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "LocalServer/Battles.h"
#include "LocalServer/Matchmaking.h"
#include "LocalServer/TestServer.h"
#include "LocalServer/Trials/TrialServer.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/RoomMessages.h"
#include "SharedModel/Apis/ShipMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/GameLogic/GameLogic.h"
#include "SharedModel/Helpers/BrotliHelper.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/BattleShip.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/Room/Room.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "SharedModel/TestDesigns.h"
#include "SharedModel/World.h"

namespace LocalServer {
namespace {

using namespace SharedModel;

struct MatchmakingTest : testing::Test {
    MatchmakingTest() { LoadWorld(CONTENT_DIR "/designs"); }

    static std::shared_ptr<ORVUser> Look(TestPlayer& player) {
        return player.Ask(GetCompleteCurrentUserRequest()).User;
    }
    static int Refuse(TestPlayer& player) {
        RejectBattleRequest refuse;
        const std::shared_ptr<Battle> found = player.Ask(OfflineMatchMakingRequest()).Battle;
        refuse.BattleId = found->Id;
        EXPECT_TRUE(player.Ask(refuse).IsSuccess());
        return found->BattleShips->back()->UserId.value();
    }
    // The battles of a game that is started after some hours.
    std::vector<std::shared_ptr<Battle>> ComeBack(const std::string& device, double hours) {
        server.PassTime(hours * 3600);
        TestPlayer game(server, device);
        Look(game), Look(game);
        return game.Ask(QueryBattleHistoryRequest()).Battles;
    }
    // Where it ends when it is seen again.
    int EndOfReplay(const Battle& battle) {
        Wire wire(server.Port());
        bool isPacked;
        const std::string ships = BrotliHelper::DecompressToStringFromBase64String(
            wire.Http("GET", fmt::format("/Localhost/tblBattles/tblBattles-{}.json", battle.Id)), isPacked);
        const Core::RecordTimeScope time(battle.BattleDate);
        std::vector<std::shared_ptr<BattleShipDetail>> details;
        Core::ReadJson(ships, details);
        const auto replay = std::make_shared<Battle>(battle);
        replay->OutcomeType = OutcomeType::Playing;
        GameLogic logic(replay, details);
        logic.Run();
        return replay->FrameNumberBattleEnds;
    }

    TestServer server;
};

TEST_F(MatchmakingTest, NeighboursAttackOnceWhileACaptainIsAway) {
    const std::string device = "captain:" + Core::NewGuid();
    EXPECT_TRUE(ComeBack(device, 0).empty());
    EXPECT_TRUE(ComeBack(device, 7).empty()) << "hardly away";
    const DateTime left = TestPlayer(server, device).Login.ServerDateTime;
    const auto battles = ComeBack(device, 10);
    ASSERT_EQ(battles.size(), 1u);
    const Battle& battle = *battles.front();
    TestPlayer game(server, device);
    const std::shared_ptr<ORVUser> user = Look(game);
    EXPECT_EQ(battle.BattleShips->back()->UserId, user->Id);
    EXPECT_EQ(user->PVPDefenceWins + user->PVPDefenceLosses + user->PVPDefenceDraws, 1);
    EXPECT_GT(battle.BattleDate, left);
    EXPECT_LT(battle.BattleEndDate, game.Login.ServerDateTime);
    EXPECT_EQ(std::ranges::count(game.Ask(ListMailsRequest()).Messages, battle.BattleEndDate, &Message::MessageDate),
              1);
    EXPECT_EQ(EndOfReplay(battle), battle.BattleEndFrame);

    const DateTime immuneUntil = user->Ship->ImmunityDate;
    EXPECT_EQ(ComeBack(device, 9).size(), 1u) << "immune";
    EXPECT_EQ(ComeBack(device, 2).size(), 1u);
    const auto later = ComeBack(device, 8 * 24);  // whatever has become of the first attack
    ASSERT_EQ(later.size(), 2u);
    EXPECT_GE(later.front()->BattleDate, immuneUntil);

    const std::string newcomer = "newcomer:" + Core::NewGuid();
    ComeBack(newcomer, 0);
    EXPECT_TRUE(ComeBack(newcomer, 100).empty());
}

TEST(RaidsTest, NeighboursTakeNoMoreThanTheyLose) {
    TrialServer server(CONTENT_DIR);
    const auto comeBack = [&] {
        server.PassTime(20 * 3600);
        const auto game = server.SignIn("captain:raided");
        game->Ask(GetCompleteCurrentUserRequest());
        const ORVUser& user = game->Me().User();
        return user.PVPDefenceWins + user.PVPDefenceLosses + user.PVPDefenceDraws;
    };
    const auto setLast = [&](OutcomeType end) {
        server.Realm().Battles.All().rbegin()->second->Battle->OutcomeType = end;
    };
    comeBack();
    ASSERT_EQ(comeBack(), 1);
    setLast(OutcomeType::AttackerWon);
    EXPECT_EQ(comeBack(), 1) << "they have won";
    setLast(OutcomeType::DefenderWon);
    EXPECT_EQ(comeBack(), 2) << "they were beaten";
    setLast(OutcomeType::AttackerWon);
    EXPECT_EQ(comeBack(), 3) << "as often as not";
}

TEST_F(MatchmakingTest, ASearchShowsNobodyTwice) {
    for (const char* const account : {"newcomer:", "captain:"}) {
        TestPlayer player(server, account + Core::NewGuid());
        std::set<int> seen;
        const auto goOn = [&] {
            return player.Ask(OfflineMatchMakingRequest()).Battle->BattleShips->back()->UserId.value();
        };
        for (int i = 0; i < 30; ++i) EXPECT_TRUE(seen.insert(i % 2 ? Refuse(player) : goOn()).second) << account << i;
    }
}

TEST_F(MatchmakingTest, MoreThanAHandfulAreNearEnough) {
    TestPlayer player(server, "captain:" + Core::NewGuid());
    std::set<int> first;
    for (int i = 0; i < 30; ++i, server.PassTime(660)) first.insert(Refuse(player));
    EXPECT_GT(first.size(), 6u);
}

TEST_F(MatchmakingTest, OpponentsAreAsGoodAsOneHasProved) {
    TestPlayer player(server);
    std::set<OutcomeType> ends;
    std::vector<int> met;
    std::map<int, int> strengths;
    for (int battle = 0; battle < 12; ++battle) {
        server.PassTime(1800);
        const int proved = Look(player)->FairTrophy;
        const OfflineMatchMakingResponse found = player.Ask(OfflineMatchMakingRequest());
        AcceptBattleRequest accept;
        FinalizeBattleRequest finish;
        accept.BattleId = finish.BattleId = found.Battle->Id;
        EXPECT_TRUE(player.Ask(accept).IsSuccess());
        server.PassTime(200);
        const OutcomeType end = player.Ask(finish).OutcomeType;
        if (battle == 0) continue;  // against a pirate, which proves nothing
        met.push_back(found.BattleShipDetails.back()->Ship->Id);
        EXPECT_EQ(std::count(met.end() - std::min<std::ptrdiff_t>(std::ssize(met), 6), met.end(), met.back()), 1);
        const int theirs = found.BattleShipDetails.back()->User->Trophy;
        strengths.emplace(found.BattleShipDetails.back()->User->Id, theirs);
        EXPECT_NEAR(theirs, std::max(proved, 750), 200);
        if (end == OutcomeType::AttackerWon) EXPECT_GT(Look(player)->FairTrophy, theirs);
        else EXPECT_LT(Look(player)->FairTrophy, theirs);
        ends.insert(end);
    }
    EXPECT_GT(ends.size(), 1u) << "nobody wins or loses for ever";
    GetUserRequest look;
    for (const auto& [id, trophies] : strengths) {
        look.UserId = id;
        EXPECT_EQ(player.Ask(look).User->Trophy, trophies) << "neighbours do not wear out";
    }
}

TEST(LearningTest, EveryDefeatByAnEqualTeaches) {
    for (const int proved : {600, 1500, 4000}) {
        ORVUser captain, strongest;
        captain.FairTrophy = proved;
        strongest.FairTrophy = proved * 9 / 8;
        LearnFrom(captain, strongest, false);
        EXPECT_LT(captain.FairTrophy, proved);
    }
}

TEST(LearningTest, OtherPeopleAreMetWhenTheyHaveProvedToBeEqual) {
    TrialServer server(CONTENT_DIR);
    const auto game = server.SignIn("captain:one"), other = server.SignIn("captain:other");
    const int proved = game->Me().User().FairTrophy;
    const auto meetings = [&](int theirs) {
        other->Me().User().FairTrophy = theirs;
        int count = 0;
        for (int search = 0; search < 200; ++search) count += &FindEqual(game->Me()) == &other->Me();
        return count;
    };
    EXPECT_GT(meetings(proved), 0);
    EXPECT_EQ(meetings(2 * proved), 0) << "they have as many trophies, but are much stronger";
}

TEST_F(MatchmakingTest, OpponentsAreEqualHoweverManyFightAtOnce) {
    for (int i = 0; i < 20; ++i) {
        TestPlayer player(server);
        Refuse(player);  // a pirate, whom everybody meets
        const OfflineMatchMakingResponse found = player.Ask(OfflineMatchMakingRequest());
        AcceptBattleRequest accept;
        accept.BattleId = found.Battle->Id;
        EXPECT_TRUE(player.Ask(accept).IsSuccess());
        EXPECT_NEAR(found.BattleShipDetails.back()->User->Trophy, Look(player)->FairTrophy, 200) << i;
    }
}

struct RivalsTest : testing::Test {
    RivalsTest() { InstallDesigns<ShipDesign>("{}"); }
    static std::string NewFolder() {
        const std::string folder = testing::TempDir() + "rivals";
        std::filesystem::remove_all(folder);
        std::filesystem::create_directory(folder);
        return folder;
    }
    Player& AddCaptain(int trophies) {
        const auto user = std::make_shared<ORVUser>();
        user->Id = realm.NextId();
        user->Trophy = trophies;
        user->PVPAttackWins = 5;
        const auto ship = std::make_shared<Ship>();
        ship->Id = realm.NextId();
        return realm.AddPlayer(user, ship);
    }
    BattleBook& Meet(const Player& attacker, const Player& defender) {
        auto book = std::make_shared<BattleBook>();
        book->UserId = attacker.Id();
        book->Battle = std::make_shared<Battle>();
        book->Battle->BattleDate = clock.Now;
        book->Battle->BattleShips = MakeList<BattleShip>();
        for (const Player* side : {&attacker, &defender})
            book->Battle->BattleShips->emplace_back(std::make_shared<BattleShip>())->UserId = side->Id();
        return realm.Battles.Add(book);
    }

    Core::ManualClock clock{DateTime::Of(2026, 1, 10)};
    Realm realm{NewFolder()};
    Player &player = AddCaptain(1000), &equal = AddCaptain(1000), &other = AddCaptain(3000), &last = AddCaptain(9000);
};

TEST_F(RivalsTest, ASearchShowsWhomOneCanAttack) {
    const auto found = [&] { return FindEqual(player).User().Trophy; };
    EXPECT_EQ(found(), 1000);
    equal.User().PVPAttackWins = 4;
    EXPECT_EQ(found(), 3000) << "new to battles";
    equal.User().PVPAttackWins = 5;
    equal.Ship().ImmunityDate = clock.Now.AddHours(1);
    EXPECT_EQ(found(), 3000) << "attacked lately";
    player.Refused[other.Id()] = player.Refused[last.Id()] = clock.Now;
    EXPECT_EQ(found(), 3000) << "rather somebody who was refused";
    player.Refused.clear();
    clock.Now = clock.Now.AddHours(1);
    BattleBook& book = Meet(last, equal);
    EXPECT_EQ(found(), 3000) << "found by somebody else just now";
    book.UserMissionId = 1;
    EXPECT_EQ(found(), 1000) << "only their ship, in somebody's story";
    book.UserMissionId = 0;
    clock.Now = clock.Now.AddMinutes(3);
    EXPECT_EQ(found(), 1000) << "nobody has attacked them";
    book.IsAccepted = true;
    EXPECT_EQ(found(), 3000) << "in battle";
    book.Answer = "{}";
    book.Battle->BattleType = BattleType::PVP;
    book.Battle->OutcomeType = OutcomeType::DefenderWon;
    EXPECT_EQ(found(), 1000) << "they have won";
    book.Battle->OutcomeType = OutcomeType::AttackerWon;
    EXPECT_EQ(found(), 3000) << "they have lost enough this week";
    for (size_t fight = 0; fight < BattlesKept; ++fight) Meet(equal, last).Answer = "{}";
    const auto anybody = std::make_shared<BattleShipDetail>();
    anybody->BattleShip = std::make_shared<BattleShip>();
    OpenBattle(realm, std::make_shared<Battle>(), {anybody, anybody});
    clock.Now = clock.Now.AddMinutes(3);
    EXPECT_EQ(found(), 3000) << "however often they have fought since";
    clock.Now = clock.Now.AddDays(8);
    EXPECT_EQ(found(), 1000);
}

}  // namespace
}  // namespace LocalServer
