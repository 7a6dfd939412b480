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

static constexpr int64_t LargestGift = 100;  // in a day

// What a captain was given lies among the histories for as long as it counts.
static void TakeGift(const Player& player, int64_t korrin) {
    constexpr double hours = 24;
    if (korrin < 1 || !IsPerson(player.User())) return;
    Realm& realm = player.Realm();
    const DateTime now = Core::Clock::UtcNow();
    int64_t sum = korrin;
    std::vector<History*> old;
    for (const auto& [id, point] : realm.Histories.All()) {
        if (point->HistoryType != HistoryType::UserKorrin) continue;
        if (point->Date.AddHours(hours) <= now) old.push_back(point.get());
        else if (point->Argument == player.Id()) sum += point->Value;
    }
    Require(sum <= LargestGift, "This price is too far from the usual one. Try again tomorrow.");
    for (History* point : old) realm.Histories.Remove(*point);
    auto gift = std::make_shared<History>();
    gift->HistoryType = HistoryType::UserKorrin;
    gift->Argument = player.Id();
    gift->Value = static_cast<int>(korrin);
    gift->Date = now;
    realm.Histories.Add(gift);
}

static int64_t WithoutTax(int64_t korrin) { return korrin * (100 - Sale::TaxInPercent) / 100; }

void RequireFairDeal(Player& buyer, const Sale& sale, int quantity) {
    const int64_t worth = int64_t{LowestPrice(OrBlank(sale.SaleItemDesign()))} * quantity;
    const int64_t price = int64_t{sale.KorrinValue} * quantity;
    if (const Player* const seller = buyer.Realm().FindPlayerOfShip(sale.SellerShipId))
        TakeGift(*seller, WithoutTax(price) - worth);
    TakeGift(buyer, worth - price);
}

int HighestPrice(const ItemDesign& design, int quantity) {
    const int64_t worth = int64_t{LowestPrice(design)} * quantity;
    return static_cast<int>((worth + LargestGift) * 100 / (100 - Sale::TaxInPercent) / quantity);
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
    const std::vector<std::shared_ptr<History>> prices = PricesOf(realm, *sale.ItemDesignId);
    if (!prices.empty() && prices.back()->Date == today) {
        realm.Histories.Touch(*prices.back()).Value = sale.KorrinValue;
        return;
    }
    for (size_t i = 0; i + PricesKept <= prices.size(); ++i) realm.Histories.Remove(*prices[i]);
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
        const int64_t gain = WithoutTax(int64_t{sale.KorrinValue} * quantity);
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
