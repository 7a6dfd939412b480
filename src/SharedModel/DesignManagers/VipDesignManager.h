#pragma once
#include "Core/Enum.h"

namespace SharedModel {

struct VipDesign;

ENUM(VipBonusType, DrawCrewReductionPercentage = 0, ExtraStarbarPatrons = 1, ExtraVipStarLottoPoster = 2,
     ResourceConversionDiscountPercentage = 3, SpeedUpDiscountPercentage = 4, BonusKorrinPercentage = 5,
     DoveStoreDiscountPercentage = 6, ExtraConversionPercentage = 7, RushCostReductionPercentage = 8)

struct VipDesignManager {
    static int GetVipBonus(const VipDesign& vipDesign, VipBonusType bonusType);
    // Of the signed-in player; 0 without a VIP level.
    static int GetUserVipBonusPercentage(VipBonusType bonusType);
    // The player's bonus on an amount.
    static int GetUserVipBonus(int value, VipBonusType bonusType);
};

}  // namespace SharedModel
