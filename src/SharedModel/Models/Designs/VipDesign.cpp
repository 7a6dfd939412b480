#include "SharedModel/Models/Designs/VipDesign.h"

#include <algorithm>
#include <climits>

#include "SharedModel/Helpers/RoundingHelper.h"

namespace SharedModel {

DESCRIBE(VipDesign, DesignRecord)
    MEMBERS(VipName, VipDescription, MinPurchasePoints, MaxPurchasePoints, BonusXpPercentage, BonusKorrinPercentage,
            DoveStoreDiscountPercentage, VipLevel, RushCostReductionPercentage, DrawCrewReductionPercentage,
            ExtraStarbarPatrons, ExtraVipStarLottoPoster, UnlockNameColors, ResourceConversionDiscountPercentage,
            SpeedUpDiscountPercentage)
END

const std::vector<const VipDesign*>& VipDesign::OrderedList() {
    static FromDesigns<std::vector<const VipDesign*>> ordered;
    return ordered.Get([] {
        std::vector<const VipDesign*> levels = AllDesignsList();
        std::ranges::stable_sort(levels, std::greater(), &VipDesign::MinPurchasePoints);
        return levels;
    });
}

const VipDesign* VipDesign::UserVipDesign(int purchasedPoints) {
    for (const VipDesign* level : OrderedList())
        if (level->MinPurchasePoints <= purchasedPoints) return level;
    return nullptr;
}

static int Raised(int amount, int percentage) {
    if (percentage < 1) return amount;
    return RoundingHelper::ConvertDoubleToInt(std::min((percentage + 100.0) * amount / 100.0, double{INT_MAX}));
}

static int Lowered(int cost, int percentage) {
    if (percentage < 1) return cost;
    return RoundingHelper::ConvertDoubleToIntNoLessThanX((100.0 - percentage) * cost / 100.0, 1);
}

int VipDesign::ApplyToKorrinReceived(int korrin) const { return Raised(korrin, BonusKorrinPercentage); }
int VipDesign::ApplyToXpReceived(int xp) const { return Raised(xp, BonusXpPercentage); }
int VipDesign::ApplyToResourceConvertCost(int korrin) const {
    return Lowered(korrin, ResourceConversionDiscountPercentage);
}

// ---- Named, but read by nobody ----

int VipDesign::ApplyToDrawCrewCost(int originalCost) const {
    return Lowered(originalCost, DrawCrewReductionPercentage);
}

int VipDesign::ApplyToDoveCost(int dove) const { return Lowered(dove, DoveStoreDiscountPercentage); }

int VipDesign::ApplyToRushCost(int cost) const { return Lowered(cost, RushCostReductionPercentage); }

}  // namespace SharedModel
