#include "SharedModel/Models/ORVTask.h"

namespace SharedModel {

DESCRIBE(ORVTask, BaseModel)
    MEMBERS(TaskDesignId, UserId, ProgressValue, ParentTaskId, TaskStatus, AcceptDate, Argument)
    MEMBER(TaskCompletedEffectPlayed, NoCopy)
END

}  // namespace SharedModel
