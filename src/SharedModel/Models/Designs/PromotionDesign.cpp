#include "SharedModel/Models/Designs/PromotionDesign.h"

#include <algorithm>

#include "Core/Bits.h"
#include "Core/Numbers.h"
#include "Core/Strings.h"
#include "SharedModel/Helpers/CostRewardRequirementMethodHelper.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/IapRecommendationSystem.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Tags.h"

namespace SharedModel {

DESCRIBE(PromotionDesign, DesignRecord)
    MEMBERS(Name, PromotionType, PurchaseMask, Title, Subtitle, Description, RewardString)
    BITS(Flags, PromotionDesignFlag)
    MEMBERS(OrderIndex, RequirementString, PercentageBonus, FromDate, ToDate, Metadata, PackId, Tags)
END

std::set<std::string> PromotionDesign::TagList() const { return Tags::InLowerCase(Tags); }

bool PromotionDesign::HasTag(std::string_view tag) const {
    return !Tags.IsNullOrEmpty() && Tags::ContainsIgnoreCase(Tags, tag);
}

bool PromotionDesign::IsAvailable() const {
    const DateTime now = DateTimeHelper::UtcNow();
    return FromDate <= now && now < ToDate;
}

// The comparison of a clause, or "" where it has none that this pack could answer.
static std::string_view ComparisonOf(std::string_view clause) {
    if (Core::Contains(clause, "!=")) return "";
    for (std::string_view comparison : {">=", "<=", "==", ">", "<"})
        if (Core::Contains(clause, comparison)) return comparison;
    return "";
}

Text PromotionDesign::PrepareStringCheck(std::string_view requirementString) const {
    if (requirementString.empty()) return {};
    const std::string text = CostRewardRequirementMethodHelper::StandarlizeRequirementString(requirementString);
    const auto [clauses, connectors] = CostRewardRequirementMethodHelper::ParseLogicalExpression(text);
    std::string prepared;
    for (size_t i = 0; i < std::max(clauses.size(), connectors.size()); ++i) {
        if (i < clauses.size() && clauses[i] != " ")
            prepared += ComparisonOf(clauses[i]).empty() ? clauses[i] : ParseSingleClause(clauses[i]);
        if (i < connectors.size()) prepared += connectors[i];
    }
    return prepared;
}

std::string PromotionDesign::ParseSingleClause(std::string_view singleClause) const {
    if (singleClause.empty()) return "";
    const std::string clause(singleClause);
    const std::string_view comparison = ComparisonOf(clause);
    const auto parts = comparison.empty() ? std::vector<std::string_view>() : Core::SplitKeepEmpty(clause, comparison);
    const Core::FormatError unreadable("invalid requirement string  in substring  '" + clause + "'");
    if (parts.size() != 2) throw unreadable;

    const std::string_view key = Core::Trim(parts[0]), value = Core::Trim(parts[1]);
    const auto answer = [&](int own, const std::string& asked) {
        return std::to_string(own) + std::string(comparison) + asked;
    };
    if (key == CostRewardKeywords::PromotionPackId) {
        const int price = GetProductPriceInCent(value);
        // What names no pack is a number of cents.
        return answer(PriceInCent(), price == DefaultPriceInCent ? std::string(value) : std::to_string(price));
    }
    if (key == CostRewardKeywords::PromotionId) {
        const std::optional<int> id = Core::TryParseInt(value);
        if (!id) throw unreadable;
        return answer(Id, std::to_string(*id));
    }
    if (key == CostRewardKeywords::PromotionType) {
        std::optional<int> type = Core::TryParseInt(value);
        if (!type) type = TypeOf(PromotionType).Parse(value);
        if (!type) throw Core::FormatError("invalid requirement string  in substring '" + clause + "'");
        return answer(static_cast<int>(PromotionType), std::to_string(*type));
    }
    if (key == CostRewardKeywords::HasTag) return HasTag(value) ? "1 == 1" : "1 > 2";
    return clause;
}

static std::vector<const PromotionDesign*> AvailableOf(PromotionType type) {
    std::vector<const PromotionDesign*> offers;
    for (const PromotionDesign* offer : PromotionDesign::AllDesignsList())
        if (offer->PromotionType == type && offer->IsAvailable()) offers.push_back(offer);
    return offers;
}

std::vector<const PromotionDesign*> PromotionDesign::BonusDesigns() {
    return AvailableOf(SharedModel::PromotionType::PromotionBonus);
}
std::vector<const PromotionDesign*> PromotionDesign::IapDesigns() {
    return AvailableOf(SharedModel::PromotionType::Iap);
}

static std::vector<int> PackPrices() {
    std::vector<int> prices;
    for (const PromotionDesign* pack : PromotionDesign::IapDesigns()) prices.push_back(pack->PriceInCent());
    std::ranges::sort(prices);
    return prices;
}

int PromotionDesign::GetProductPriceInCent(std::string_view productId) {
    const auto price = std::ranges::find(LowerToHighPrice, productId, &Price::PackId);
    return price == LowerToHighPrice.end() ? DefaultPriceInCent : price->Cents;
}

std::pair<int, int> PromotionDesign::GetAvgCostAndPackTier(double avgCost) {
    int tier = static_cast<int>(LowerToHighPrice.size()) - 1;
    while (tier > 0 && LowerToHighPrice[tier].Cents >= avgCost) --tier;
    return {LowerToHighPrice[tier].Cents, tier};
}

int PromotionDesign::GetPriceByTier(int tier) {
    return LowerToHighPrice[std::clamp(tier, 0, static_cast<int>(LowerToHighPrice.size()) - 1)].Cents;
}

// ---- Named, but read by nobody ----

int PromotionDesign::MaxPrice() {
    const std::vector<int> prices = PackPrices();
    return prices.empty() ? 0 : prices.back();
}

int PromotionDesign::MedianPrice() {
    const std::vector<int> prices = PackPrices();
    const size_t middle = prices.size() / 2;
    if (prices.empty()) return 0;
    return prices.size() % 2 ? prices[middle] : (prices[middle - 1] + prices[middle]) / 2;
}

int PromotionDesign::GetSteamProductPrice(int itemId) {
    const PromotionDesign* const pack = FindById(itemId);
    return pack ? pack->PriceInCent() : DefaultPriceInCent;
}

int PromotionDesign::GetCellingPriceInCent(double price) {
    const auto [cents, tier] = GetAvgCostAndPackTier(price);
    return cents < price ? cents : DefaultPriceInCent;
}

OrderedMap<const PromotionDesign*, const PromotionDesign*> PromotionDesign::PromotionForShip(const Ship& ship) {
    return IapRecommendationSystem::RecommendBonuses(IapDesigns(), BonusDesigns(), ship);
}

}  // namespace SharedModel
