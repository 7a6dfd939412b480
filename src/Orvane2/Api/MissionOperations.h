#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/MissionMessages.h"

// Missions, tasks and achievements.
namespace Orvane2 {

Engine::Operation<Answer<SharedModel::AcceptMissionResponse>> AcceptMission(int missionDesignId);
Engine::Operation<Answer<SharedModel::QueryMissionDetailResponse>> QueryMission(int missionDesignId, int userMissionId);
// What the option changed stays in the answer, until its story has been told.
Engine::Operation<Answer<SharedModel::ChooseOptionResponse>> SendSelectedOption(int missionDesignId,
                                                                                SharedModel::Text nextNodeId,
                                                                                int userMissionId,
                                                                                std::vector<int> selectedCharacterIds);
Engine::Operation<Answer<SharedModel::AcceptMiningResourceTaskResponse>> AcceptMiningResourceTask(int planetId);
Engine::Operation<Answer<SharedModel::MissionBasicResponse>> DropMission(int missionDesignId);
Engine::Operation<Answer<SharedModel::MissionBasicResponse>> DropAllMissions();

Engine::Operation<Answer<ApiResponseBase>> AcceptTask(int taskDesignId);
Engine::Operation<Answer<ApiResponseBase>> ProgressUIObjective(SharedModel::TargetMenuPanel targetMenuPanel);
Engine::Operation<Answer<SharedModel::CollectTaskRewardResponse>> CollectTaskReward(int taskId);
Engine::Operation<Answer<SharedModel::CollectAchievementRewardResponse>> CollectAchievement(int achievementDesignId);

}  // namespace Orvane2
