#include "SharedModel/Models/Designs/CraftRecipeDesign.h"

namespace SharedModel {

DESCRIBE(CraftRecipeDesign, DesignRecord)
    MEMBERS(CraftRecipeName, CraftRecipeDescription, CostString, RewardString, RequirementString)
END

}  // namespace SharedModel
