#include "SharedModel/Models/Designs/RoomDesignAction.h"

namespace SharedModel {

DESCRIBE(RoomDesignAction, DesignRecord)
    MEMBERS(RoomDesignId, RoomDesignActionIndex, ConditionTypeId, ActionTypeId)
END

}  // namespace SharedModel
