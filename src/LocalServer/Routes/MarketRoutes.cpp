#include "Core/Format.h"
#include "LocalServer/Economy.h"
#include "LocalServer/Mails.h"
#include "LocalServer/Market.h"
#include "LocalServer/Neighbours.h"
#include "LocalServer/Objectives.h"
#include "LocalServer/Routes.h"
#include "SharedModel/Apis/MarketMessages.h"
#include "SharedModel/FixedIds.h"
#include "SharedModel/Helpers/ChannelNameHelper.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/ResearchDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"

namespace LocalServer {

static std::vector<std::shared_ptr<Sale>> SalesWhere(const Realm& realm, auto condition) {
    std::vector<std::shared_ptr<Sale>> sales;
    for (const auto& [id, sale] : realm.Sales.All())
        if (condition(*sale)) sales.push_back(sale);
    return sales;
}

static std::vector<std::shared_ptr<Sale>> OnOffer(Realm& realm, auto condition) {
    auto sales = SalesWhere(realm, [&](const Sale& sale) { return IsOffered(sale) && condition(sale); });
    for (std::shared_ptr<Sale>& sale : sales) sale = ShownToOthers(realm, *sale);
    return sales;
}

static Sale& SaleOf(Realm& realm, int saleId) { return Found(realm.Sales.Find(saleId), "This offer is gone."); }

// With those that found no buyer in time.
static std::vector<std::shared_ptr<Sale>> OffersOf(const Realm& realm, const Ship& ship) {
    return SalesWhere(realm, [&](const Sale& sale) { return sale.SellerShipId == ship.Id; });
}

// ---- Selling ----

static void Sell(Call& call, const SellItemRequest& request) {
    Item& item = Found(call.Ship().GetItem(request.ItemId), "You have no such item.");
    const ItemDesign& design = OrBlank(item.ItemDesign());
    Require(design.Flags & static_cast<int>(ItemDesignFlagType::AllowTrading), "This cannot be sold.");
    Require(request.PricePerItem > 0, "This is no price.");
    Require(request.Quantity > 0 && request.Quantity <= item.QuantityAvailable(), "You do not have so many to spare.");
    const int highest = HighestPrice(design, request.Quantity);
    Require(request.PricePerItem <= highest,
            Core::FormatText("Nobody may pay more than {0} korrin for one of these.", highest));
    Require(std::ssize(OffersOf(call.Realm, call.Ship())) <
                call.Ship().HighestResearched(ResearchDesignType::TradeCapacity),
            "You have no room for more offers on the market.");

    auto sale = std::make_shared<Sale>();
    sale->SaleStatus = SaleStatus::Listed;
    sale->ItemId = item.Id;
    sale->ItemDesignId = item.ItemDesignId;
    sale->Quantity = request.Quantity;
    sale->KorrinValue = request.PricePerItem;
    sale->CurrencyType = CurrencyType::Korrin;
    sale->CurrencyValue = request.PricePerItem;
    sale->ListedAt = Core::Clock::UtcNow();
    sale->SellerShipId = call.Ship().Id;
    sale->SellerShipName = call.Ship().ShipName();
    sale->ItemBonusEnhancementType = item.BonusEnhancementType;
    sale->ItemBonusEnhancementValue = item.BonusEnhancementValue;
    TakeFrom(call.Me(), item, request.Quantity);
    Progress(call.Me(), ObjectiveType::SellItemCount, *sale->ItemDesignId, request.Quantity);

    MarketFeedSocketResponse push;
    push.WssMessageType = WssMessageType::MARKET_SELL;
    push.Sale = ShownToOthers(call.Realm, call.Realm.Sales.Add(sale));
    call.TellChannel(ChannelNameHelper::MarketFeedChannel(), push);
}

// ---- Buying ----

// Goods travel by mail. A bonus would not survive that, so what has one comes on board at once.
static void Deliver(Player& buyer, const Sale& sale, int quantity) {
    if (sale.ItemBonusEnhancementType == StatsEnhancementType::None) {
        const std::string name = OrBlank(sale.SaleItemDesign()).ItemDesignName.Value();
        SendMail(buyer, Core::FormatText("From the market: {0}", name),
                 ParseObject().AddItemReward(*sale.ItemDesignId, quantity));
        return;
    }
    auto item = std::make_shared<Item>();
    item->ItemDesignId = *sale.ItemDesignId;
    item->Quantity = quantity;
    item->BonusEnhancementType = sale.ItemBonusEnhancementType;
    item->BonusEnhancementValue = sale.ItemBonusEnhancementValue;
    buyer.Add(item);
}

static void Buy(Call& call, const BuyItemRequest& request) {
    Require(RoomDesign::IsResearchFinished(call.Ship().Researches, FixedIds::MarketResearch),
            "The market is not open to you yet.");
    Sale& sale = SaleOf(call.Realm, request.SaleId);
    const int quantity = request.Quantity ? request.Quantity : sale.Quantity;
    Require(IsOffered(sale) && quantity > 0 && quantity <= sale.Quantity, "This offer is gone.");
    Require(sale.SellerShipId != call.Ship().Id, "This is your own offer.");
    PayKorrin(call.Me(), sale.KorrinValue * quantity);
    RequireFairDeal(call.Me(), sale, quantity);
    Deliver(call.Me(), sale, quantity);
    Progress(call.Me(), ObjectiveType::BuyMarketSales, *sale.ItemDesignId);
    HandOver(call, sale, quantity);
}

// ---- Taking back ----

static void TakeBack(Call& call, Sale& sale) {
    Require(sale.SellerShipId == call.Ship().Id, "This is not your offer.");
    Deliver(call.Me(), sale, sale.Quantity);
    call.Realm.Sales.Remove(sale);
}

void ServeMarket(Router& router) {
    router.Serve<ListMarketSalesRequest>([](Call& call, const auto&, auto& response) {
        call.Subscribe(ChannelNameHelper::MarketFeedChannel());
        FillMarket(call.Realm);
        response.ActiveSales = OnOffer(call.Realm, [](const Sale&) { return true; });
    });
    router.Serve<UnsubscribeFromMarketFeedRequest>(
        [](Call& call, const auto&, auto&) { call.Unsubscribe(ChannelNameHelper::MarketFeedChannel()); });
    router.Serve<ListOwnedMarketSalesRequest>(
        [](Call& call, const auto&, auto& response) { response.ActiveSales = OffersOf(call.Realm, call.Ship()); });
    router.Serve<ListItemSalesRequest>([](Call& call, const auto& request, auto& response) {
        response.Sales =
            OnOffer(call.Realm, [&](const Sale& sale) { return sale.ItemDesignId == request.ItemDesignId; });
    });
    router.Serve<ListItemHistoryRequest>([](Call& call, const auto& request, auto& response) {
        response.Histories = PricesOf(call.Realm, request.ItemDesignId);
    });
    router.Serve<SellItemRequest>([](Call& call, const auto& request, auto&) { Sell(call, request); });
    router.Serve<BuyItemRequest>([](Call& call, const auto& request, auto&) { Buy(call, request); });
    router.Serve<CollectListedItemRequest>(
        [](Call& call, const auto& request, auto&) { TakeBack(call, SaleOf(call.Realm, request.SaleId)); });
}

}  // namespace LocalServer
