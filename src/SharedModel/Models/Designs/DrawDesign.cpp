#include "SharedModel/Models/Designs/DrawDesign.h"

namespace SharedModel {

DESCRIBE(DrawDesign, DesignRecord)
    MEMBERS(DrawName, DrawDescription, DrawType, Cost, CostPercentageIncrease, RequiredResearchDesignId, MinCrewsDrawn,
            MaxCrewsDrawn, MinCrewRarity, MaxCrewRarity, BonusIncrease, MinItems, MaxItems, CollectionDesignId,
            MaxCostPercentageIncrease, OrderIndex)
END

}  // namespace SharedModel
