#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

DESCRIBE(DesignRecord, BaseModel)
    MEMBER(LastUpdatedAt) MEMBER(ApprovalFlags) MEMBER(MigrationTags)
END

}  // namespace SharedModel
