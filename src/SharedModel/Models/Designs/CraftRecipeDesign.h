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
    // The recipes that use an item, in the order of the table; one that names it twice stands twice.
    static const std::vector<const CraftRecipeDesign*>& ListByIngredient(int itemDesignId);
    AssetIdSet GetPreloadAssetIdSet() const;
    RECORD
};

// What one unit gives that is taken apart: half of what it took to make.
ParseObject Recycled(const ItemDesign& design);

}  // namespace SharedModel
