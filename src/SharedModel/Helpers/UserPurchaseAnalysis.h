#pragma once
#include <map>
#include <optional>

#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

// Which packs and bonuses of the store a player holds, and what they have cost. Fails where one is not known, or stands
// there twice.
struct UserPurchaseAnalysis {
    explicit UserPurchaseAnalysis(const ParseEntities& activatedPromotions);

    std::map<int, int> UserIapCounts, UserBonusCounts;  // by the id of the promotion
    std::optional<int> HighestPricedIapId;
    int HighestPrice = 0;  // in cents, as all that follows
    float TotalSpent = 0;
    float AveragePurchaseValue = 0, PurchaseFrequency = 0;  // nobody counts these yet
    int TotalPurchases = 0;
};

}  // namespace SharedModel
