#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// The heading under which the shop and the inventory list an item.
struct ItemCategoryDesign : DesignBaseModel<ItemCategoryDesign> {
    Text Name = "";
    Text Description = "";
    std::optional<int> ParentItemCategoryDesignId;
    Text Tags;
    RECORD
};

}  // namespace SharedModel
