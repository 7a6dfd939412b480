#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(DrawType, None = 0, Character = 1)

// A way to recruit crew by chance.
struct DrawDesign : DesignBaseModel<DrawDesign> {
    Text DrawName = "";
    Text DrawDescription = "";
    SharedModel::DrawType DrawType = SharedModel::DrawType::None;
    Text Cost = "";
    int CostPercentageIncrease = 0;  // for each crew member that counts
    std::optional<int> RequiredResearchDesignId;
    int MinCrewsDrawn = 0;
    int MaxCrewsDrawn = 0;
    int MinCrewRarity = 0;
    int MaxCrewRarity = 0;
    int BonusIncrease = 0;
    int MinItems = 0;
    int MaxItems = 0;
    std::optional<int> CollectionDesignId;
    int MaxCostPercentageIncrease = 0;  // the most that the cost can grow to, in percent of the first
    int OrderIndex = 0;
    RECORD
};

}  // namespace SharedModel
