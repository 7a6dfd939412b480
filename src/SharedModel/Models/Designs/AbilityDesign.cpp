#include "SharedModel/Models/Designs/AbilityDesign.h"

namespace SharedModel {

DESCRIBE(AbilityDesign, DesignRecord)
    MEMBER(Name) MEMBER(Description) MEMBER(Argument) MEMBER(Key) MEMBER(IconAssetId)
END

}  // namespace SharedModel
