#include "Orvane2/Galaxy/GmPanels.h"

#include <fmt/format.h>

#include "Engine/Canvas/Graphic.h"
#include "Orvane2/Alerts/GameAlerts.h"
#include "Orvane2/Api/GalaxyOperations.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/DesignManagers/GalaxyManager.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/Helpers/GalaxyHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"
#include "TenvoEngine/Alerts/AlertController.h"

namespace Orvane2 {

using SharedModel::DateTimeHelper, SharedModel::Translate;
using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(GalaxyEntrance, Engine::Component)
    ACTION(GalaxyClicked)
END

DESCRIBE_COMPONENT(GmSpyglass, TenvoEngine::TenvoBehaviour)
    MEMBERS(views, galaxyJoint, galaxyNext)
    ACTION(ShipClicked)
    ACTION(PlanetClicked)
    ACTION(SystemClicked)
    ACTION(GalaxyClicked)
END

DESCRIBE_COMPONENT(GmStarSystemUI, TenvoEngine::TenvoBehaviour)
    MEMBERS(starTitle, starDesc)
END

DESCRIBE_COMPONENT(GmPlanetUI, TenvoEngine::TenvoBehaviour)
    MEMBERS(btnTravelState, gmTravelButtonGo, planetNameTxt, planetDesc, travelCost, travelTime, remainingTime, refusal)
    ACTION(OnTravelClicked)
    ACTION(OnRushClicked)
END

// ---- From view to view ----

void GalaxyEntrance::GalaxyClicked() { GmController::Instance()->GalaxyClicked(); }

void GmSpyglass::ShipClicked() { GmController::Instance()->OnButtonShipClicked(); }
void GmSpyglass::PlanetClicked() { GmController::Instance()->WarpToShipsPlanet(); }
void GmSpyglass::SystemClicked() {
    GmController& map = *GmController::Instance();
    if (map.curGmViewState == GalaxyViewState::Planet) map.WarpFromPlanetToStarSystemView();
    else map.WarpToCurrentUserStarSystemView();
}
void GmSpyglass::GalaxyClicked() { GmController::Instance()->WarpToGalaxyView(); }

std::span<const NotificationType> GmSpyglass::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::GalaxyPreStateChange};
    return types;
}

void GmSpyglass::OnNotificationReceived(NotificationType, const std::any& payload) {
    const auto view = std::any_cast<GalaxyViewState>(payload);
    views->UpdateUIState(view == GalaxyViewState::Ship ? 3 : static_cast<int>(view), true);
    const int charts = GmController::Instance()->gmGeneralConfig.galaxyResearchID;
    if (SharedModel::ResearchManager::HasCompletedResearch(charts)) return;
    galaxyJoint->SetActive(false), galaxyNext->SetActive(false);
}

// ---- A star system ----

void GmStarSystemUI::UpdateStarSystemUi(const SharedModel::StarSystem& starSystem) {
    starTitle->SetText(starSystem.StarSystemTitle);
    starDesc->SetText(starSystem.StarSystemDescription);
}

// ---- The way to a planet ----

void GmPlanetUI::UpdatePlanetUi(const SharedModel::Planet& planet) {
    _curPlanet = &planet;
    planetNameTxt->SetText(planet.PlanetName);
    planetDesc->SetText(planet.PlanetDescription);
    UpdateTravelState();
}

void GmPlanetUI::UpdateTravelState() {
    if (!_curPlanet) return;
    enum { CanGo, OnTheWayHere, OnTheWayElsewhere, IsHere };
    const SharedModel::Ship& ship = PlayersShip();
    const bool isTravelling = ship.IsTravelling();
    if (_curPlanet->Id == ship.CurrentPlanetId) {
        remainingTime->SetText(DateTimeHelper::ToReadableDateString(ship.GetRemainingTimeToArrive()));
        return btnTravelState->UpdateUIState(isTravelling ? OnTheWayHere : IsHere, true);
    }
    const int from = isTravelling ? ship.NextStarSystemId : ship.StarSystemId;
    const auto near = SharedModel::GalaxyHelper::CalculateMissionTravel(ship, *_curPlanet);
    const double seconds =
        near ? near->DurationSecond
             : SharedModel::GalaxyManager::GetTravelTimeFromToStarSystem(from, _curPlanet->StarSystemId);
    const int jumps = near ? 0 : ship.CalculateFTLJump(_curPlanet->StarSystemId);
    btnTravelState->UpdateUIState(isTravelling ? OnTheWayElsewhere : CanGo, true);

    const bool isOpen = near || jumps > 0;
    const auto& system = SharedModel::OrBlank(SharedModel::StarSystem::FindById(_curPlanet->StarSystemId));
    const bool mayEnter = ship.IsMeetRequirement(system.RequirementString);
    refusal->SetText(isOpen     ? ""
                     : mayEnter ? Translate("No lit way leads there yet.")
                                : Translate(system.RequirementDescription.Value()));
    refusal->Object().SetActive(!isOpen);
    gmTravelButtonGo->SetActive(isOpen);
    travelCost->SetText(jumps > 0 ? fmt::format("{}x", jumps) : "");
    travelTime->SetText(isOpen ? DateTimeHelper::ToReadableDateString(seconds) : "");
}

Engine::Routine GmPlanetUI::OnTravelClicked() {
    if (_curPlanet && co_await GmController::Instance()->TravelToPlanet(_curPlanet->Id, true)) UpdateTravelState();
}

Engine::Routine GmPlanetUI::OnRushClicked() {
    const SharedModel::Ship& ship = PlayersShip();
    if (!ship.IsTravelling()) co_return;
    SharedModel::ParseObject price;
    price.AddKorrin(Player().GetKorrinNeededToSpeedUp(ship.GetRemainingTimeToArrive()));
    if (co_await ShowConfirmedResources(price, "Rush", "Do you want to be there at once?")) SpeedUpTravelling();
}

void GmPlanetUI::OnEnable() {
    TenvoBehaviour::OnEnable();
    CountDown();
}

Engine::Routine GmPlanetUI::CountDown() {
    for (;; co_await Engine::Wait(1)) UpdateTravelState();
}

std::span<const NotificationType> GmPlanetUI::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::ShipTravelRequestComplete,
                                                 NotificationType::ShipFinishTravelling};
    return types;
}

void GmPlanetUI::OnNotificationReceived(NotificationType, const std::any&) { UpdateTravelState(); }

}  // namespace Orvane2
