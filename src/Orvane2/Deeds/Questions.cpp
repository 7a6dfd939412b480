#include "Orvane2/Deeds/Questions.h"

#include <fmt/format.h>

#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/ReserveManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2::Deeds {

using SharedModel::ParseObject, SharedModel::PurchaseResult;

Engine::Pending<PurchaseResult> PrePurchase(const ParseObject& cost, bool withReserveResources) {
    Engine::Pending<PurchaseResult> decided;
    SharedModel::SharedManager::PrePurchaseWithResources(
        cost, [decided](const PurchaseResult& result) { decided.Complete(result); }, withReserveResources);
    return decided;
}

bool CanPay(const ParseObject& cost) {
    if (PlayersShip().HasEnoughItemsWithReservedCount(cost)) return true;
    ShowNotEnoughResourcesAlert(cost);
    return false;
}

Engine::Operation<PurchaseResult> AgreeOnPrice(ParseObject price, std::string title, std::string question,
                                               bool mayConvert) {
    PurchaseResult purchase(false, price, false, false);
    if (!co_await ShowConfirmedResources(price, title, question)) co_return purchase;
    if (mayConvert) co_return co_await PrePurchase(price, true);
    purchase.IsSuccess = CanPay(price);
    co_return purchase;
}

std::vector<int> Reserve(const PurchaseResult& purchase) {
    static int count = 0;  // the answer to one must not set free what the next one costs
    return ReserveManager::Instance()->ReserveOutgoingObjectsValue(
        purchase.FinalCost, fmt::format("Purchase-{}", ++count), ReleaseMode::OnAnyAPIState);
}

bool IsForbidden(bool SharedModel::AlliancePermissions::* right) {
    SharedModel::ClientData& client = *SharedModel::Services().Client;
    if (!client.StationLogin() || client.User()->AlliancePermissions().*right) return false;
    TenvoEngine::AlertController::ShowBasicAlert("Access Denied", "You don't have permission to perform this action!");
    return true;
}

}  // namespace Orvane2::Deeds
