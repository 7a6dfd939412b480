#pragma once
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

// The categories that the game knows by their ids.
ENUM(ItemCategoryDesignType, Gears = 1, Weapon = 2, Pet = 7, Other = 18, Module = 22)

// The heading under which the shop and the inventory list an item.
struct ItemCategoryDesign : DesignBaseModel<ItemCategoryDesign> {
    Text Name = "";
    Text Description = "";
    std::optional<int> ParentItemCategoryDesignId;
    Text Tags;
    RECORD
};

}  // namespace SharedModel
