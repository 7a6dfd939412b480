#include <gtest/gtest.h>

#include <algorithm>

#include "SharedModel/Apis/AllianceMessages.h"
#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Apis/ChatMessages.h"
#include "SharedModel/Apis/FriendMessages.h"
#include "SharedModel/Apis/LeaderboardMessages.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Apis/SessionMessages.h"
#include "SharedModel/Apis/ShopMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/GameLogic/GamePlayer.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Alliance.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Commerce.h"
#include "SharedModel/Models/Friend.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TestServer.h"

namespace LocalServer {
namespace {

using namespace SharedModel;

struct NeighbourLifeTest : testing::Test {
    // What neighbours do in this time is done once the game has given a sign of life and been answered. They are ready
    // when the server answers anything else.
    void Live(double seconds) {
        server.PassTime(seconds);
        EXPECT_TRUE(player.Ask(HeartbeatRequest()).IsSuccess());
        player.Ask(ListOwnedMarketSalesRequest());
    }
    std::shared_ptr<ORVSharedUser> Find(const char* name) {
        SearchUsersRequest search;
        search.SearchString = name;
        return player.Ask(search).Users.at(0);
    }
    int Count(ActivityType activity, const std::string& channel) {
        ListRecentMessagesRequest list;
        list.ChannelName = channel;
        const auto lines = player.Ask(list).Messages;
        return static_cast<int>(std::ranges::count_if(
            lines, [&](const auto& line) { return line->Message && line->Message->ActivityType == activity; }));
    }

    TestServer server;
    TestPlayer player{server, "admiral:neighbours"};
};

TEST_F(NeighbourLifeTest, NeighboursAnswerAndBefriendWhoeverAsks) {
    const auto nell = Find("Nell Driftwood");
    EXPECT_TRUE(nell->CharacterLookJson) << "a face";
    EXPECT_GT(nell->CaptainDesignId, 0);
    AddFriendRequest ask;
    ask.FriendUserId = nell->UserId;
    ASSERT_TRUE(player.Ask(ask).IsSuccess());
    SendPrivateChatRequest line;
    line.ToUserId = nell->UserId;
    line.Text = "Is the ferry still running?";
    ASSERT_TRUE(player.Ask(line).IsSuccess());
    for (int i = 0; i < 3; ++i) Live(30);

    ListFriendsRequest list;
    list.UserId = player.Ask(GetCompleteCurrentUserRequest()).User->Id;
    const auto friends = player.Ask(list).Friends;
    ASSERT_EQ(friends.size(), 1u);
    EXPECT_EQ(friends.front()->Friend->FriendType, FriendType::Friend);
    EXPECT_EQ(friends.front()->Friend->UnreadMessages, 1) << "one answer for one line";
}

TEST_F(NeighbourLifeTest, WhoWritesEveryDayIsAnsweredAnewForAWeek) {
    const int self = player.Ask(GetCompleteCurrentUserRequest()).User->Id;
    std::vector<int> friends;  // who all get a letter at once
    for (const char* const name : {"Nell Driftwood", "Ivo Lampwick", "Agnes Farlight", "Hugo Doorbell",
                                   "Lotte Raincoat", "Wanda Gale", "Petra Lantern", "Leif Copperpot"})
        friends.push_back(Find(name)->UserId);
    std::set<std::string> answers;
    for (int day = 0; day < 7; ++day) {
        for (const int neighbour : friends) {
            SendPrivateChatRequest letter;
            letter.ToUserId = neighbour;
            letter.Text = "How is the soup?";
            ASSERT_TRUE(player.Ask(letter).IsSuccess());
        }
        Live(86400);
        for (const int neighbour : friends) {
            ListRecentMessagesRequest list;
            const auto [first, second] = std::minmax(neighbour, self);
            list.ChannelName = "ORV2-Localhost-CHANNEL--PrivateChat-User:" + std::to_string(first) +
                               "-AndUser:" + std::to_string(second);
            const auto talk = player.Ask(list);
            ASSERT_FALSE(talk.Messages.empty()) << talk.ErrorMessage.Value();
            const auto line = talk.Messages.back();
            ASSERT_EQ(line->SharedUser->UserId, neighbour);
            EXPECT_TRUE(answers.insert(line->Text.Value()).second) << line->Text.Value();
        }
    }
}

TEST_F(NeighbourLifeTest, WhoComesBackFindsTheTalkOfTheLastDay) {
    ListRecentMessagesRequest list;
    list.ChannelName = "ORV2-Localhost-CHANNEL-PUBLIC";
    const auto told = player.Ask(list).Messages;
    ASSERT_GT(told.size(), 3u);
    server.Kill();
    server.PassTime(10 * 86400);
    server.Start();
    const auto now = TestPlayer(server, "admiral:neighbours").Ask(list).Messages;
    ASSERT_EQ(now.size(), 2 * told.size()) << "one day's talk, not ten";
    const auto span = now.back()->SendTime - now[told.size()]->SendTime;
    EXPECT_LT(span.TotalHours(), 24);
    EXPECT_NE(now.back()->Text, told.back()->Text);
}

TEST_F(NeighbourLifeTest, NeighboursBuyWhatIsWorthIt) {
    const std::shared_ptr<ORVUser> user = player.Ask(GetCompleteCurrentUserRequest()).User;
    constexpr int sack = 1504, usualPrice = 5;
    SellItemRequest sell;
    for (const std::shared_ptr<Item>& item : *user->Ship->Items)
        if (item->ItemDesignId == sack) sell.ItemId = item->Id;
    sell.Quantity = 1;
    for (const int price : {usualPrice, 2 * usualPrice}) {
        sell.PricePerItem = price;
        const auto offered = player.Ask(sell);
        ASSERT_TRUE(offered.IsSuccess()) << offered.ErrorMessage.Value();
    }
    Live(60);
    EXPECT_EQ(player.Ask(ListOwnedMarketSalesRequest()).ActiveSales.size(), 2u) << "nobody has seen them yet";
    Live(5 * 86400);  // longer than the offers stand
    const auto left = player.Ask(ListOwnedMarketSalesRequest()).ActiveSales;
    ASSERT_EQ(left.size(), 1u);
    EXPECT_EQ(left.front()->KorrinValue, 2 * usualPrice) << "too dear for anybody";
    const auto mails = player.Ask(ListMailsRequest()).Messages;
    EXPECT_EQ(std::ranges::count(mails, ActivityType::MarketSold, &Message::ActivityType), 1);
}

TEST_F(NeighbourLifeTest, NeighboursWelcomeLendAndApply) {
    // A fleet that asks for approval lets the player in after a while, and always has somebody to lend.
    SearchAlliancesRequest search;
    search.Name = "Bell and Buoy";
    search.Take = 1;
    JoinAllianceRequest join;
    join.AllianceId = player.Ask(search).Alliances.at(0)->Id;
    const auto applied = player.Ask(join);
    ASSERT_TRUE(applied.IsSuccess()) << applied.ErrorMessage.Value();
    Live(10);
    ListCharactersGivenInAllianceRequest list;
    list.Take = 10;
    EXPECT_FALSE(player.Ask(list).IsSuccess()) << "not a member yet";
    Live(60);
    Live(30);
    const auto lent = player.Ask(list);
    EXPECT_FALSE(lent.Characters.empty()) << lent.ErrorMessage.Value();
    ASSERT_TRUE(player.Ask(LeaveAllianceRequest()).IsSuccess());

    // Those without a fleet come to a new one, one after the other.
    PurchaseCatalogRequest korrin;
    for (korrin.Argument = 1; korrin.Argument < 10; ++korrin.Argument) player.Ask(korrin);
    CreateAllianceRequest found;
    found.AllianceName = "Kettle Guard";
    found.AllianceSpriteId = 1;
    found.RequiresApproval = true;
    const auto founded = player.Ask(found);
    ASSERT_TRUE(founded.IsSuccess()) << founded.ErrorMessage.Value();
    const std::string channel = ChannelNameHelper::AllianceChannelName(founded.Alliance->Id);
    Live(30);
    EXPECT_EQ(Count(ActivityType::Application, channel), 1);
    Live(30);
    EXPECT_EQ(Count(ActivityType::Application, channel), 1);
    Live(120);
    EXPECT_EQ(Count(ActivityType::Application, channel), 2);
    for (int i = 0; i < 10; ++i) Live(120);
    EXPECT_EQ(Count(ActivityType::Application, channel), 7) << "and leave room for others";
}

TEST_F(NeighbourLifeTest, TheyComeToTheLastFounderToo) {
    for (const char* const name : {"First", "Second", "Third"}) {
        TestPlayer founder(server, std::string("admiral:") + name);
        PurchaseCatalogRequest korrin;
        for (korrin.Argument = 1; korrin.Argument < 10; ++korrin.Argument) founder.Ask(korrin);
        CreateAllianceRequest found;
        found.AllianceName = name;
        found.AllianceSpriteId = 1;
        GetAllianceRequest look;
        look.AllianceId = founder.Ask(found).Alliance->Id;
        for (int i = 0; i < 10; ++i) {
            server.PassTime(130);
            founder.Ask(HeartbeatRequest());
        }
        EXPECT_GE(founder.Ask(look).Alliance->QualifyMemberCount, 4) << name;
    }
}

TEST_F(NeighbourLifeTest, TheirFleetsHaveWhomTheyWouldLetIn) {
    ListAlliancesByRankingRequest ranking;
    ranking.Take = 10;
    const auto fleets = player.Ask(ranking).Alliances;
    EXPECT_GT(fleets.size(), 1u);
    for (const auto& fleet : fleets) {
        ListAllianceUsersRequest list;
        list.AllianceId = fleet->Id;
        list.Take = 100;
        const auto members = player.Ask(list).Users;
        EXPECT_FALSE(members.empty());
        for (const auto& member : members) EXPECT_GE(member->Trophy, fleet->MinTrophyRequired);
    }

    // Nobody fights their own fleet, so there have to be equals outside.
    JoinAllianceRequest join;
    join.AllianceId = (*std::ranges::max_element(fleets, {}, &Alliance::MinTrophyRequired))->Id;
    const auto joined = player.Ask(join);
    EXPECT_TRUE(joined.IsSuccess()) << joined.ErrorMessage.Value();
    for (int i = 0; i < 2; ++i) {
        const OfflineMatchMakingResponse found = player.Ask(OfflineMatchMakingRequest());
        const int own = found.BattleShipDetails.front()->User->Trophy;
        EXPECT_NEAR(found.BattleShipDetails.back()->User->Trophy, own, own / 8);
        RejectBattleRequest refuse;
        refuse.BattleId = found.Battle->Id;
        EXPECT_TRUE(player.Ask(refuse).IsSuccess());
    }
}

TEST_F(NeighbourLifeTest, NeighboursFightInTheirLeagues) {
    const int season = player.Ask(GetCompleteCurrentUserRequest()).UserLeagues.at(0)->LeagueSeasonId;
    Live(86400);
    ListUsersByRankingRequest board;
    board.LeaderBoardType = LeaderBoardType::LeagueSeason;
    board.LeaderboardArgument = std::to_string(season);
    board.Start = 1;
    board.Count = 10;
    int battles = 0;
    for (const auto& row : player.Ask(board).Users) battles += row->Win.value_or(0) + row->Lose.value_or(0);
    EXPECT_GT(battles, 10);
}

}  // namespace
}  // namespace LocalServer
