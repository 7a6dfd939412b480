#include "SharedModel/Models/ShipLayout/AmmoLayout.h"

namespace SharedModel {

DESCRIBE(AmmoLayout)
    MEMBERS(AmmoManufacture, Ammo, AmmoUsed, PreviousAmmoManufacture, ManufactureStartAt, ManufactureEndAt)
END

}  // namespace SharedModel
