#include "Orvane2/Session/DataController.h"

#include <gmock/gmock.h>

#include "Orvane2/Api/ApiTest.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/LeagueDesign.h"
#include "SharedModel/Models/League.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "SharedModel/TestDesigns.h"

namespace Orvane2 {
namespace {

using namespace SharedModel;
using testing::ElementsAre, testing::SizeIs;

constexpr auto Refusal = R"({"ErrorCode":100,"ErrorMessage":"no"})";

struct CachedAnswersTest : ApiTest {
    // What a screen gets, as ids; -1 alone when it gets nothing.
    template <class T>
    std::vector<int> IdsOf(const DataController::Fetched<DataController::Records<T>>& fetched) {
        EXPECT_TRUE(client.World.StepUntil([&] { return fetched.IsComplete(); }));
        const auto records = fetched.await_resume();
        if (!records) return {-1};
        std::vector<int> ids;
        for (const auto& record : *records) ids.push_back(record->Id);
        return ids;
    }
    DataController& data = *client.Data;
};

TEST_F(CachedAnswersTest, OnlyWhatCameWholeIsKept) {
    server.Answer({Refusal, R"({"Battles":[{"Id":5}]})", Refusal, R"({"Battles":[{"Id":6}]})"});
    EXPECT_THAT(IdsOf(data.QueryBattleHistory()), ElementsAre(-1));
    EXPECT_THAT(IdsOf(data.QueryBattleHistory()), ElementsAre(5));
    EXPECT_THAT(IdsOf(data.QueryBattleHistory()), ElementsAre(5));
    EXPECT_THAT(server.Asked(), SizeIs(2));
    EXPECT_THAT(IdsOf(data.QueryBattleHistory(true)), ElementsAre(-1));
    EXPECT_THAT(IdsOf(data.QueryBattleHistory()), ElementsAre(6));
    EXPECT_THAT(alerts, SizeIs(2));
}

TEST_F(CachedAnswersTest, AnotherPlayerSeesNothingOfTheFirst) {
    const auto user = data.User();
    server.Answer(
        {R"({"Messages":[{"Id":1}]})", R"({"Battles":[{"Id":5}]})", R"({"Messages":[]})", R"({"Battles":[]})"});
    EXPECT_THAT(IdsOf(data.QueryAllMails()), ElementsAre(1));
    EXPECT_THAT(IdsOf(data.QueryBattleHistory()), ElementsAre(5));
    data.ClearUserData();
    data.PopulateUser(user);
    EXPECT_THAT(IdsOf(data.QueryAllMails()), ElementsAre());
    EXPECT_THAT(IdsOf(data.QueryBattleHistory()), ElementsAre());
}

TEST_F(CachedAnswersTest, MailsThatCameSinceAreInTheList) {
    client.Merge(R"({"ImpactedUserData":{"UpdatedMessages":{"1":{"Id":1}}}})");
    server.Answer({R"({"Messages":[{"Id":1},{"Id":2}]})"});
    EXPECT_THAT(IdsOf(data.QueryAllMails()), ElementsAre(1, 2));
    client.Merge(R"({"ImpactedUserData":{"UpdatedMessages":{"3":{"Id":3}}}})");
    EXPECT_THAT(IdsOf(data.QueryAllMails()), ElementsAre(1, 2, 3));
    EXPECT_THAT(server.Asked(), SizeIs(1));
}

TEST_F(CachedAnswersTest, AFriendWhoCameEarlyIsNotTheOnlyOne) {
    client.Merge(R"({"ImpactedUserData":{"UpdatedFriends":{"1":{"Id":1,"Friend":{"Id":1}}}}})");
    const std::string both = R"({"Friends":[{"Id":1,"Friend":{"Id":1}},{"Id":2,"Friend":{"Id":2}}]})";
    server.Answer({both, Refusal, both});
    EXPECT_THAT(IdsOf(data.FetchUserFriendData()), ElementsAre(1, 2));
    EXPECT_THAT(IdsOf(data.FetchUserFriendData()), ElementsAre(1, 2));
    EXPECT_THAT(server.Asked(), SizeIs(1));
    EXPECT_THAT(IdsOf(data.FetchUserFriendData(true)), ElementsAre(-1));
    EXPECT_THAT(IdsOf(data.FetchUserFriendData()), ElementsAre(1, 2));
    EXPECT_THAT(server.Asked(), SizeIs(3)) << "the old list stood for the new one";
}

TEST_F(CachedAnswersTest, TheShopShowsTheRarestFirst) {
    server.Answer({R"({"ItemDesigns":[{"Id":1,"OurPrice":5,"MarketPrice":9},{"Id":2,"OurPrice":0},
        {"Id":3,"OurPrice":5,"MarketPrice":4},{"Id":4,"OurPrice":5,"MarketPrice":9,"Rarity":3}]})"});
    EXPECT_THAT(IdsOf(data.FetchShopItems(ItemCategoryDesignType::Weapon)), ElementsAre(4, 3, 1));
    data.ClearUserData();
    EXPECT_THAT(IdsOf(data.FetchShopItems(ItemCategoryDesignType::Weapon)), ElementsAre(4, 3, 1));
    EXPECT_THAT(server.Asked(), SizeIs(1));
}

TEST_F(CachedAnswersTest, TheDailySaleLeavesOutWhatHasNoPrice) {
    InstallDesigns<ItemDesign>(R"({"3":{"Id":3,"OurPrice":20},"4":{"Id":4,"OurPrice":0}})");
    const auto offers = [&] {
        const auto fetched = data.FetchDailySaleItems(true);
        client.World.StepUntil([&] { return fetched.IsComplete(); });
        return fetched.await_resume();
    };
    server.Answer({R"({"DailySaleItems":"item:3x1|item:4x1|gas:0","DailySalePrices":"korrin:15|korrin:1|korrin:1"})",
                   R"({"DailySaleItems":"item:3x1","DailySalePrices":""})", Refusal});
    const auto some = offers();
    ASSERT_THAT(some, testing::Optional(SizeIs(1)));
    EXPECT_EQ((*some)[0].SaleItemDesign->Id, 3);
    EXPECT_EQ((*some)[0].SalePercentage, 0.25);
    EXPECT_THAT(offers(), testing::Optional(SizeIs(0)));
    EXPECT_FALSE(offers());
}

TEST_F(CachedAnswersTest, APageOfABoardIsAskedForWhenOneOfItsEndsIsMissing) {
    const auto ranks = [&](int from, int to) {
        const auto fetched = data.GetOtherUserRanks(LeaderBoardType::GlobalMonthly, from, to, 0);
        client.World.StepUntil([&] { return fetched.IsComplete(); });
        const auto users = fetched.await_resume();
        std::vector<int64_t> found;
        for (const auto& user : *users) found.push_back(user->Rank);
        return found;
    };
    server.Answer({R"({"Users":[{"r":1},{"r":2},{"r":3}]})", R"({"Users":[{"r":3},{"r":4}]})"});
    EXPECT_THAT(ranks(1, 3), ElementsAre(1, 2, 3));
    EXPECT_THAT(ranks(1, 2), ElementsAre(1, 2, 3));
    EXPECT_THAT(ranks(3, 4), ElementsAre(3, 4));
    EXPECT_THAT(server.Asked(), SizeIs(2));
}

TEST_F(CachedAnswersTest, OnlySeasonsThatPlayersJoinByPlayingAreListed) {
    InstallDesigns<LeagueDesign>(R"({"1":{"LeagueDesignId":1},"2":{"LeagueDesignId":2,"JoinType":1}})");
    server.Answer({R"({"LeagueSeasons":[{"Id":10,"LeagueDesignId":1,"EndDate":"2999-01-01T00:00:00"},
                                          {"Id":11,"LeagueDesignId":2,"EndDate":"2999-01-01T00:00:00"}]})"});
    const auto season = [&](int id) {
        const auto fetched = data.GetLeagueSeasonAsync(id);
        client.World.StepUntil([&] { return fetched.IsComplete(); });
        return *fetched.await_resume();
    };
    EXPECT_EQ(season(10)->Id, 10);
    EXPECT_FALSE(season(11));
    EXPECT_THAT(server.Asked(), SizeIs(1));
}

}  // namespace
}  // namespace Orvane2
