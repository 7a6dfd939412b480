/*
 * Checks the summary of a player's purchases against the real design content: counts of paid packs
 * and of bonuses, the dearest pack and the total spent.
 */
#include "SharedModel/Helpers/UserPurchaseAnalysis.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/World.h"

namespace SharedModel {
namespace {

TEST(UserPurchaseAnalysisTest, CountsPacksAndBonusesApart) {
    LoadWorld(CONTENT_DIR "/designs");
    constexpr int cheap = 1, dear = 4, bonus = 21, gone = 999;
    const auto price = [](int pack) { return PromotionDesign::FindById(pack)->PriceInCent(); };
    // The prices come from content. Should they no longer differ this way, the test stops here, as
    // the check for the dearest pack would prove nothing.
    ASSERT_GT(price(dear), price(cheap));
    const UserPurchaseAnalysis analysis({{cheap, 3}, {dear, 1}, {bonus, 2}});
    EXPECT_EQ(analysis.UserIapCounts, (std::map<int, int>{{cheap, 3}, {dear, 1}}));
    EXPECT_EQ(analysis.UserBonusCounts, (std::map<int, int>{{bonus, 2}}));
    // Decided by price, not by count: the cheap pack was bought three times.
    EXPECT_EQ(analysis.HighestPricedIapId, dear);
    // The total is in cents, and bonuses add nothing to it.
    EXPECT_EQ(analysis.TotalSpent, static_cast<float>(3 * price(cheap) + price(dear)));
    EXPECT_THROW(UserPurchaseAnalysis({{cheap, 1}, {gone, 1}}), Core::FormatError);
    // A pack listed twice is rejected like an unknown one; its counts are not added up.
    EXPECT_THROW(UserPurchaseAnalysis({{cheap, 1}, {cheap, 1}}), Core::FormatError);
}

}  // namespace
}  // namespace SharedModel
