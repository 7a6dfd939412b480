#pragma once
#include <array>
#include <set>

#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct Ship;

ENUM(PromotionType, None = 0, PromotionBonus = 1, Iap = 4, Subscription = 5)
// The bits of PromotionDesign::Flags.
ENUM(PromotionDesignFlag, None = 0, ShowSplash = 1, ShowBadge = 2, Stacks = 4)

// An offer of the shop: a pack sold through the store, a bonus on top of such a pack, or a subscription. Also the
// ladder of the packs' prices.
struct PromotionDesign : DesignBaseModel<PromotionDesign> {
    Text Name = "";
    SharedModel::PromotionType PromotionType = SharedModel::PromotionType::None;
    int PurchaseMask = 0;
    Text Title = "", Subtitle = "", Description = "";
    Text RewardString = "";
    int Flags = 0;
    int OrderIndex = 0;  // the lowest bonus wins
    Text RequirementString = "";
    std::optional<int> PercentageBonus;  // of the purchased reward, on top
    DateTime FromDate = Core::Clock::RecordTime();
    DateTime ToDate = Core::Clock::RecordTime();
    Text Metadata = "";
    Text PackId;  // the key of the price
    Text Tags;

    // In lower case.
    std::set<std::string> TagList() const;
    bool HasTag(std::string_view tag) const;
    int PriceInCent() const { return GetProductPriceInCent(PackId); }
    bool IsAvailable() const;

    // A bonus's requirement with the clauses about the purchased pack answered by this pack: "promotionpackid>=sale2"
    // becomes "1000>=500". Clauses about anything else stay.
    Text PrepareStringCheck(std::string_view requirementString) const;
    std::string ParseSingleClause(std::string_view singleClause) const;

    // The offers available now, in table order.
    static std::vector<const PromotionDesign*> BonusDesigns();
    static std::vector<const PromotionDesign*> IapDesigns();

    // The price ladder: a pack for each tier, the cheapest first.
    struct Price {
        int Cents;
        std::string_view PackId;
    };
    static constexpr std::array<Price, 6> LowerToHighPrice = {
        {{400, "sale1"}, {500, "sale2"}, {1000, "sale3"}, {2000, "sale4"}, {5000, "sale5"}, {10000, "sale6"}}};
    static constexpr int DefaultPriceInCent = 9999999;  // of packs that are not on it
    static int GetProductPriceInCent(std::string_view productId);
    // The highest tier priced below the average, and its price.
    static std::pair<int, int> GetAvgCostAndPackTier(double avgCost);
    static int GetPriceByTier(int tier);

    RECORD

    // ---- Named, but read by nobody ----
    const Text& LastPartOfProductId() const { return PackId; }
    static int MaxPrice();
    static int MedianPrice();
    static int GetSteamProductPrice(int itemId);
    static int GetCellingPriceInCent(double price);
    // The bonus, or null, that goes with each pack for the player of this ship.
    static OrderedMap<const PromotionDesign*, const PromotionDesign*> PromotionForShip(const Ship& ship);
};

}  // namespace SharedModel
