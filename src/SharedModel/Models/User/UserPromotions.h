#pragma once
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

struct PromotionDesign;
struct VipDesign;

// Offers, purchases and VIP time.
struct UserPromotions {
    // The entries of ActivatedPromotions. What UnlockPromotionDesignId adds counts until the text changes.
    const ParseEntities& ActivatedPromotionData() const;
    void UnlockPromotionDesignId(int promotionDesignId);
    std::string ActivatedPromotionDataToCsv() const;
    std::vector<int> ActivativePromotions() const;
    int IapPurchaseCount() const;
    // In cents, over all packs bought.
    double AvgPromotionPackPrice() const;
    // What comes on top of a purchase: by a bonus promotion, else by the player's VIP tier.
    bool TryBonusIapReward(const PromotionDesign* bonusPromotionDesign, const ParseObject& originalReward,
                           ParseObject& additional) const;

    // By the server's clock.
    bool IsVip() const;
    const VipDesign* CurrentVipDesign() const;
    int GetKorrinNeededToSpeedUp(double timeNeededInSeconds) const;

    // Whole hours; far below 0 for a player who never bought anything.
    int CreateHours() const;
    int LastPurchaseHours() const;

    // ---- Named, but read by nobody ----
    // The signed-in player's, by the server's clock.
    static bool IsVIP();
    int ExtraCrewDraws() const;

private:
    mutable ParseEntities _activatedPromotions;
    mutable Text _activatedPromotionsText;  // that they were read from
    TOPIC_OF(ORVUser)
};

}  // namespace SharedModel
