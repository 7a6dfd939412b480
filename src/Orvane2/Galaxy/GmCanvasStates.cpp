#include "Engine/Canvas/Canvas.h"
#include "Engine/Template.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmMarkers.h"
#include "Orvane2/Galaxy/GmMissionFlags.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Galaxy/GmPanels.h"
#include "Orvane2/Galaxy/GmUiController.h"

namespace Orvane2 {

void GmUiController::RenderUserShipFloating() {
    _gmShipNode = &Engine::Template::Load("Galaxy/Ship")->Instantiate<GmShipNode>(stars.TryGet());
    _gmShipNode->Object().SetLayer(stars->Layer());
    Engine::Template::Load("Galaxy/ShipMarker")
        ->Instantiate<GmShipNodeUi>(markers.TryGet())
        .SetGmShipNode(*_gmShipNode);
    _gmShipNode->InvokeOnSpawn();
}

void GmUiController::EnableCurDepartPlanetNodeUi(bool enable) {
    if (!enable) missionCard->Close();  // its story would begin beside what hides the flags
    missionFlags->SetActive(enable);
    markers->Get<Engine::CanvasGroup>()->SetAlpha(enable ? 1 : 0);  // the planet's name
}

void GmUiController::UpdateGalaxyCanvasState(GalaxyCanvasState state) {
    const GmController& map = *GmController::Instance();
    galaxyViewStateController->UpdateUIState(static_cast<int>(state), true);
    if (state == GalaxyCanvasState::StarSystem && map.CurSelectedGmStarNode())
        gmStarUI->UpdateStarSystemUi(map.CurSelectedGmStarNode()->StarSystem());
    if (state == GalaxyCanvasState::Planet && map.CurSelectedGmPlanetNode())
        gmPlanetUI->UpdatePlanetUi(map.CurSelectedGmPlanetNode()->Planet());
}

// ---- Named, but read by nobody ----

void GmUiController::EnableShipNodeUi(bool enable) { _gmShipNode->gmShipNodeUi->Object().SetActive(enable); }

}  // namespace Orvane2
