#include "SharedModel/Models/Achievement.h"

namespace SharedModel {

DESCRIBE(Achievement, BaseModel)
    MEMBERS(AchievementDesignId, UserId, ProgressValue, Collected)
    MEMBER(TaskCompletedEffectPlayed, NoCopy)
END

}  // namespace SharedModel
