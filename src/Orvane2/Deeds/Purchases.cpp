#include "Orvane2/Deeds/Purchases.h"

#include "Orvane2/Api/Asking.h"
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

// Nobody is offered a second one before the server has answered: whoever comes back on a slow line wants the first.
static bool isBuying = false;

Routine BuyItem(const ItemDesign& item) {
    if (isBuying) co_return;
    const int id = item.Id;
    const auto purchase = co_await AgreeOnItem(item, SharedModel::ShopBLL::Price(item));
    if (!purchase.IsSuccess || isBuying) co_return;
    const Asking asking(isBuying);
    const auto answer = co_await PurchaseFromShop(id, Reserve(purchase));
    TellOutcome(answer.IsSuccess, answer.Message);
}

Engine::Operation<bool> BuyFromDailySale(DailySaleItemModel offer) {
    if (isBuying) co_return true;
    const auto purchase = co_await AgreeOnItem(*offer.SaleItemDesign, offer.SaleItemCost);
    if (!purchase.IsSuccess || isBuying) co_return true;
    const Asking asking(isBuying);
    const auto answer =
        co_await PurchaseDailySaleItem(offer.SaleItemDesign->Id, offer.SaleItemCost.Quantity(), Reserve(purchase));
    TellOutcome(answer.IsSuccess, answer.Message);
    co_return answer.IsSuccess;
}

}  // namespace Orvane2::Deeds
