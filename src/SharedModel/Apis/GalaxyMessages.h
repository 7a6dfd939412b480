/*
 * Declares the messages that send a ship to a planet, hasten its journey and list the ships near a
 * star system, plus one update that has no request of its own. A GoToRequest adds only the target
 * planet, and its response holds the ship together with the route. ChannelMessages.h is included
 * for MessageApiResponseBase, the base of that update.
 */
#pragma once
#include "SharedModel/Apis/ChannelMessages.h"

// Travel, and whom one meets on the way.
namespace SharedModel {

struct AStarNode2D;
struct Planet;
struct Ship;
struct StarSystem;
struct StarSystemUserData;

struct GoToResponse : ApiResponseBase {
    // Qualified because the member is itself called Ship and hides the type inside the struct.
    std::shared_ptr<SharedModel::Ship> Ship;
    std::vector<std::shared_ptr<AStarNode2D>> StarRoutes;  // X is the star system
    std::vector<std::shared_ptr<StarSystem>> StarSystemRoutes;
    double ShipToExitHypergateSeconds = 0, EntryHypergateToTargetSeconds = 0;
    std::shared_ptr<Planet> ExitHypergatePlanet, EntryHypergatePlanet;
    RECORD
};
struct GoToRequest : ApiRequestBase {
    int TargetPlanetId = 0;
    REQUEST("POST", "/api/v1/galaxy/GoTo", GoToResponse)
};

struct SpeedUpTravellingResponse : ApiResponseBase {
    std::shared_ptr<SharedModel::Ship> Ship;
    RECORD
};
// Adds no fields, so nothing here says which ship is to be hastened.
struct SpeedUpTravellingRequest : ApiRequestBase {
    REQUEST("POST", "/api/v1/galaxy/SpeedUpTravelling", SpeedUpTravellingResponse)
};

struct GetNearbyShipsResponse : ApiResponseBase {
    std::vector<std::shared_ptr<StarSystemUserData>> NearbyShips;
    int64_t OnlineUserCount = 0, OfflineUserCount = 0;
    RECORD
};
struct GetNearbyShipsRequest : ApiRequestBase {
    int StarSystemId = 0;
    REQUEST("POST", "/api/v1/galaxy/GetNearbyShips", GetNearbyShipsResponse)
};

// Tells unasked where another player's ship is now.
struct StarSystemUserDataUpdateResponse : MessageApiResponseBase {
    std::shared_ptr<StarSystemUserData> UserData;
    RECORD
};

}  // namespace SharedModel
