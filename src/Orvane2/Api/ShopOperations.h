#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/ShopMessages.h"
#include "SharedModel/Models/Designs/ItemCategoryDesign.h"

namespace Orvane2 {

AnswerTo<SharedModel::ListDailySalesRequest> ListDailySales();
AnswerTo<SharedModel::ListShopByCategoryRequest> ListShopByCategory(SharedModel::ItemCategoryDesignType category);

}  // namespace Orvane2
