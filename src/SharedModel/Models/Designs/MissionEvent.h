#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

ENUM(MissionEventType, Battle = 0, Adventure = 1, Story = 2, Choice = 10, Task = 12, TaskFinish = 13,
     TaskProcessing = 14, RandomChoice = 15, ConditionalSwitch = 16, GroundBattle = 17)

// An event of an instant mission.
struct MissionEvent : BaseModel {
    int MissionDesignId = 0;
    Text StartDescription = "";
    Text EndDescription = "";
    int TimeLimit = 0;
    SharedModel::MissionEventType MissionEventType = SharedModel::MissionEventType::Battle;
    std::optional<int> BackgroundId;
    Text EventJsonString = "";
    Text Title = "";
    bool IsSinglePlay = false;
    Text RewardString = "";
    Text RequirementString = "";
    Text CostString = "";
    Text FunctionString = "";
    ApprovalStatus ApprovalFlags = ApprovalStatus::NONE;
    Text RequirementDescription = "";
    DateTime LastUpdatedAt = Core::Clock::RecordTime();
    Text MigrationTags = "";
    std::optional<int> ToMissionEventId;
    RECORD
};

// ---- Named, but read by nobody ----

// A choice of such an event.
struct MissionChoice : BaseModel {
    int MissionEventId = 0;
    int ChoiceIndex = 0;
    Text ChoiceTitle = "";
    Text RewardString = "";
    Text CostString = "";
    Text ConditionalString = "";
    bool ShouldSaveProgress = false;
    std::optional<int> ToMissionEventDesignId;
    Text RequirementString;
    int RandomWeight = 0;
    ApprovalStatus ApprovalFlags = ApprovalStatus::NONE;
    Text MigrationTags = "";
    DateTime LastUpdatedAt = Core::Clock::RecordTime();
    RECORD
};

}  // namespace SharedModel
