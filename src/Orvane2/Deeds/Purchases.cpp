#include "Orvane2/Deeds/Purchases.h"

#include <map>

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
    if (isSuccess) AlertController::ShowBasicAlert("Purchase Success", "Purchase Success");
    else AlertController::ShowBasicAlert("Purchase Failed", message);
}

// By the ids of the items. Nobody is offered a second one before the server has answered: whoever comes back on a slow
// line wants the first.
static std::map<int, bool> isBuying;

Routine BuyItem(const ItemDesign& item) {
    const int id = item.Id;
    if (isBuying[id]) co_return;
    const auto purchase = co_await AgreeOnItem(item, SharedModel::ShopBLL::Price(item));
    if (!purchase.IsSuccess || isBuying[id]) co_return;
    const Asking asking(isBuying[id]);
    const auto answer = co_await PurchaseFromShop(id, Reserve(purchase));
    TellOutcome(answer.IsSuccess, answer.Message);
}

Engine::Operation<bool> BuyFromDailySale(DailySaleItemModel offer) {
    const int id = offer.SaleItemDesign->Id;
    if (isBuying[id]) co_return true;
    const auto purchase = co_await AgreeOnItem(*offer.SaleItemDesign, offer.SaleItemCost);
    if (!purchase.IsSuccess || isBuying[id]) co_return true;
    const Asking asking(isBuying[id]);
    const auto answer = co_await PurchaseDailySaleItem(id, offer.SaleItemCost.Quantity(), Reserve(purchase));
    TellOutcome(answer.IsSuccess, answer.Message);
    co_return answer.IsSuccess;
}

}  // namespace Orvane2::Deeds
