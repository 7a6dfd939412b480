#pragma once

namespace SharedModel {

struct PromotionManager {
    // False once the signed-in player has activated the promotion.
    static bool CheckPromoIsValid(int promotionDesignId);
};

}  // namespace SharedModel
