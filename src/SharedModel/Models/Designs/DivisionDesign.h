#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(DivisionType, None = 0, Individual = 1, Fleet = 2)

// A division of the ranking ladder.
struct DivisionDesign : DesignBaseModel<DivisionDesign> {
    Text DivisionName = "";
    int MinRank = 0;
    int MaxRank = 0;
    Text RewardStrings = "";
    SharedModel::DivisionType DivisionType = SharedModel::DivisionType::None;
    Text BannerSpriteIds = "";
    Text MonthlyAchievementDesignIds = "";
    Text YearlyAchievementDesignIds = "";
    int FinalsImmunityPercentage = 0;
    RECORD
};

}  // namespace SharedModel
