#include "SharedModel/Helpers/UserPurchaseAnalysis.h"

#include <set>

#include "SharedModel/Models/Designs/PromotionDesign.h"

namespace SharedModel {

UserPurchaseAnalysis::UserPurchaseAnalysis(const ParseEntities& activatedPromotions) {
    std::set<int> seen;
    for (const ParseEntity& entry : activatedPromotions) {
        const PromotionDesign* const design = PromotionDesign::FindById(entry.designId);
        if (!design || !seen.insert(design->Id).second)
            throw Core::FormatError("Promotion " + std::to_string(entry.designId) + " is not known, or twice there");
        if (design->PromotionType == PromotionType::PromotionBonus) UserBonusCounts[design->Id] = entry.count;
        if (design->PromotionType != PromotionType::Iap) continue;
        UserIapCounts[design->Id] = entry.count;
        TotalSpent += static_cast<float>(entry.count * design->PriceInCent());
        if (design->PriceInCent() <= HighestPrice) continue;
        HighestPrice = design->PriceInCent();
        HighestPricedIapId = design->Id;
    }
}

}  // namespace SharedModel
