#include "SharedModel/Models/UserMission.h"

namespace SharedModel {

DESCRIBE(UserMission, BaseModel)
    MEMBERS(UserId, MissionDesignId, CurrentMissionEventId, IsFinished, CurrentMissionBattleId, AcceptDate,
            AttemptTimesToday, TempRewards, IsDungeonRewardCollected)
END

}  // namespace SharedModel
