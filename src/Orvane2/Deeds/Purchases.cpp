#include "Orvane2/Deeds/Purchases.h"

#include "Orvane2/Api/ShopOperations.h"
#include "Orvane2/Deeds/Questions.h"
#include "SharedModel/BLLs/ShopBLL.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2::Deeds {

using Engine::Routine;
using SharedModel::ItemDesign, SharedModel::ParseObject;

static auto AgreeOnItem(const ItemDesign& item, ParseObject price) {
    return AgreeOnPrice(std::move(price), item.ItemDesignName.Value(), "Confirm to buy this item with");
}

static void TellOutcome(bool isSuccess, std::string_view message) {
    using TenvoEngine::AlertController;
    if (isSuccess) AlertController::ShowBasicAlert("Purchase Success", "It lies on your shelf.");
    else AlertController::ShowBasicAlert("Purchase Failed", message);
}

Routine BuyItem(const ItemDesign& item) {
    const int id = item.Id;
    const auto purchase = co_await AgreeOnItem(item, SharedModel::ShopBLL::Price(item));
    if (!purchase.IsSuccess) co_return;
    const auto answer = co_await PurchaseFromShop(id, Reserve(purchase));
    TellOutcome(answer.IsSuccess, answer.Message);
}

Engine::Operation<bool> BuyFromDailySale(DailySaleItemModel offer) {
    const auto purchase = co_await AgreeOnItem(*offer.SaleItemDesign, offer.SaleItemCost);
    if (!purchase.IsSuccess) co_return true;
    const auto answer =
        co_await PurchaseDailySaleItem(offer.SaleItemDesign->Id, offer.SaleItemCost.Quantity(), Reserve(purchase));
    TellOutcome(answer.IsSuccess, answer.Message);
    co_return answer.IsSuccess;
}

}  // namespace Orvane2::Deeds
