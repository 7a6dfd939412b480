/*
 * Pairs packs on sale with the bonus to show beside them. RecommendBonuses orders the packs and
 * asks RecommendBonus for each one, which tests the bonuses against the ship through IsMet.
 */
#include "SharedModel/Helpers/IapRecommendationSystem.h"

#include <algorithm>

#include "Core/Log.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

OrderedMap<const PromotionDesign*, const PromotionDesign*> IapRecommendationSystem::RecommendBonuses(
    Designs packs, const Designs& bonuses, const Ship& ship) {
    // The list is taken by value, so the caller's order stays as it was. Packs of equal price keep
    // their relative order.
    std::ranges::stable_sort(packs, std::greater(), &PromotionDesign::PriceInCent);
    OrderedMap<const PromotionDesign*, const PromotionDesign*> recommended;
    for (const PromotionDesign* pack : packs) recommended.Set(pack, RecommendBonus(*pack, bonuses, ship));
    return recommended;
}

static bool IsMet(const PromotionDesign& pack, const PromotionDesign& bonus, const Ship& ship) {
    try {
        return ship.IsMeetRequirement(pack.PrepareStringCheck(bonus.RequirementString));
    } catch (const std::exception& error) {  // one bad offer must not close the shop
        Core::LogWarning("Promotion " + bonus.ModelId() + " is left out: " + error.what());
        return false;
    }
}

const PromotionDesign* IapRecommendationSystem::RecommendBonus(const PromotionDesign& pack, const Designs& bonuses,
                                                               const Ship& ship) {
    const PromotionDesign* best = nullptr;
    // The index is compared first, so requirements are checked only for a bonus that could win. On
    // equal indexes the earlier one stays: with 5, 3, 3 all met, the second is returned.
    for (const PromotionDesign* bonus : bonuses)
        if ((!best || bonus->OrderIndex < best->OrderIndex) && IsMet(pack, *bonus, ship)) best = bonus;
    return best;
}

}  // namespace SharedModel
