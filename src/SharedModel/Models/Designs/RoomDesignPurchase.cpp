#include "SharedModel/Models/Designs/RoomDesignPurchase.h"

namespace SharedModel {

DESCRIBE(RoomDesignPurchase, DesignRecord)
    MEMBERS(RoomDesignId, Level, Quantity, AvailabilityMask, RequirementString)
END

}  // namespace SharedModel
