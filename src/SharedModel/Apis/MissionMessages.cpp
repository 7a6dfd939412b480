/*
 * Describes the mission, task and achievement messages by base and added members, and holds the
 * one check that is too long for the header. The descriptions follow the inheritance of the
 * structs, so the mission ids are named once, in MissionBasicRequest, and not again in the
 * requests built on it.
 */
#include "SharedModel/Apis/MissionMessages.h"

#include "SharedModel/Apis/BattleMessages.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/UiBlockDesign.h"
#include "SharedModel/Models/Story/StoryNode.h"

namespace SharedModel {

// A base given here has to match the one in the header; ChooseOptionRequest, for example, names
// RunningMissionRequest and lists only its character ids.
DESCRIBE(MissionBasicResponse, ApiResponseBase)
    MEMBERS(StoryNodes, MissionBattleData, GroundBattleData)
END

DESCRIBE(MissionBasicRequest, ApiRequestBase)
    MEMBERS(UserMissionId, MissionDesignId, NextNodeId)
END

DESCRIBE(RunningMissionRequest, MissionBasicRequest)
END

DESCRIBE(AcceptMissionResponse, MissionBasicResponse)
END

DESCRIBE(AcceptMissionRequest, MissionBasicRequest)
END

DESCRIBE(QueryMissionDetailResponse, MissionBasicResponse)
END

DESCRIBE(QueryMissionDetailRequest, RunningMissionRequest)
END

DESCRIBE(ChooseOptionResponse, MissionBasicResponse)
END

DESCRIBE(ChooseOptionRequest, RunningMissionRequest)
    MEMBER(SelectedCharacterIds)
END

DESCRIBE(DropMissionRequest, MissionBasicRequest)
END

DESCRIBE(DropAllMissionRequest, MissionBasicRequest)
END

DESCRIBE(AcceptTaskRequest, ApiRequestBase)
    MEMBER(TaskDesignId)
END

DESCRIBE(ProgressUiObjectiveRequest, ApiRequestBase)
    MEMBER(TargetMenuPanel)
END

DESCRIBE(CollectTaskRewardResponse, ApiResponseBase)
    MEMBER(DeletedTaskId)
END

DESCRIBE(CollectTaskRewardRequest, ApiRequestBase)
    MEMBERS(TaskId, IsRush)
END

DESCRIBE(AcceptMiningResourceTaskResponse, ApiResponseBase)
END

DESCRIBE(AcceptMiningResourceTaskRequest, ApiRequestBase)
    MEMBER(PlanetId)
END

DESCRIBE(CollectAchievementRewardResponse, ApiResponseBase)
END

DESCRIBE(CollectAchievementRewardRequest, ApiRequestBase)
    MEMBER(AchievementDesignId)
END

// ---- Named, but read by nobody ----

DESCRIBE(FakeAcceptMissionRequest, AcceptMissionRequest)
END

DESCRIBE(StartGroundBattleResponse, ApiResponseBase)
    MEMBER(Battle)
END

DESCRIBE(StartGroundBattleRequest, ChooseOptionRequest)
END

DESCRIBE(SelectGroundBattleCharactersRequest, MissionBasicRequest)
    MEMBERS(BattleId, SelectCharacterIds)
END

DESCRIBE(CollectDungeonRewardRequest, MissionBasicRequest)
END

DESCRIBE(DungeonHealRequest, MissionBasicRequest)
END

std::string SelectGroundBattleCharactersRequest::Flaw() const {
    // The first flaw found is the one returned, so this check hides the later ones; an unset
    // BattleId is 0 and stops here.
    if (BattleId < 1) return "BattleId is required";
    // Counts entries, not different characters: two ids give the message, and three pass even if
    // one is repeated.
    if (SelectCharacterIds.size() < 3) return "At least 3 characters are needed";
    // The inherited check comes last and still demands a MissionDesignId above 0. UserMissionId
    // isn't looked at, as this request doesn't come from RunningMissionRequest.
    return MissionBasicRequest::Flaw();
}

}  // namespace SharedModel
