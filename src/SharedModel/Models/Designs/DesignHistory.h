#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// ---- Named, but read by nobody ----

// An earlier version of a design, for those who edit them on a server.
struct DesignHistory : BaseModel {
    int DesignId = 0;
    Text DesignName = "";
    Text Json = "";
    ApprovalStatus ApprovalFlags = ApprovalStatus::NONE;
    DateTime LastUpdatedAt = Core::Clock::RecordTime();
    std::optional<int> UserId;  // the editor
    RECORD
};

}  // namespace SharedModel
