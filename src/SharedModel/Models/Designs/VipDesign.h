#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// A level of the VIP ladder: what a player gets more and pays less. Percentages are whole percent.
struct VipDesign : DesignBaseModel<VipDesign> {
    Text VipName = "";
    Text VipDescription = "";
    int MinPurchasePoints = 0;
    int MaxPurchasePoints = 0;  // only shown
    int BonusXpPercentage = 0;
    int BonusKorrinPercentage = 0;
    int DoveStoreDiscountPercentage = 0;
    int VipLevel = 0;
    int RushCostReductionPercentage = 0;
    int DrawCrewReductionPercentage = 0;
    int ExtraStarbarPatrons = 0;  // extra character draws
    int ExtraVipStarLottoPoster = 0;
    Text UnlockNameColors;
    int ResourceConversionDiscountPercentage = 0;
    int SpeedUpDiscountPercentage = 0;

    // All levels, the highest threshold first.
    static const std::vector<const VipDesign*>& OrderedList();
    // The highest level whose threshold the points reach; null below all of them.
    static const VipDesign* UserVipDesign(int purchasedPoints);

    int ApplyToKorrinReceived(int korrin) const;
    int ApplyToXpReceived(int xp) const;
    // A discounted cost is at least 1.
    int ApplyToResourceConvertCost(int korrin) const;
    RECORD

    // ---- Named, but read by nobody ----
    // A discounted cost is at least 1.
    int ApplyToDrawCrewCost(int originalCost) const;
    int ApplyToDoveCost(int dove) const;
    int ApplyToRushCost(int cost) const;
};

}  // namespace SharedModel
