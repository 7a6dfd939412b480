#include "Orvane2/Api/ShopOperations.h"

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

}  // namespace Orvane2
