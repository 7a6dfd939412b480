#include "SharedModel/Models/Designs/CharacterStatDesign.h"

namespace SharedModel {

DESCRIBE(CharacterStatDesign, DesignRecord)
    MEMBERS(Name, ShortName, Description, MinimumRange, MaximumRange, RangeType, ValuePerPoint, StatusType,
            ShortDescription, LongDescription)
END

}  // namespace SharedModel
