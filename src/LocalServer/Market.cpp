#include "LocalServer/Market.h"

#include "Core/Format.h"
#include "LocalServer/Mails.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Profiles.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Designs/CraftRecipeDesign.h"
#include "SharedModel/Models/Designs/ItemDesign.h"

namespace LocalServer {

// 0 for what nobody sells.
static int LowestPrice(const ItemDesign& design) {
    std::vector<int> prices;
    if (design.MarketPrice > 0) prices.push_back(design.MarketPrice * LowestNeighbourPercent / 100);
    if (design.OurPrice > 0) prices.push_back(design.OurPrice * LowestSalePercent / 100);
    for (const CraftRecipeDesign* recipe : CraftRecipeDesign::AllDesignsList()) {
        if (recipe->RewardItemDesign() != &design) continue;
        int& sum = prices.emplace_back();
        for (const ParseEntity& part : recipe->Ingredient().Items)
            sum += part.count * LowestPrice(OrBlank(ItemDesign::FindById(part.designId)));
        sum /= recipe->RewardItem().ItemCount(design.Id);
    }
    return prices.empty() ? 0 : std::ranges::min(prices);
}

bool IsWorth(const ItemDesign& design, int price) {
    return int64_t{price} * (100 - Sale::TaxInPercent) <= int64_t{LowestPrice(design)} * 100;
}

static void TakeGift(Player& player, int64_t korrin) {
    constexpr int64_t most = 100;
    constexpr double hours = 24;
    if (korrin < 1 || !IsPerson(player.User())) return;
    const DateTime now = Core::Clock::UtcNow();
    std::erase_if(player.Gifts, [&](const auto& gift) { return gift.first.AddHours(hours) <= now; });
    int64_t sum = korrin;
    for (const auto& [date, earlier] : player.Gifts) sum += earlier;
    Require(sum <= most, "This price is too far from the usual one. Try again tomorrow.");
    player.Gifts.emplace_back(now, korrin);
}

void RequireFairDeal(Player& buyer, const Sale& sale, int quantity) {
    Player* const seller = buyer.Realm().FindPlayerOfShip(sale.SellerShipId);
    const int64_t worth = LowestPrice(OrBlank(sale.SaleItemDesign())), price = sale.KorrinValue;
    if (seller) TakeGift(*seller, (price * (100 - Sale::TaxInPercent) / 100 - worth) * quantity);
    TakeGift(buyer, (worth - price) * quantity);
}

bool IsOffered(const Sale& sale) {
    return sale.SaleStatus == SaleStatus::Listed && sale.ExpiryDate() > Core::Clock::UtcNow();
}

std::shared_ptr<Sale> ShownToOthers(Realm& realm, const Sale& sale) {
    auto shown = std::make_shared<Sale>(sale);
    if (Player* const seller = realm.FindPlayerOfShip(sale.SellerShipId)) shown->Seller = FigureOf(*seller);
    return shown;
}

std::vector<std::shared_ptr<History>> PricesOf(const Realm& realm, int itemDesignId) {
    std::vector<std::shared_ptr<History>> prices;
    for (const auto& [id, point] : realm.Histories.All())
        if (point->HistoryType == HistoryType::ItemPrices && point->Argument == itemDesignId) prices.push_back(point);
    std::ranges::stable_sort(prices, {}, &History::Date);
    return prices;
}

// An item's price on a day is that of its last sale.
static void NotePrice(Realm& realm, const Sale& sale) {
    const DateTime today = Core::Clock::UtcNow().Date();
    for (const std::shared_ptr<History>& point : PricesOf(realm, *sale.ItemDesignId))
        if (point->Date == today) {
            realm.Histories.Touch(*point).Value = sale.KorrinValue;
            return;
        }
    auto point = std::make_shared<History>();
    point->HistoryType = HistoryType::ItemPrices;
    point->Argument = *sale.ItemDesignId;
    point->Value = sale.KorrinValue;
    point->Date = today;
    realm.Histories.Add(point);
}

void HandOver(Call& call, Sale& sale, int quantity) {
    NotePrice(call.Realm, sale);
    if (Player* const seller = call.Realm.FindPlayerOfShip(sale.SellerShipId)) {
        const std::string name = OrBlank(sale.SaleItemDesign()).ItemDesignName.Value();
        const int64_t gain = int64_t{sale.KorrinValue} * quantity * (100 - Sale::TaxInPercent) / 100;
        SendMail(*seller, Core::FormatText("Sold on the market: {0}", name),
                 ParseObject().AddKorrin(std::max(static_cast<int>(gain), 1)), ActivityType::MarketSold);
        Progress(*seller, ObjectiveType::SuccessfulSales, *sale.ItemDesignId);
    }

    MarketSocketResponse push;
    push.WssMessageType = WssMessageType::MARKET_BUY;
    push.Message = std::make_shared<Message>();
    push.Message->SaleId = sale.Id;
    call.TellChannel(ChannelNameHelper::MarketFeedChannel(), push);
    sale.Quantity -= quantity;
    if (sale.Quantity > 0) call.Realm.Sales.Touch(sale);
    else call.Realm.Sales.Remove(sale);
}

}  // namespace LocalServer
