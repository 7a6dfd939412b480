#include "SharedModel/Models/ShipLayout/LayoutRecord.h"

namespace SharedModel {

DESCRIBE(ShipLayoutJson)
    MEMBER(RoomLayouts)
END

}  // namespace SharedModel
