#pragma once
#include "SharedModel/BaseModel.h"

namespace SharedModel {

struct PromotionDesign;
struct Ship;

// Finds the bonus that the shop shows next to a pack.
struct IapRecommendationSystem {
    using Designs = std::vector<const PromotionDesign*>;
    // The packs from the dearest down, each with its bonus or null.
    static OrderedMap<const PromotionDesign*, const PromotionDesign*> RecommendBonuses(Designs packs,
                                                                                       const Designs& bonuses,
                                                                                       const Ship& ship);
    // Of the bonuses that the ship meets the one with the lowest order index.
    static const PromotionDesign* RecommendBonus(const PromotionDesign& pack, const Designs& bonuses, const Ship& ship);
};

}  // namespace SharedModel
