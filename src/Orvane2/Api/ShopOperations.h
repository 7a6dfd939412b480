#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ShopMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"

namespace Orvane2 {

AnswerTo<SharedModel::ListDailySalesRequest> ListDailySales();
AnswerTo<SharedModel::ListShopByCategoryRequest> ListShopByCategory(SharedModel::ItemCategoryDesignType category);
// Their callers tell the player how it went.
AnswerTo<SharedModel::PurchaseFromShopRequest> PurchaseFromShop(int itemDesignId, std::vector<int> reservations);
AnswerTo<SharedModel::PurchaseFromDailySaleRequest> PurchaseDailySaleItem(int itemDesignId, int korrinPrice,
                                                                          std::vector<int> reservations);
// Of the bank, with the bonus that goes with it now.
AnswerTo<SharedModel::PurchaseCatalogRequest> PurchasePack(int promotionDesignId);

// ---- Named, but read by nobody ----

AnswerTo<SharedModel::PurchaseConstructionDroneRequest> PurchaseConstructionDrone(std::vector<int> reservations);

}  // namespace Orvane2
