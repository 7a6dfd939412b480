#include "Orvane2/Api/MissionOperations.h"

#include "Orvane2/Api/ResourceEvents.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<AcceptMissionRequest> AcceptMission(int missionDesignId) {
    AcceptMissionRequest request;
    request.MissionDesignId = missionDesignId;
    request.WaitResponse = true;
    return SendAndReport(std::move(request), "play_pve_mission");
}

AnswerTo<QueryMissionDetailRequest> QueryMission(int missionDesignId, int userMissionId, CallOptions options) {
    QueryMissionDetailRequest request;
    request.UserMissionId = userMissionId;
    request.MissionDesignId = missionDesignId;
    request.WaitResponse = true;
    return Send(std::move(request), std::move(options));
}

AnswerTo<ChooseOptionRequest> SendSelectedOption(int missionDesignId, Text nextNodeId, int userMissionId,
                                                 std::vector<int> selectedCharacterIds) {
    ChooseOptionRequest request;
    request.UserMissionId = userMissionId;
    request.MissionDesignId = missionDesignId;
    request.NextNodeId = std::move(nextNodeId);
    request.SelectedCharacterIds = std::move(selectedCharacterIds);
    request.WaitResponse = true;
    return Send(std::move(request), {.IgnoreUserImpactedData = true});
}

AnswerTo<AcceptMiningResourceTaskRequest> AcceptMiningResourceTask(int planetId) {
    AcceptMiningResourceTaskRequest request;
    request.PlanetId = planetId;
    request.WaitResponse = true;
    return Send(std::move(request));
}

AnswerTo<DropMissionRequest> DropMission(int missionDesignId) {
    DropMissionRequest request;
    request.MissionDesignId = missionDesignId;
    request.WaitResponse = true;
    return Send(std::move(request));
}

AnswerTo<CollectTaskRewardRequest> CollectTaskReward(int taskId) {
    CollectTaskRewardRequest request;
    request.TaskId = taskId;
    return SendAndReport(std::move(request), "complete_task_tutorial_step");
}

AnswerTo<CollectAchievementRewardRequest> CollectAchievement(int achievementDesignId) {
    CollectAchievementRewardRequest request;
    request.AchievementDesignId = achievementDesignId;
    return Send(std::move(request));
}

// ---- Named, but read by nobody ----

AnswerTo<DropAllMissionRequest> DropAllMissions() { return Send(DropAllMissionRequest()); }

AnswerTo<ProgressUiObjectiveRequest> ProgressUIObjective(TargetMenuPanel targetMenuPanel) {
    ProgressUiObjectiveRequest request;
    request.TargetMenuPanel = targetMenuPanel;
    return Send(std::move(request));
}

AnswerTo<AcceptTaskRequest> AcceptTask(int taskDesignId) {
    AcceptTaskRequest request;
    request.TaskDesignId = taskDesignId;
    return Send(std::move(request));
}

}  // namespace Orvane2
