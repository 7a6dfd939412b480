#include "Orvane2/Api/GalaxyOperations.h"

#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {

using namespace SharedModel;

AnswerTo<GoToRequest> GoToPlanet(int planetId) {
    GoToRequest request;
    request.TargetPlanetId = planetId;
    auto answer = co_await Send(std::move(request));
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    if (ship && answer.Response) {
        ship->CopyFrom(answer.Response->Ship.get());
        ship->GoToResponse = answer.Response;
    }
    co_return answer;
}

AnswerTo<SpeedUpTravellingRequest> SpeedUpTravelling(std::vector<int> reservations) {
    auto answer = co_await Send(SpeedUpTravellingRequest(), {.Reservations = std::move(reservations)});
    const std::shared_ptr<Ship> ship = DataController::Instance()->Ship();
    if (ship && answer.IsSuccess) ship->CopyFrom(answer.Response->Ship.get());
    TenvoEngine::NotificationController::Instance()->SendNotification(
        TenvoEngine::NotificationType::ShipFinishTravelling);
    co_return answer;
}

AnswerTo<GetNearbyShipsRequest> GetNearbyShips(int starSystemId) {
    GetNearbyShipsRequest request;
    request.StarSystemId = starSystemId;
    return Send(std::move(request));
}

}  // namespace Orvane2
