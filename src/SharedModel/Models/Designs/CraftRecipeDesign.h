#pragma once
#include "SharedModel/AssetIdSet.h"
#include "SharedModel/DesignBaseModel.h"

namespace SharedModel {

struct ItemDesign;
struct ParseObject;

// A recipe of the fabricator: several items become one.
struct CraftRecipeDesign : DesignBaseModel<CraftRecipeDesign> {
    Text CraftRecipeName = "";
    Text CraftRecipeDescription = "";
    Text CostString = "";
    Text RewardString = "";
    Text RequirementString;

    // One cost for each ingredient, in the order of the text.
    std::vector<ParseObject> Ingredients() const;
    // All ingredients in one cost.
    ParseObject Ingredient() const;
    ParseObject RewardItem() const;
    const ItemDesign* RewardItemDesign() const;
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD
};

}  // namespace SharedModel
