#pragma once
#include "Orvane2/Galaxy/GmConfig.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace Orvane2 {

class GmGround;
class GmMissionCard;
class GmPlanetUI;
class GmShipNode;
class GmStarConnectionLink;
class GmStarNode;
class GmStarSystemUI;

ENUM(GalaxyCanvasState, Galaxy = 0, StarSystem = 1, Planet = 2, Ship = 3)

// Builds the world of the map, and shows the panels of each view.
class GmUiController : public Engine::Component {
public:
    // ---- Of the scene ----
    float magnitueMultiply = 1;                                                       // units for each of the chart
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> galaxyViewStateController;  // by GalaxyCanvasState
    Engine::Handle<GmStarSystemUI> gmStarUI;
    Engine::Handle<GmPlanetUI> gmPlanetUI;
    Engine::Handle<GmGround> ground;
    Engine::Handle<Engine::Object> stars, links;              // they stand below these
    Engine::Handle<Engine::Object> markers;                   // on the glass
    Engine::Handle<Engine::Object> gmMissionIndicatorSpline;  // signs of what lies outside move along its edge
    Engine::Handle<Engine::Object> missionFlags;
    Engine::Handle<GmMissionCard> missionCard;

    // In this order.
    void RenderStarSystem();
    void RenderStarSystemLinkConnection();
    void RenderUserShipFloating();

    void ShowExplored();  // lamps, ways and the ground, as they are now
    void ShowSailed();    // how much of its way lies behind the ship

    const std::vector<Engine::Handle<GmStarNode>>& StarNodes() const { return _starNodes; }
    GmShipNode* ShipNode() const { return _gmShipNode.TryGet(); }
    void EnableCurDepartPlanetNodeUi(bool enable);  // the planet's name and flags behind the ship at home
    void UpdateGalaxyCanvasState(GalaxyCanvasState state);
    void UpdateLinkConnectorGroupAlpha(float alpha);
    COMPONENT

    // ---- Named, but read by nobody ----
    void EnableShipNodeUi(bool enable);

private:
    void OpenGround(double seconds);
    Engine::Routine WatchStars();      // one burns up while the ship stays, others open to a new hull
    void Celebrate(GmStarNode& star);  // it burns in full

    std::vector<Engine::Handle<GmStarNode>> _starNodes;
    std::vector<Engine::Handle<GmStarConnectionLink>> _links;
    Engine::Handle<GmShipNode> _gmShipNode;
};

}  // namespace Orvane2
