#include "SharedModel/Models/Designs/AchievementDesign.h"

#include "SharedModel/Models/Designs/TaskDesign.h"

namespace SharedModel {

DESCRIBE(AchievementDesign, DesignRecord)
    MEMBERS(AchievementTitle, AchievementDescription, AchievementKey, ParentAchievementDesignId, AchievementGoal,
            RootAchievementDesignId, OrderIndex, IsHidden, RewardString, DurationType, ObjectiveType, ObjectiveArgument,
            GuideMissionDesignId, RequirementString, Tags)
END

}  // namespace SharedModel
