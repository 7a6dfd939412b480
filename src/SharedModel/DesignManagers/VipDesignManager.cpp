#include "SharedModel/DesignManagers/VipDesignManager.h"

#include "Core/Numbers.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/VipDesign.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace SharedModel {

int VipDesignManager::GetVipBonus(const VipDesign& vipDesign, VipBonusType bonusType) {
    switch (bonusType) {
        case VipBonusType::DrawCrewReductionPercentage: return vipDesign.DrawCrewReductionPercentage;
        case VipBonusType::ExtraStarbarPatrons: return vipDesign.ExtraStarbarPatrons;
        case VipBonusType::ExtraVipStarLottoPoster: return vipDesign.ExtraVipStarLottoPoster;
        case VipBonusType::ResourceConversionDiscountPercentage: return vipDesign.ResourceConversionDiscountPercentage;
        case VipBonusType::SpeedUpDiscountPercentage: return vipDesign.SpeedUpDiscountPercentage;
        case VipBonusType::BonusKorrinPercentage: return vipDesign.BonusKorrinPercentage;
        case VipBonusType::RushCostReductionPercentage: return vipDesign.RushCostReductionPercentage;
        default: return 0;  // the dove store applies its discount itself
    }
}

int VipDesignManager::GetUserVipBonusPercentage(VipBonusType bonusType) {
    const std::shared_ptr<ORVUser> user = Services().Client->User();
    const VipDesign* vipDesign = user ? user->CurrentVipDesign() : nullptr;
    return vipDesign ? GetVipBonus(*vipDesign, bonusType) : 0;
}

int VipDesignManager::GetUserVipBonus(int value, VipBonusType bonusType) {
    return Core::ClampToInt32(int64_t{value} * GetUserVipBonusPercentage(bonusType) / 100);
}

}  // namespace SharedModel
