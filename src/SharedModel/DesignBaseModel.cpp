/*
 * Describes to the record system the members that designs add to BaseModel.
 */
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

DESCRIBE(DesignRecord, BaseModel)
    MEMBERS(LastUpdatedAt, ApprovalFlags, MigrationTags)
END

}  // namespace SharedModel
