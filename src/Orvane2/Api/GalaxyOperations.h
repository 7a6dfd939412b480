#pragma once
#include "Orvane2/Api/ApiController.h"
#include "SharedModel/Apis/GalaxyMessages.h"

// Travel, and whom one meets on the way.
namespace Orvane2 {

// The ship then holds the answer, where the map reads the way.
AnswerTo<SharedModel::GoToRequest> GoToPlanet(int planetId);
// Tells everybody that the journey has ended, also where the server refused: whoever waits for its end goes on.
AnswerTo<SharedModel::SpeedUpTravellingRequest> SpeedUpTravelling(std::vector<int> reservations);
AnswerTo<SharedModel::GetNearbyShipsRequest> GetNearbyShips(int starSystemId);

}  // namespace Orvane2
