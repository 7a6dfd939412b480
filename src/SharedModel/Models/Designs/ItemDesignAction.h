#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// A rule that an item's AI follows by default.
struct ItemDesignAction : DesignBaseModel<ItemDesignAction> {
    int ItemDesignId = 0;
    int ItemDesignActionIndex = 0;  // its place among the rules of the item
    int ConditionTypeId = 0;
    int ActionTypeId = 0;
    RECORD
};

}  // namespace SharedModel
