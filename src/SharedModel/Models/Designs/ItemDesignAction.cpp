#include "SharedModel/Models/Designs/ItemDesignAction.h"

namespace SharedModel {

DESCRIBE(ItemDesignAction, DesignRecord)
    MEMBERS(ItemDesignId, ItemDesignActionIndex, ConditionTypeId, ActionTypeId)
END

}  // namespace SharedModel
