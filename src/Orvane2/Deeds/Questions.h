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

// Gives what goes with the request when the player agrees to the price and can pay it: the cost that is set aside.
Engine::Operation<std::optional<std::vector<int>>> AgreeOnPrice(SharedModel::ParseObject price, std::string title,
                                                                std::string question, std::string key);

// On the station of a fleet its members may do only what their rank allows. The player is told.
bool IsForbidden(bool SharedModel::AlliancePermissions::* right);

}  // namespace Orvane2::Deeds
