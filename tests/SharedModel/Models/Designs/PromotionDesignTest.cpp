#include "SharedModel/Models/Designs/PromotionDesign.h"

#include <gtest/gtest.h>

#include "SharedModel/TestDesigns.h"
#include "SharedModel/TestPlayer.h"

namespace SharedModel {

static PromotionDesign Pack(int id, const char* packId) {
    PromotionDesign pack;
    pack.Id = id;
    pack.PackId = packId;
    pack.PromotionType = PromotionType::Iap;
    pack.Tags = "Weekend,VIP, b";
    return pack;
}

TEST(PromotionDesign, AnswersClausesAboutThePack) {
    const PromotionDesign pack = Pack(55, "sale3");
    const struct {
        const char *Requirement, *Prepared;
    } cases[] = {
        {"promotionpackid >= sale2", "1000>=500"},
        {"promotionpackid<=700", "1000<=700"},
        {"promotiontype==iap && hastag == vip", "4==4&&1 == 1"},
        {"hastag==b", "1 > 2"},
        {"promotionid==5 || promotionid==55", "55==5||55==55"},
        {"(shiplevel>=3 and isvip) or promotionid != 5", "(shiplevel>=3&&isvip)||promotionid!=5"},
        {"", ""},
    };
    for (const auto& [requirement, prepared] : cases)
        EXPECT_EQ(std::string_view(pack.PrepareStringCheck(requirement)), prepared) << requirement;

    const std::pair<const char*, const char*> unreadable[] = {
        {"isvip", "invalid requirement string  in substring  'isvip'"},
        {"a==b==c", "invalid requirement string  in substring  'a==b==c'"},
        {"promotionid==x", "invalid requirement string  in substring  'promotionid==x'"},
        {"promotiontype==x", "invalid requirement string  in substring 'promotiontype==x'"},
    };
    for (const auto& [clause, message] : unreadable) {
        try {
            pack.ParseSingleClause(clause);
            ADD_FAILURE() << clause << " was read";
        } catch (const Core::FormatError& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

TEST(PromotionDesign, IsSoldByTheServersClock) {
    const Core::ManualClock clock(DateTime::Of(2000, 1, 1));  // of a device that has lost the date
    TestPlayer player;
    player.TimeDifference = 86400 * 366;
    PromotionDesign pack = Pack(1, "sale1");
    pack.FromDate = DateTime::Of(2001, 1, 1), pack.ToDate = DateTime::Of(2001, 1, 2);
    EXPECT_TRUE(pack.IsAvailable());
}

TEST(PromotionDesign, FindsPricesAndTiers) {
    const std::tuple<double, int, int> averages[] = {{0, 400, 0},   {400, 400, 0},     {500, 400, 0},
                                                     {501, 500, 1}, {10'000, 5000, 4}, {10'001, 10'000, 5}};
    for (const auto& [average, price, tier] : averages)
        EXPECT_EQ(PromotionDesign::GetAvgCostAndPackTier(average), std::pair(price, tier)) << average;
    EXPECT_EQ(PromotionDesign::GetPriceByTier(-1), 400);
    EXPECT_EQ(PromotionDesign::GetPriceByTier(9), 10'000);
    EXPECT_EQ(PromotionDesign::GetCellingPriceInCent(400), 9'999'999);
    EXPECT_EQ(PromotionDesign::GetCellingPriceInCent(401), 400);
    EXPECT_EQ(PromotionDesign().PriceInCent(), 9'999'999);
}

TEST(PromotionDesign, ListsWhatIsOnOfferNow) {
    const Core::ManualClock clock(DateTime::Of(2026, 1, 10));
    InstallDesigns<PromotionDesign>(R"({
        "1":{"Id":1,"PromotionType":4,"PackId":"sale1","FromDate":"2026-01-10T00:00:00Z","ToDate":"2026-02-01T00:00:00Z"},
        "2":{"Id":2,"PromotionType":4,"PackId":"sale4","FromDate":"2026-01-01T00:00:00Z","ToDate":"2026-02-01T00:00:00Z"},
        "3":{"Id":3,"PromotionType":4,"PackId":"sale6","FromDate":"2026-01-01T00:00:00Z","ToDate":"2026-01-10T00:00:00Z"},
        "4":{"Id":4,"PromotionType":1,"OrderIndex":1,"RequirementString":"promotionpackid > sale2",
             "FromDate":"2026-01-01T00:00:00Z","ToDate":"2026-02-01T00:00:00Z"},
        "5":{"Id":5,"PromotionType":1,"OrderIndex":2,"FromDate":"2026-01-01T00:00:00Z","ToDate":"2026-02-01T00:00:00Z"},
        "6":{"Id":6,"PromotionType":1,"OrderIndex":0,"RequirementString":"promotionid == x",
             "FromDate":"2026-01-01T00:00:00Z","ToDate":"2026-02-01T00:00:00Z"}})");
    EXPECT_EQ(PromotionDesign::BonusDesigns().size(), 3u);
    EXPECT_EQ(PromotionDesign::MaxPrice(), 2000);
    EXPECT_EQ(PromotionDesign::MedianPrice(), 1200);

    const TestPlayer player;
    std::vector<std::pair<int, int>> bonuses;
    for (const auto& [pack, bonus] : PromotionDesign::PromotionForShip(*player.PlayerShip))
        bonuses.emplace_back(pack->Id, bonus ? bonus->Id : 0);
    EXPECT_EQ(bonuses, (std::vector<std::pair<int, int>>{{2, 4}, {1, 5}})) << "the dearest pack comes first";
}

}  // namespace SharedModel
