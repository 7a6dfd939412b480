#include "SharedModel/Models/Designs/DivisionDesign.h"

namespace SharedModel {

DESCRIBE(DivisionDesign, DesignRecord)
    MEMBERS(DivisionName, MinRank, MaxRank, RewardStrings, DivisionType, BannerSpriteIds, MonthlyAchievementDesignIds,
            YearlyAchievementDesignIds, FinalsImmunityPercentage)
END

}  // namespace SharedModel
