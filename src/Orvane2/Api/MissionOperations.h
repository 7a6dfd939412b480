#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/MissionMessages.h"

// Missions, tasks and achievements.
namespace Orvane2 {

AnswerTo<SharedModel::AcceptMissionRequest> AcceptMission(int missionDesignId);
AnswerTo<SharedModel::QueryMissionDetailRequest> QueryMission(int missionDesignId, int userMissionId,
                                                              CallOptions options = {});
// What the option changed stays in the answer, until its story has been told.
AnswerTo<SharedModel::ChooseOptionRequest> SendSelectedOption(int missionDesignId, SharedModel::Text nextNodeId,
                                                              int userMissionId, std::vector<int> selectedCharacterIds);
AnswerTo<SharedModel::AcceptMiningResourceTaskRequest> AcceptMiningResourceTask(int planetId);
AnswerTo<SharedModel::DropMissionRequest> DropMission(int missionDesignId);

AnswerTo<SharedModel::CollectTaskRewardRequest> CollectTaskReward(int taskId);
AnswerTo<SharedModel::CollectAchievementRewardRequest> CollectAchievement(int achievementDesignId);

// ---- Named, but read by nobody ----
AnswerTo<SharedModel::DropAllMissionRequest> DropAllMissions();
AnswerTo<SharedModel::ProgressUiObjectiveRequest> ProgressUIObjective(SharedModel::TargetMenuPanel targetMenuPanel);
AnswerTo<SharedModel::AcceptTaskRequest> AcceptTask(int taskDesignId);

}  // namespace Orvane2
