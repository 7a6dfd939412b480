/*
 * Checks what resources and waiting time cost in korrin, and how a VIP level changes prices and
 * rewards. The level is picked by purchase points from the installed table, and its percentages
 * are then applied with rounding, a lowest price and a cap at the largest int.
 */
#include "SharedModel/Helpers/KorrinHelper.h"

#include <gtest/gtest.h>

#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/TestDesigns.h"

namespace SharedModel {

TEST(KorrinHelper, PricesResourcesAndTime) {
    VipDesign vip;
    vip.ResourceConversionDiscountPercentage = 50;
    vip.RushCostReductionPercentage = 42;
    const std::pair<int, int> gas[] = {{0, 1}, {99, 1}, {100, 2}, {250, 2}, {299, 3}, {100'000, 155}};
    for (const auto& [quantity, price] : gas) EXPECT_EQ(KorrinHelper::NeedKorrinForGas(quantity, nullptr), price);
    // Half of 155 is 77.5, which becomes 78. A discount never brings the price of a purchase below
    // 1, as the next line shows.
    EXPECT_EQ(KorrinHelper::NeedKorrinForGas(100'000, &vip), 78);
    EXPECT_EQ(KorrinHelper::NeedKorrinForGas(0, &vip), 1);
    EXPECT_THROW(KorrinHelper::NeedKorrinForGas(-1, nullptr), Core::ArgumentError);
    // Each resource is priced by itself, 2 for the gas and 3 for the mineral; the item adds
    // nothing.
    EXPECT_EQ(KorrinHelper::NeedKorrinFor(ParseObject::Parse("gas:100|mineral:299|item:7x100"), nullptr), 5);

    EXPECT_EQ(KorrinHelper::GetKorrinNeededForTime(60, nullptr), 2);
    EXPECT_EQ(KorrinHelper::GetKorrinNeededForTime(300, nullptr, 300), 0);
    // The free time is a threshold and is not subtracted: one second beyond it costs 4, more than
    // a full minute does.
    EXPECT_EQ(KorrinHelper::GetKorrinNeededForTime(301, nullptr, 300), 4);
    EXPECT_EQ(KorrinHelper::GetKorrinNeededForTime(60, &vip), 1);
    EXPECT_EQ(KorrinHelper::GetKorrinNeededForTime(-5, nullptr), 1);
}

TEST(VipDesign, AppliesTheLevelThatThePointsReach) {
    // The rows are out of order on purpose: levels are ranked by points, not by id or position. Id
    // 1 has no minimum and so starts at 0, which leaves -1 points without a level.
    InstallDesigns<VipDesign>(R"({"1":{"Id":1},"3":{"Id":3,"MinPurchasePoints":500},)"
                              R"("2":{"Id":2,"MinPurchasePoints":100,"BonusKorrinPercentage":10,)"
                              R"("DrawCrewReductionPercentage":10,"DoveStoreDiscountPercentage":100}})");
    EXPECT_EQ(VipDesign::UserVipDesign(99)->Id, 1);
    EXPECT_EQ(VipDesign::UserVipDesign(100)->Id, 2);
    EXPECT_EQ(VipDesign::UserVipDesign(10'000)->Id, 3);
    EXPECT_EQ(VipDesign::UserVipDesign(-1), nullptr);

    const VipDesign& vip = *VipDesign::UserVipDesign(100);
    // 16.5 goes up to 17, so halves are not rounded to even here.
    EXPECT_EQ(vip.ApplyToKorrinReceived(15), 17);
    EXPECT_EQ(vip.ApplyToKorrinReceived(5), 6);
    // The bonus would give 2.2 billion, more than an int holds.
    EXPECT_EQ(vip.ApplyToKorrinReceived(2'000'000'000), 2'147'483'647);
    EXPECT_EQ(vip.ApplyToXpReceived(15), 15);
    EXPECT_EQ(vip.ApplyToDrawCrewCost(15), 14);
    EXPECT_EQ(vip.ApplyToDoveCost(80), 1);

    InstallDesigns<VipDesign>(R"({"9":{"Id":9}})");
    // Installing another table must also replace whatever order of levels was built from the old
    // one.
    EXPECT_EQ(VipDesign::UserVipDesign(100)->Id, 9) << "the ladder outlived its table";
}

}  // namespace SharedModel
