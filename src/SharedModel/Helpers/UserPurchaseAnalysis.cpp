#include "SharedModel/Helpers/UserPurchaseAnalysis.h"

#include "SharedModel/Models/Designs/PromotionDesign.h"

namespace SharedModel {

UserPurchaseAnalysis::UserPurchaseAnalysis(const ParseEntities& activatedPromotions) {
    for (const ParseEntity& entry : activatedPromotions) {
        const PromotionDesign* const design = PromotionDesign::FindById(entry.designId);
        if (!design) continue;  // a pack that is no longer sold
        if (design->PromotionType == PromotionType::PromotionBonus) UserBonusCounts[design->Id] += entry.count;
        if (design->PromotionType != PromotionType::Iap) continue;
        UserIapCounts[design->Id] += entry.count;
        TotalSpent += static_cast<float>(entry.count * design->PriceInCent());
        if (design->PriceInCent() <= HighestPrice) continue;
        HighestPrice = design->PriceInCent();
        HighestPricedIapId = design->Id;
    }
}

}  // namespace SharedModel
