#include "SharedModel/Models/Designs/RewardDesign.h"

namespace SharedModel {

DESCRIBE(RewardDesign, DesignRecord)
    MEMBERS(RewardName, RewardDescription, RewardType, ArgumentString, PriceString, AvailableQuantity, MaxPerUser,
            AvailableFrom, AvailableTo, AvailableEveryXDays, Grids, OrderIndex, Flags, RequirementString,
            SeasonDesignId, BattlePassTierIndex, Metadata)
END

}  // namespace SharedModel
