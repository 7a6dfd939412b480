#include "SharedModel/Models/Designs/CraftRecipeDesign.h"

#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ParseObject.h"

namespace SharedModel {

DESCRIBE(CraftRecipeDesign, DesignRecord)
    MEMBERS(CraftRecipeName, CraftRecipeDescription, CostString, RewardString, RequirementString)
END

std::vector<ParseObject> CraftRecipeDesign::Ingredients() const { return ParseObject::MultipleParse(CostString); }
ParseObject CraftRecipeDesign::Ingredient() const { return ParseObject::Parse(CostString); }
ParseObject CraftRecipeDesign::RewardItem() const { return ParseObject::Parse(RewardString); }
const ItemDesign* CraftRecipeDesign::RewardItemDesign() const {
    return ItemDesign::FindById(RewardItem().ResourceId());
}

AssetIdSet CraftRecipeDesign::GetPreloadAssetIdSet() const {
    AssetIdSet assets;
    std::vector<ParseObject> items = Ingredients();
    items.push_back(RewardItem());
    for (const ParseObject& item : items)
        if (const ItemDesign* design = ItemDesign::FindById(item.ResourceId()))
            assets.Add(design->GetPreloadAssetIdSet());
    return assets;
}

}  // namespace SharedModel
