/*
 * Pairs each market call with the type of its answer. A request struct holds the arguments, and
 * its REQUEST line ties the HTTP verb, the path and the response type together. The two socket
 * responses at the end stand alone: no request names them as its answer.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"

// What players sell to each other.
namespace SharedModel {

struct History;
struct Message;
// Forward declarations are enough because the messages hold these models through shared_ptr. Code
// that reads the fields of a sale has to include the model's own header.
struct Sale;

struct ListMarketSalesResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Sale>> ActiveSales;
    RECORD
};
struct ListMarketSalesRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/market/ListMarketSales", ListMarketSalesResponse)
};

struct ListOwnedMarketSalesResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Sale>> ActiveSales;
    RECORD
};
struct ListOwnedMarketSalesRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/market/ListOwnedMarketSales", ListOwnedMarketSalesResponse)
};

struct ListItemSalesResponse : ApiResponseBase {
    std::vector<std::shared_ptr<Sale>> Sales;
    RECORD
};
struct ListItemSalesRequest : ApiRequestBase {
    int ItemDesignId = 0;
    // The path is a literal with its own casing, here a small first letter, so it can't be derived
    // from the name of the struct.
    REQUEST("POST", "/api/v1/market/listItemSales", ListItemSalesResponse)
};

struct SellItemResponse : ApiResponseBase {
    RECORD
};
struct SellItemRequest : ApiRequestBase {
    int ItemId = 0, PricePerItem = 0, Quantity = 0;
    REQUEST("POST", "/api/v1/market/sellItem", SellItemResponse)
};

struct BuyItemResponse : ApiResponseBase {
    RECORD
};
struct BuyItemRequest : ApiRequestBase {
    int SaleId = 0;
    // Zero is also the default, so a request that leaves this unset asks for everything: of a sale
    // of 5, Quantity 2 buys two and 0 buys all five.
    int Quantity = 0;  // 0 for all that is on sale
    REQUEST("POST", "/api/v1/market/buyItem", BuyItemResponse)
};

struct CollectListedItemResponse : ApiResponseBase {
    RECORD
};
struct CollectListedItemRequest : ApiRequestBase {
    int SaleId = 0;
    REQUEST("POST", "/api/v1/Market/CollectListedItem", CollectListedItemResponse)
};

struct ListItemHistoryResponse : ApiResponseBase {
    std::vector<std::shared_ptr<History>> Histories;
    RECORD
};
struct ListItemHistoryRequest : ApiRequestBase {
    int ItemDesignId = 0;
    REQUEST("GET", "/api/v1/Market/ListItemHistory", ListItemHistoryResponse)
};

struct UnsubscribeFromMarketFeedResponse : ApiResponseBase {
    RECORD
};
struct UnsubscribeFromMarketFeedRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/Market/UnsubscribeFromMarketFeed", UnsubscribeFromMarketFeedResponse)
};

// The feed of the market, which comes unasked: what is newly on sale, and what was sold.
struct MarketFeedSocketResponse : ApiResponseBase {
    // The type is qualified because the member has the same name and hides it inside the struct.
    std::shared_ptr<SharedModel::Sale> Sale;
    RECORD
};
struct MarketSocketResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Message> Message;  // names the sale
    RECORD
};

}  // namespace SharedModel
