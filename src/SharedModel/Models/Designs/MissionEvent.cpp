#include "SharedModel/Models/Designs/MissionEvent.h"

namespace SharedModel {

DESCRIBE(MissionEvent, BaseModel)
    MEMBERS(MissionDesignId, StartDescription, EndDescription, TimeLimit, MissionEventType, BackgroundId,
            EventJsonString, Title, IsSinglePlay, RewardString, RequirementString, CostString, FunctionString,
            ApprovalFlags, RequirementDescription, LastUpdatedAt, MigrationTags, ToMissionEventId)
END

// ---- Named, but read by nobody ----

DESCRIBE(MissionChoice, BaseModel)
    MEMBERS(MissionEventId, ChoiceIndex, ChoiceTitle, RewardString, CostString, ConditionalString, ShouldSaveProgress,
            ToMissionEventDesignId, RequirementString, RandomWeight, ApprovalFlags, MigrationTags, LastUpdatedAt)
END

}  // namespace SharedModel
