#include "SharedModel/Models/Designs/DesignHistory.h"

namespace SharedModel {

// ---- Named, but read by nobody ----

DESCRIBE(DesignHistory, BaseModel)
    MEMBERS(DesignId, DesignName, Json, ApprovalFlags, LastUpdatedAt, UserId)
END

}  // namespace SharedModel
