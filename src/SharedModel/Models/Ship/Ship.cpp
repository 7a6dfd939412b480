#include "SharedModel/Models/Ship/Ship.h"

namespace SharedModel {

DESCRIBE(Ship, ShipRecord)
END

}  // namespace SharedModel
