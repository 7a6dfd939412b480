#include "SharedModel/Models/Designs/DesignHistory.h"

namespace SharedModel {

DESCRIBE(DesignHistory, BaseModel)
    MEMBERS(DesignId, DesignName, Json, ApprovalFlags, LastUpdatedAt, UserId)
END

}  // namespace SharedModel
