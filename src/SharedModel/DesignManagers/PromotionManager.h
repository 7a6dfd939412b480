#pragma once

namespace SharedModel {

struct PromotionManager {
    // ---- Named, but read by nobody ----
    // False once the signed-in player has activated the promotion.
    static bool CheckPromoIsValid(int promotionDesignId);
};

}  // namespace SharedModel
