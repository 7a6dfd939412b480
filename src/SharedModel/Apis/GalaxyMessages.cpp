/*
 * Lists the fields of the travel and nearby-ship messages for their records, with the model
 * headers included to complete the types that the message header only forward declares.
 */
#include "SharedModel/Apis/GalaxyMessages.h"

#include "SharedModel/Helpers/AStarHelper.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Message.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace SharedModel {

// Names every field of the struct: the ship, both routes, both leg times and both gate planets.
// One left out would be missing from the description.
DESCRIBE(GoToResponse, ApiResponseBase)
    MEMBERS(Ship, StarRoutes, StarSystemRoutes, ShipToExitHypergateSeconds, EntryHypergateToTargetSeconds,
            ExitHypergatePlanet, EntryHypergatePlanet)
END

DESCRIBE(GoToRequest, ApiRequestBase)
    MEMBER(TargetPlanetId)
END

DESCRIBE(SpeedUpTravellingResponse, ApiResponseBase)
    MEMBER(Ship)
END

DESCRIBE(SpeedUpTravellingRequest, ApiRequestBase)
END

DESCRIBE(GetNearbyShipsResponse, ApiResponseBase)
    MEMBERS(NearbyShips, OnlineUserCount, OfflineUserCount)
END

DESCRIBE(GetNearbyShipsRequest, ApiRequestBase)
    MEMBER(StarSystemId)
END

DESCRIBE(StarSystemUserDataUpdateResponse, MessageApiResponseBase)
    MEMBER(UserData)
END

}  // namespace SharedModel
