#include "Orvane2/Deeds/Questions.h"

#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/AlliancePermissions.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2::Deeds {

using SharedModel::PurchaseResult;

Engine::Pending<PurchaseResult> PrePurchase(const SharedModel::ParseObject& cost, bool withReserveResources) {
    Engine::Pending<PurchaseResult> decided;
    SharedModel::SharedManager::PrePurchaseWithResources(
        cost, [decided](const PurchaseResult& result) { decided.Complete(result); }, withReserveResources);
    return decided;
}

bool IsForbidden(bool SharedModel::AlliancePermissions::* right) {
    SharedModel::ClientData& client = *SharedModel::Services().Client;
    if (!client.StationLogin() || client.User()->AlliancePermissions().*right) return false;
    TenvoEngine::AlertController::ShowBasicAlert(
        SharedModel::Translate("Access Denied"),
        SharedModel::Translate("You don't have permission to perform this action!"));
    return true;
}

}  // namespace Orvane2::Deeds
