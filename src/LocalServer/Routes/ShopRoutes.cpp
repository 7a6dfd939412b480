#include "Core/Numbers.h"
#include "Core/Random.h"
#include "Core/Strings.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Market.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/ShopMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/BLLs/ShopBLL.h"
#include "SharedModel/Helpers/IapRecommendationSystem.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/PromotionDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"

namespace LocalServer {

struct DailyOffer {
    const ItemDesign* Item;
    int Price;
};

// The same all day long, for everybody.
static std::vector<DailyOffer> OffersOfToday() {
    constexpr int count = 6;
    std::vector<const ItemDesign*> goods;
    for (const ItemDesign* item : ItemDesign::AllDesignsList())
        if (item->OurPrice > 1) goods.push_back(item);
    Core::Random random(static_cast<uint64_t>(Core::Clock::UtcNow().Date().Ticks()));
    std::vector<DailyOffer> offers;
    while (offers.size() < count && !goods.empty()) {
        const int place = random.Next(static_cast<int>(goods.size()));
        const ItemDesign* const item = goods[static_cast<size_t>(place)];
        goods.erase(goods.begin() + place);
        offers.push_back({item, std::max(item->OurPrice * (LowestSalePercent + random.Next(25)) / 100, 1)});
    }
    return offers;
}

static bool IsUnder(const ItemDesign& item, int categoryId) {
    const ItemCategoryDesign* const category = ItemCategoryDesign::FindById(item.ItemCategoryDesignId);
    return category && (category->Id == categoryId || category->ParentItemCategoryDesignId == categoryId);
}

static void Buy(Call& call, int itemDesignId, const ParseObject& price) {
    Pay(call.Me(), price);
    Receive(call.Me(), ParseObject().AddItemReward(itemDesignId, 1));
}

// A pack of the bank. There is no real money here: it is free, once the player has asked for it.
static void BuyPack(Call& call, int promotionDesignId) {
    Player& me = call.Me();
    const auto packs = PromotionDesign::IapDesigns();
    const auto found = std::ranges::find(packs, promotionDesignId, &PromotionDesign::Id);
    Require(found != packs.end() && me.Ship().CheckRequirementString((*found)->RequirementString.Value()),
            "This pack is not for sale.");
    const PromotionDesign& pack = **found;
    const ParseObject reward = ParseObject::Parse(pack.RewardString);
    ParseObject extra;
    me.User().TryBonusIapReward(
        IapRecommendationSystem::RecommendBonus(pack, PromotionDesign::BonusDesigns(), me.Ship()), reward, extra);
    Receive(me, reward + extra);
    ORVUser& user = me.Touch(me.User());
    user.UnlockPromotionDesignId(pack.Id);
    user.ActivatedPromotions = user.ActivatedPromotionDataToCsv();
    user.PurchaseRewardPoints = Core::ClampToInt32(int64_t{user.PurchaseRewardPoints} + reward.Korrin());
    user.LastPurchaseDate = Core::Clock::UtcNow();
    Progress(me, ObjectiveType::PurchaseKorrin, 0, reward.Korrin());
}

void ServeShop(Router& router) {
    router.Serve<PurchaseCatalogRequest>(
        [](Call& call, const auto& request, auto&) { BuyPack(call, request.Argument); });
    router.Serve<ListShopByCategoryRequest>([](Call&, const auto& request, auto& response) {
        for (const ItemDesign* item : ItemDesign::AllDesignsList())
            if (item->OurPrice > 0 && IsUnder(*item, request.ItemCategoryDesignId))
                response.ItemDesigns.push_back(CopyOf(*item));
    });
    router.Serve<PurchaseFromShopRequest>([](Call& call, const auto& request, auto& response) {
        const ItemDesign& item = Found(ItemDesign::FindById(request.ItemDesignId), "There is no such item.");
        Require(item.OurPrice > 0, "This is not for sale.");
        Buy(call, item.Id, ShopBLL::Price(item));
        response.ItemDesign = CopyOf(item);
    });
    router.Serve<ListDailySalesRequest>([](Call&, const auto&, auto& response) {
        std::vector<std::string> items, prices;
        for (const DailyOffer& offer : OffersOfToday()) {
            items.push_back(ParseObject().AddItemReward(offer.Item->Id, 1).ToParseString(false));
            prices.push_back(ParseObject().AddKorrin(offer.Price).ToParseString(false));
        }
        response.DailySaleItems = Core::Join(items, "|");
        response.DailySalePrices = Core::Join(prices, "|");
    });
    router.Serve<PurchaseFromDailySaleRequest>([](Call& call, const auto& request, auto&) {
        for (const DailyOffer& offer : OffersOfToday())
            if (offer.Item->Id == request.ItemDesignId) {
                Require(offer.Price == request.KorrinPrice, "The price has changed.");
                return Buy(call, offer.Item->Id, ParseObject().AddKorrin(offer.Price));
            }
        throw Refusal("This offer is over.");
    });
}

}  // namespace LocalServer
