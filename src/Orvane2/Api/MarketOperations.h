#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/MarketMessages.h"

// What players sell to each other.
namespace Orvane2 {

AnswerTo<SharedModel::ListMarketSalesRequest> ListMarketSales();
AnswerTo<SharedModel::ListOwnedMarketSalesRequest> ListOwnedMarketSales();
AnswerTo<SharedModel::SellItemRequest> SellItem(int itemId, int pricePerItem,
                                                int quantity);  // the caller tells why it failed
AnswerTo<SharedModel::BuyItemRequest> BuyItem(int saleId);      // all of it
AnswerTo<SharedModel::CollectListedItemRequest> CollectListedItem(int saleId);
AnswerTo<SharedModel::ListItemHistoryRequest> ListItemHistory(int itemDesignId);
AnswerTo<SharedModel::UnsubscribeFromMarketFeedRequest> UnsubscribeFromMarketFeed();

}  // namespace Orvane2
