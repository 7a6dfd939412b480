#include "Orvane2/Api/MissionOperations.h"

#include "Orvane2/Api/ResourceEvents.h"
#include "SharedModel/ModelServices.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<AcceptMissionRequest> AcceptMission(int missionDesignId) {
    AcceptMissionRequest request;
    request.MissionDesignId = missionDesignId;
    request.WaitResponse = true;
    return SendAndReport(std::move(request), "play_pve_mission");
}

AnswerTo<QueryMissionDetailRequest> QueryMission(int missionDesignId, int userMissionId) {
    QueryMissionDetailRequest request;
    request.UserMissionId = userMissionId;
    request.MissionDesignId = missionDesignId;
    request.WaitResponse = true;
    return Send(std::move(request));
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

AnswerTo<DropAllMissionRequest> DropAllMissions() { return Send(DropAllMissionRequest()); }

AnswerTo<AcceptTaskRequest> AcceptTask(int taskDesignId) {
    AcceptTaskRequest request;
    request.TaskDesignId = taskDesignId;
    auto answer = co_await Send(std::move(request));
    if (!answer.IsSuccess) TenvoEngine::AlertController::ShowErrorAlert(Translate("Accept Task"), answer.Message);
    co_return answer;
}

AnswerTo<ProgressUiObjectiveRequest> ProgressUIObjective(TargetMenuPanel targetMenuPanel) {
    ProgressUiObjectiveRequest request;
    request.TargetMenuPanel = targetMenuPanel;
    auto answer = co_await Send(std::move(request));
    if (!answer.IsSuccess)
        TenvoEngine::AlertController::ShowErrorAlert(Translate("Progress UI Objective"), answer.Message);
    co_return answer;
}

AnswerTo<CollectTaskRewardRequest> CollectTaskReward(int taskId) {
    CollectTaskRewardRequest request;
    request.TaskId = taskId;
    auto answer = co_await SendAndReport(std::move(request), "complete_task_tutorial_step");
    if (!answer.IsSuccess)
        TenvoEngine::AlertController::ShowErrorAlert(Translate("Progress UI Objective"), answer.Message);
    co_return answer;
}

AnswerTo<CollectAchievementRewardRequest> CollectAchievement(int achievementDesignId) {
    CollectAchievementRewardRequest request;
    request.AchievementDesignId = achievementDesignId;
    return Send(std::move(request));
}

}  // namespace Orvane2
