#include "SharedModel/Models/AdminAudit.h"

namespace SharedModel {

DESCRIBE(AdminAudit, BaseModel)
    MEMBERS(UserId, AdminAuditType, Description, AdminAuditDate)
    MEMBER(IpAddress, Secret)
    MEMBERS(Korrin, MineralCost, GasCost, AdminAuditArgument, HelperArgument)
END

}  // namespace SharedModel
