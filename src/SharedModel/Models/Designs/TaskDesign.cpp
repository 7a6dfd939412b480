#include "SharedModel/Models/Designs/TaskDesign.h"

namespace SharedModel {

DESCRIBE(TaskDesign, DesignRecord)
    MEMBERS(Name, Description, TaskCategory, ObjectiveType, ObjectiveArgument, ObjectiveAmount, RewardString,
            RewardDistributionString, AvailableFrom, AvailableTo, Flags, GlobalProgress, RequirementString,
            SeasonDesignId, PreviousTaskId, VisibleString, ProgressableString, RequireTouch, ParentTaskId,
            GuideMissionDesignId, PreMissionDesignId)
END

}  // namespace SharedModel
