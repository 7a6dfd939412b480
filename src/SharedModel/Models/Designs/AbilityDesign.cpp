#include "SharedModel/Models/Designs/AbilityDesign.h"

namespace SharedModel {

DESCRIBE(AbilityDesign, DesignRecord)
    MEMBERS(Name, Description, Argument, Key, IconAssetId)
END

}  // namespace SharedModel
