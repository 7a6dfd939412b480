#include "Orvane2/Api/MarketOperations.h"

#include "Orvane2/Api/ResourceEvents.h"

namespace Orvane2 {

using namespace SharedModel;
using Engine::Operation;

Operation<Answer<ListMarketSalesResponse>> ListMarketSales() {
    ListMarketSalesRequest request;
    request.RequestId = "ListMarketSales";
    return Send(std::move(request));
}

Operation<Answer<ListOwnedMarketSalesResponse>> ListOwnedMarketSales() { return Send(ListOwnedMarketSalesRequest()); }

Operation<Answer<SellItemResponse>> SellItem(int itemId, int pricePerItem, int quantity) {
    SellItemRequest request;
    request.ItemId = itemId;
    request.PricePerItem = pricePerItem;
    request.Quantity = quantity;
    return Send(std::move(request));
}

Operation<Answer<BuyItemResponse>> BuyItem(int saleId) {
    BuyItemRequest request;
    request.SaleId = saleId;
    return SendAndReport(std::move(request), "buy_ravu");
}

Operation<Answer<CollectListedItemResponse>> CollectListedItem(int saleId) {
    CollectListedItemRequest request;
    request.SaleId = saleId;
    return Send(std::move(request));
}

Operation<Answer<ListItemHistoryResponse>> ListItemHistory(int itemDesignId) {
    ListItemHistoryRequest request;
    request.ItemDesignId = itemDesignId;
    return Send(std::move(request));
}

Operation<Answer<UnsubscribeFromMarketFeedResponse>> UnsubscribeFromMarketFeed() {
    return Send(UnsubscribeFromMarketFeedRequest());
}

}  // namespace Orvane2
