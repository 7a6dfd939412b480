#include "Orvane2/Api/ShopOperations.h"

#include "Orvane2/Api/ResourceEvents.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<ListDailySalesRequest> ListDailySales() {
    ListDailySalesRequest request;
    request.RequestId = "ListDailySales";
    return Send(std::move(request));
}

AnswerTo<ListShopByCategoryRequest> ListShopByCategory(ItemCategoryDesignType category) {
    ListShopByCategoryRequest request;
    request.RequestId = "ListShopByCategory-" + Core::EnumName(category);
    request.ItemCategoryDesignId = static_cast<int>(category);
    return Send(std::move(request));
}

AnswerTo<PurchaseFromShopRequest> PurchaseFromShop(int itemDesignId, std::vector<int> reservations) {
    PurchaseFromShopRequest request;
    request.ItemDesignId = itemDesignId;
    return SendAndReport(std::move(request), "buy_item",
                         {.Reservations = std::move(reservations), .ShowsErrors = false});
}

AnswerTo<PurchaseFromDailySaleRequest> PurchaseDailySaleItem(int itemDesignId, int korrinPrice,
                                                             std::vector<int> reservations) {
    PurchaseFromDailySaleRequest request;
    request.ItemDesignId = itemDesignId;
    request.KorrinPrice = korrinPrice;
    return Send(std::move(request), {.Reservations = std::move(reservations), .ShowsErrors = false});
}

AnswerTo<PurchaseCatalogRequest> PurchasePack(int promotionDesignId) {
    PurchaseCatalogRequest request;
    request.Argument = promotionDesignId;
    return Send(std::move(request));
}

// ---- Named, but read by nobody ----

AnswerTo<PurchaseConstructionDroneRequest> PurchaseConstructionDrone(std::vector<int> reservations) {
    return Send(PurchaseConstructionDroneRequest(), {.Reservations = std::move(reservations)});
}

}  // namespace Orvane2
