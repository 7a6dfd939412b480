#pragma once
#include "Engine/Routine.h"
#include "SharedModel/DesignManagers/SharedManager.h"

// What comes before an action of the player.
namespace SharedModel {
struct AlliancePermissions;
}

namespace Orvane2::Deeds {

// The check before every purchase. Where the ship lacks something, the player may pay it in korrin; when they would
// not, or cannot, it is no success, and they know why.
Engine::Pending<SharedModel::PurchaseResult> PrePurchase(const SharedModel::ParseObject& cost,
                                                         bool withReserveResources);

// Whether the player has it, beside what is set aside already. Who has not is told what is missing.
bool CanPay(const SharedModel::ParseObject& cost);

// Before whatever is bought or hurried. It asks first, and then looks into the purse: where korrin are missing, the way
// leads to the bank; where gas and minerals are, they may be paid in korrin, unless the request cannot say so.
Engine::Operation<SharedModel::PurchaseResult> AgreeOnPrice(SharedModel::ParseObject price, std::string title,
                                                            std::string question, bool mayConvert = true);

// Sets aside what the player has agreed to. It goes with the request, whose answer sets it free.
std::vector<int> Reserve(const SharedModel::PurchaseResult& purchase);

// On the station of a fleet its members may do only what their rank allows. The player is told.
bool IsForbidden(bool SharedModel::AlliancePermissions::* right);

}  // namespace Orvane2::Deeds
