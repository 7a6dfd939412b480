#include "SharedModel/Models/Designs/Race.h"

namespace SharedModel {

DESCRIBE(Race, DesignRecord)
    MEMBERS(RaceName, Red, Green, Blue, StarSystemId, Description, StartingPlanetId)
END

}  // namespace SharedModel
