/*
 * Carries a mission from acceptance through its choices to its end, and covers the smaller calls
 * for tasks and achievements. Mission requests share their ids through MissionBasicRequest, and
 * most answers share the next nodes or battle through MissionBasicResponse. Flaw() is the check on
 * a filled request: it returns an empty string if nothing is wrong, or else a text that says what
 * is missing. Derived requests tighten, replace or drop the inherited check.
 */
#pragma once
#include "SharedModel/Apis/ApiBase.h"

// Missions, which go from one story node to the next, and the tasks and achievements that bring rewards.
namespace SharedModel {

struct Battle;
struct OfflineMatchMakingResponse;
struct StoryNode;
// Giving the underlying type makes the enum complete, so a request can hold it by value without
// its header. The full definition must use int as well.
enum class TargetMenuPanel : int;

struct MissionBasicResponse : ApiResponseBase {
    // Empty unless filled, just as the two battle pointers below are null unless set, so a reader
    // has to test which of them came.
    std::vector<std::shared_ptr<StoryNode>> StoryNodes;  // what follows
    // The battle that follows instead.
    std::shared_ptr<OfflineMatchMakingResponse> MissionBattleData, GroundBattleData;
    RECORD
};
struct MissionBasicRequest : ApiRequestBase {
    int UserMissionId = 0, MissionDesignId = 0;
    Text NextNodeId;

    // Ids start at 1 as far as this check goes: the default 0 counts as not set, and so does a
    // negative value.
    std::string Flaw() const override { return MissionDesignId > 0 ? "" : "MissionDesignId is required"; }
    RECORD
};
// About a mission that the player has accepted.
struct RunningMissionRequest : MissionBasicRequest {
    // Tests the accepted mission first, then the design. With both at 0 the text is about
    // UserMissionId; with UserMissionId 12 and MissionDesignId 0 it is the one from the base.
    std::string Flaw() const override {
        return UserMissionId > 0 ? MissionBasicRequest::Flaw() : "UserMissionId is required.";
    }
    RECORD
};

struct AcceptMissionResponse : MissionBasicResponse {
    RECORD
};
struct AcceptMissionRequest : MissionBasicRequest {
    REQUEST("POST", "/api/v1/Mission/AcceptMission", AcceptMissionResponse)
};

struct QueryMissionDetailResponse : MissionBasicResponse {
    RECORD
};
struct QueryMissionDetailRequest : RunningMissionRequest {
    REQUEST("POST", "/api/v1/Mission/QueryMissionDetail", QueryMissionDetailResponse)
};

// The flag is set in the constructor, so it holds for every answer of this type. Other mission
// answers, built straight on MissionBasicResponse, don't get it from here.
struct ChooseOptionResponse : MissionBasicResponse {
    // What the option changed shows when its story has been told.
    ChooseOptionResponse() { IgnoreUserImpactedData = true; }
    RECORD
};
struct ChooseOptionRequest : RunningMissionRequest {
    std::vector<int> SelectedCharacterIds;
    REQUEST("POST", "/api/v1/Mission/ChooseOption", ChooseOptionResponse)
};

struct DropMissionRequest : MissionBasicRequest {
    REQUEST("POST", "/api/v1/Mission/DropMission", MissionBasicResponse)
};
struct DropAllMissionRequest : MissionBasicRequest {
    // Without this override the base would refuse the request, since its MissionDesignId stays 0.
    std::string Flaw() const override { return ""; }  // names no mission
    REQUEST("POST", "/api/v1/Mission/DropAllMission", MissionBasicResponse)
};

// ---- Tasks ----

struct AcceptTaskRequest : ApiRequestBase {
    int TaskDesignId = 0;

    std::string Flaw() const override { return TaskDesignId > 0 ? "" : "TaskDesignId is required"; }
    REQUEST("POST", "/api/v1/Task/AcceptTask", ApiResponseBase)
};
struct ProgressUiObjectiveRequest : ApiRequestBase {
    // The braces give the value 0 even though the enumerators aren't known here.
    SharedModel::TargetMenuPanel TargetMenuPanel{};  // that the player has found
    REQUEST("POST", "/api/v1/Task/ProgressUiObjective", ApiResponseBase)
};

struct CollectTaskRewardResponse : ApiResponseBase {
    int DeletedTaskId = 0;
    RECORD
};
struct CollectTaskRewardRequest : ApiRequestBase {
    int TaskId = 0;
    // Has three states: unset is not the same as false, so test has_value() before reading it.
    std::optional<bool> IsRush;

    std::string Flaw() const override { return TaskId > 0 ? "" : "TaskId is required"; }
    REQUEST("POST", "/api/v1/Task/CollectTaskReward", CollectTaskRewardResponse)
};

struct AcceptMiningResourceTaskResponse : ApiResponseBase {
    RECORD
};
struct AcceptMiningResourceTaskRequest : ApiRequestBase {
    int PlanetId = 0;
    REQUEST("POST", "/api/v1/task/AcceptMiningResourceTask", AcceptMiningResourceTaskResponse)
};

struct CollectAchievementRewardResponse : ApiResponseBase {
    RECORD
};
struct CollectAchievementRewardRequest : ApiRequestBase {
    int AchievementDesignId = 0;

    std::string Flaw() const override { return AchievementDesignId > 0 ? "" : "Design id is required."; }
    REQUEST("GET", "/api/v1/Achievement/CollectAchievementReward", CollectAchievementRewardResponse)
};

// ---- Named, but read by nobody ----
struct FakeAcceptMissionRequest : AcceptMissionRequest {
    REQUEST("POST", "/api/v1/Mission/FakeAcceptMission", ApiResponseBase)
};

struct StartGroundBattleResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Battle> Battle;
    RECORD
};
struct StartGroundBattleRequest : ChooseOptionRequest {
    // Goes to the same path as ChooseOptionRequest but names another answer, one that holds a
    // Battle and isn't built on ChooseOptionResponse, so the flag set in that constructor isn't
    // set here.
    REQUEST("POST", "/api/v1/Mission/ChooseOption", StartGroundBattleResponse)
};
struct SelectGroundBattleCharactersRequest : MissionBasicRequest {
    int BattleId = 0;
    std::vector<int> SelectCharacterIds;

    std::string Flaw() const override;
    REQUEST("POST", "/api/v1/Mission/SelectGroundBattleCharactersR", ApiResponseBase)
};

struct CollectDungeonRewardRequest : MissionBasicRequest {
    REQUEST("POST", "/api/v1/Mission/CollectDungeonReward", ApiResponseBase)
};
struct DungeonHealRequest : MissionBasicRequest {
    // Replaces the inherited check instead of adding to it: UserMissionId 12 with MissionDesignId
    // 0 passes here, though MissionBasicRequest would refuse it.
    std::string Flaw() const override { return UserMissionId > 0 ? "" : "UserMissionId is required."; }
    REQUEST("POST", "/api/v1/Mission/DungeonHeal", ApiResponseBase)
};

}  // namespace SharedModel
