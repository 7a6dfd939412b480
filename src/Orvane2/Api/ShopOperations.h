#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ShopMessages.h"
#include "SharedModel/Apis/UserMessages.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"

namespace Orvane2 {

AnswerTo<SharedModel::ListDailySalesRequest> ListDailySales();
AnswerTo<SharedModel::ListShopByCategoryRequest> ListShopByCategory(SharedModel::ItemCategoryDesignType category);
AnswerTo<SharedModel::PurchaseFromShopRequest> PurchaseFromShop(int itemDesignId, std::vector<int> reservations);
AnswerTo<SharedModel::PurchaseFromDailySaleRequest> PurchaseDailySaleItem(int itemDesignId, int korrinPrice,
                                                                          std::vector<int> reservations);
AnswerTo<SharedModel::PurchaseConstructionDroneRequest> PurchaseConstructionDrone(std::vector<int> reservations);

}  // namespace Orvane2
