#include "SharedModel/Models/Designs/CraftRecipeDesign.h"

#include "Core/Log.h"
#include "SharedModel/DesignIndex.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/ParseObjectExtension.h"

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

using RecipesOfItem = OrderedMap<int, std::vector<const CraftRecipeDesign*>>;

static RecipesOfItem IndexIngredients() {
    RecipesOfItem recipes;
    for (const CraftRecipeDesign* recipe : CraftRecipeDesign::AllDesignsList()) {
        try {
            for (const ParseObject& ingredient : recipe->Ingredients())
                recipes[ingredient.ResourceId()].push_back(recipe);
        } catch (const Core::FormatError& error) {
            Core::LogError("Recipe " + recipe->ModelId() + " cannot be read: " + error.what());
        }
    }
    return recipes;
}

const std::vector<const CraftRecipeDesign*>& CraftRecipeDesign::ListByIngredient(int itemDesignId) {
    static FromDesigns<RecipesOfItem> recipes;
    static const std::vector<const CraftRecipeDesign*> none;
    const auto* found = recipes.Get(IndexIngredients).Find(itemDesignId);
    return found ? *found : none;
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

ParseObject Recycled(const ItemDesign& design) { return design.ManufactureCostObject() / 2; }

}  // namespace SharedModel
