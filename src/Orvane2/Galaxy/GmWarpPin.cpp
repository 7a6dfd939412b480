#include "Orvane2/Galaxy/GmWarpPin.h"

#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmLabels.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(GmFloatingWarpPin, GmCanvasObject)
    MEMBERS(titleText)
    ACTION(OnClickWrap)
END

void GmFloatingWarpPin::LateUpdate() {
    constexpr Engine::Rectangle Sign{-22, -36, 44, 60};
    const GmController& map = *GmController::Instance();
    GmPlanetNode* const goal = PlayersShip().IsTravelling() ? map.GetCurrentDepartPlanetNode() : nullptr;
    const bool isOnMap = map.curGmViewState != GalaxyViewState::Ship;
    const bool isAway = isOnMap && goal && goal != map.CurSelectedGmPlanetNode();
    if (isAway && floatingTarget != &*goal->body) titleText->SetText(goal->Planet().PlanetName);
    floatingTarget = isAway ? goal->body : nullptr;
    const bool arePlanetsNamed = map.curGmViewState != GalaxyViewState::Galaxy;
    titleText->Object().SetActive(!arePlanetsNamed);
    RefreshVisualDisplay();
    name->StandBeside(Sign);
}

void GmFloatingWarpPin::OnClickWrap() { GmController::Instance()->WarpToShipsPlanet(); }

}  // namespace Orvane2
