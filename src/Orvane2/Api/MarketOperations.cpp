#include "Orvane2/Api/MarketOperations.h"

#include "Orvane2/Api/ResourceEvents.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<ListMarketSalesRequest> ListMarketSales() {
    ListMarketSalesRequest request;
    request.RequestId = "ListMarketSales";
    return Send(std::move(request));
}

AnswerTo<ListOwnedMarketSalesRequest> ListOwnedMarketSales() { return Send(ListOwnedMarketSalesRequest()); }

AnswerTo<SellItemRequest> SellItem(int itemId, int pricePerItem, int quantity) {
    SellItemRequest request;
    request.ItemId = itemId;
    request.PricePerItem = pricePerItem;
    request.Quantity = quantity;
    return Send(std::move(request), {.ShowsErrors = false});
}

AnswerTo<BuyItemRequest> BuyItem(int saleId) {
    BuyItemRequest request;
    request.SaleId = saleId;
    return SendAndReport(std::move(request), "buy_ravu");
}

AnswerTo<CollectListedItemRequest> CollectListedItem(int saleId) {
    CollectListedItemRequest request;
    request.SaleId = saleId;
    return Send(std::move(request));
}

AnswerTo<ListItemHistoryRequest> ListItemHistory(int itemDesignId) {
    ListItemHistoryRequest request;
    request.ItemDesignId = itemDesignId;
    return Send(std::move(request));
}

AnswerTo<UnsubscribeFromMarketFeedRequest> UnsubscribeFromMarketFeed() {
    return Send(UnsubscribeFromMarketFeedRequest());
}

}  // namespace Orvane2
