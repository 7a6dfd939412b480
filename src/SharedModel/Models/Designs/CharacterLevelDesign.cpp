#include "SharedModel/Models/Designs/CharacterLevelDesign.h"

namespace SharedModel {

DESCRIBE(CharacterLevelDesign, DesignRecord)
    MEMBERS(Level, MaxRarity, RequirementString, CostString)
END

}  // namespace SharedModel
