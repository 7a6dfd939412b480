#include "SharedModel/Models/Designs/FactionDesign.h"

namespace SharedModel {

DESCRIBE(FactionDesign, DesignRecord)
    MEMBERS(Name, StarSystemId, Description, StartingPlanetId)
END

}  // namespace SharedModel
