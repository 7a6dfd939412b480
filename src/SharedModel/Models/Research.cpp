#include "SharedModel/Models/Research.h"

namespace SharedModel {

DESCRIBE(Research, BaseModel)
    MEMBERS(ShipId, ResearchDesignId, ResearchStartDate, ResearchState)
END

}  // namespace SharedModel
