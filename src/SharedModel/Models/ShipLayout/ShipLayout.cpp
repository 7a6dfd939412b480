#include "SharedModel/Models/ShipLayout/ShipLayout.h"

namespace SharedModel {

DESCRIBE(ShipLayout, LayoutRecord)
END

}  // namespace SharedModel
