#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/MarketMessages.h"

// What players sell to each other.
namespace Orvane2 {

Engine::Operation<Answer<SharedModel::ListMarketSalesResponse>> ListMarketSales();
Engine::Operation<Answer<SharedModel::ListOwnedMarketSalesResponse>> ListOwnedMarketSales();
Engine::Operation<Answer<SharedModel::SellItemResponse>> SellItem(int itemId, int pricePerItem, int quantity);
Engine::Operation<Answer<SharedModel::BuyItemResponse>> BuyItem(int saleId);  // all of it
Engine::Operation<Answer<SharedModel::CollectListedItemResponse>> CollectListedItem(int saleId);
Engine::Operation<Answer<SharedModel::ListItemHistoryResponse>> ListItemHistory(int itemDesignId);
Engine::Operation<Answer<SharedModel::UnsubscribeFromMarketFeedResponse>> UnsubscribeFromMarketFeed();

}  // namespace Orvane2
