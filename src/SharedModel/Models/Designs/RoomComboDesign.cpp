#include "SharedModel/Models/Designs/RoomComboDesign.h"

namespace SharedModel {

DESCRIBE(RoomComboDesign, DesignRecord)
    MEMBERS(RoomTag1, RoomTag2, DirectionType, Distance, BonusType, BonusValue, Name, ActivationType)
END

}  // namespace SharedModel
