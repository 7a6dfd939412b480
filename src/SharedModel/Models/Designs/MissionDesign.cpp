#include "SharedModel/Models/Designs/MissionDesign.h"

#include "SharedModel/Models/Designs/MissionEvent.h"

namespace SharedModel {

DESCRIBE(MissionDesignMetadataJson)
    MEMBERS(StartingCharacterDesignIds, StartingRoomDesignIds, StartingShipDesignId)
END

DESCRIBE(MissionDesign, DesignRecord)
    MEMBERS(MissionTitle, MissionDescription, MaxAttemptsPerDay, IsSinglePlay, AvailableFrom, AvailableTo,
            AvailableEveryXDays, RequirementString, AuthorUserId, MissionDesignType, Chance, MinDurationSinceLastEvent,
            Weight, ExplorationPercentage, Flags, RequirementDescription, PlanetId, FirstMissionEventId,
            MissionEventsJson, OriginalTwee, MissionKey, Tags, Metadata)
    MEMBER(Condition, NoCopy)
    MEMBER(InstantMissionEvents, NoCopy, OmitDefault)
END

}  // namespace SharedModel
