#pragma once
#include "SharedModel/Apis/ApiBase.h"

// The shop and its daily sale.
namespace SharedModel {

struct ItemDesign;

struct ListShopByCategoryResponse : ApiResponseBase {
    std::vector<std::shared_ptr<ItemDesign>> ItemDesigns;
    RECORD
};
struct ListShopByCategoryRequest : ApiRequestBase {
    int ItemCategoryDesignId = 0;
    REQUEST("GET", "/api/v1/shop/listShopByCategory", ListShopByCategoryResponse)
};

struct PurchaseFromShopResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::ItemDesign> ItemDesign;
    RECORD
};
struct PurchaseFromShopRequest : ApiRequestBase {
    int ItemDesignId = 0;
    REQUEST("POST", "/api/v1/shop/purchaseFromShop", PurchaseFromShopResponse)
};

struct ListDailySalesResponse : ApiResponseBase {
    Text DailySaleItems, DailySalePrices;  // lists in the form of costs; each item has its price
    RECORD
};
struct ListDailySalesRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/shop/listDailySales", ListDailySalesResponse)
};

struct PurchaseFromDailySaleResponse : ApiResponseBase {
    RECORD
};
struct PurchaseFromDailySaleRequest : ApiRequestBase {
    int ItemDesignId = 0;
    int KorrinPrice = 0;  // that the player was shown
    REQUEST("POST", "/api/v1/shop/purchaseFromDailySale", PurchaseFromDailySaleResponse)
};

// ---- Named, but read by nobody ----

struct ListShopResponse : ApiResponseBase {
    std::vector<std::shared_ptr<ItemDesign>> ItemDesigns;
    RECORD
};
struct ListShopRequest : ApiRequestBase {
    REQUEST("GET", "/api/v1/shop/listShop", ListShopResponse)
};

}  // namespace SharedModel
