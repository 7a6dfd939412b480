#include "SharedModel/Models/Galaxy/StarSystemMarker.h"

namespace SharedModel {

// ---- Named, but read by nobody ----

DESCRIBE(StarSystemMarker, BaseModel)
    MEMBERS(StarSystemId, FromStarSystemId, NextStarSystemId, OriginStarSystemId, OriginNextStarSystemId, MarkerFlags,
            MarkerType, UserId, CostString, RewardString, MissionDesignId, StarSystemArrivalDate, ExpiryDate,
            IsCollected, CompletionDate, MissionEventId, IsRepeatable, Title)
END

DESCRIBE(MapEvent, BaseModel)
    MEMBERS(MapEventName, MapEventType, StarSystemId, StarSystemArrivalDate, FromStarSystemId)
END

}  // namespace SharedModel
