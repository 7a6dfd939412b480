#include "SharedModel/DesignManagers/PromotionManager.h"

#include <algorithm>

#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

bool PromotionManager::CheckPromoIsValid(int promotionDesignId) {
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    return !user || std::ranges::count(user->ActivativePromotions(), promotionDesignId) == 0;
}

}  // namespace SharedModel
