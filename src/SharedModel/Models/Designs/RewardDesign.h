#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(RewardType, None = 0, FrequentFlyer = 1, Tournament = 2, BattlePassStandard = 3, BattlePassPremium = 4)

// A reward outside the shop: of tournaments, loyalty and battle passes.
struct RewardDesign : DesignBaseModel<RewardDesign> {
    Text RewardName = "";
    Text RewardDescription = "";
    SharedModel::RewardType RewardType = SharedModel::RewardType::None;
    Text ArgumentString = "";  // what it gives
    Text PriceString = "";
    int AvailableQuantity = 0;
    int MaxPerUser = 0;
    DateTime AvailableFrom = Core::Clock::RecordTime();
    DateTime AvailableTo = Core::Clock::RecordTime();
    int AvailableEveryXDays = 0;
    int Grids = 0;
    int OrderIndex = 0;
    int Flags = 0;
    Text RequirementString = "";
    std::optional<int> SeasonDesignId;
    std::optional<int> BattlePassTierIndex;
    Text Metadata = "";
    RECORD
};

}  // namespace SharedModel
