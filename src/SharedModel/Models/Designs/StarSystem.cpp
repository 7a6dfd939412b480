#include "SharedModel/Models/Designs/StarSystem.h"

namespace SharedModel {

DESCRIBE(StarSystem, DesignRecord)
    MEMBERS(StarSystemTitle, StarSystemDescription, X, Y, Z, RequirementString, ExplorationDuration,
            RequirementDescription, Metadata)
END

DESCRIBE(StarSystemLink, DesignRecord)
    MEMBERS(FromStarSystemId, ToStarSystemId, IsTwoWay, TravelTime)
END

}  // namespace SharedModel
