#pragma once
#include "Engine/Template.h"
#include "Orvane2/Galaxy/GmCameraMove.h"
#include "Orvane2/Galaxy/GmFlights.h"
#include "Orvane2/Galaxy/GmGalaxyMap.h"
#include "Orvane2/Galaxy/GmPlaces.h"
#include "Orvane2/Galaxy/GmUiController.h"
#include "Orvane2/Galaxy/GmViewMode.h"
#include "Orvane2/Services/Galaxy.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace SharedModel {
struct MissionDesign;
struct Planet;
struct StarSystemUserData;
}  // namespace SharedModel

namespace Orvane2 {

class GmPlanetNode;
class GmPlanetNodeUi;
class GmShipNode;
class GmShipNearbyNode;
class GmStarConnectionLink;
class GmStarNode;
class GmTransitionController;

// The map of the galaxy, which lies behind the player's ship at home: one world, seen from four distances. It knows
// what one looks at, flies the camera from view to view, and sends the ship on its way. What stands there is below it:
//
//     GmUiController (stars, ways, the own ship, panels)   GmNodes, GmLinks, GmMarkers   GmFlights, GmCameraMove
//
// Places are those of the world: X to the right, Z away, and the ground is at a height of 0.
class GmController : public TenvoEngine::TenvoBehaviour, public Galaxy {
public:
    // ---- Of the scene ----
    GmGeneralConfig gmGeneralConfig;
    GmWarpEffectConfig gmWarpEffectConfig;
    GmCameraTransparentConfig transparentConfig;
    Engine::Handle<GmUiController> gmUiController;
    Engine::Handle<GmTransitionController> gmTransitionController;
    Engine::Handle<Engine::Camera> gmCamera;  // sees the layer of the map alone
    Engine::Handle<GmCameraMove> gmCameraMove;
    Engine::Handle<GmCameraController> gmCameraController;
    Engine::Handle<GmFloatingWarpSmoothStep> floatingWarpSmoothstep;
    Engine::Handle<Engine::Object> floatingObjectContainer;  // for the ships of others
    Engine::TemplateLink gmShipNearbyPref;

    GalaxyViewState curGmViewState = GalaxyViewState::Galaxy;
    ViewModeAction gmViewModeAction = ViewModeAction::PreState;

    static GmController* Instance();  // null in other scenes
    GalaxyViewState ViewState() override { return curGmViewState; }

    // ---- What is there ----
    const ORVGalaxyMap& GalaxyMap() const { return _galaxyMap; }
    GmStarNode* GetSystemNodeById(int starSystemId) const;
    GmPlanetNode* GetPlanetNodeById(int planetId) const;  // null for a planet or a star that the map does not show
    GmStarNode* GetCurrentDepartStarSystemNode() const;   // where the ship is, or sails to
    GmPlanetNode* GetCurrentDepartPlanetNode() const;
    GmShipNode* CurShipNode() const { return gmUiController->ShipNode(); }
    GmStarNode* CurSelectedGmStarNode() const { return _curSelectedGmStarNode.TryGet(); }
    GmPlanetNode* CurSelectedGmPlanetNode() const { return _curSelectedGmPlanetNode.TryGet(); }
    Engine::Box GetGalaxyBoundingBox() const;
    GmStarNode* GetClosestStarNodeAtCenter() const;
    // Hears of every change of the view while it lives.
    void RegisterElementByState(Engine::Handle<IGmViewMode> element) { _gmElementsByState.push_back(element); }

    // ---- From view to view ----
    void StarSystemClicked(GmStarNode& node);
    void PlanetClicked(GmPlanetNode& node);
    void WarpToPlanetView(GmPlanetNode& node);
    void WarpToShipsPlanet();  // from anywhere
    void WarpToGalaxyView();
    void WarpToCurrentUserStarSystemView();
    void WarpFromPlanetToStarSystemView();
    void WarpFromPlanetToStarSystemViewAtPoint(Engine::Vector3 point);
    void WarpFromShipViewToStar();
    void WarpToShipView();
    void WarpToShipViewImmediatelyWithAction(std::function<void()> action);  // once the ship is there
    void OnButtonShipClicked();
    // Home's button: the whole galaxy for whoever has charts, else the stars around the ship.
    void GalaxyClicked();
    void LeaveStarSystem();  // to the whole galaxy, or home for whoever has no charts
    // Where the camera stands to show a point in that view, or what it is about.
    GmCameraPose PoseOf(GalaxyViewState view, Engine::Vector3 point) const;
    GmCameraPose PoseOf(GalaxyViewState view) const;
    // How large the map's ship has to be where the real one takes its place: closed, as the player's camera shows it.
    float ShipScaleAtHome() const;
    // Less than all where the screen is too low for the view.
    float PartSeen(GalaxyViewState view) const;
    bool IsCompact() const;  // there is no room for lists beside the world

    // ---- Travel ----
    // Gives whether the ship sets out. The server decides afterwards, and what it refuses is taken back.
    Engine::Operation<bool> TravelToPlanet(int planetId, bool asksFirst);
    void TravelToPlanet(int planetId) override { TravelToPlanet(planetId, true); }
    Engine::Routine OnPlanetTravelClicked();  // asks the server alone
    void RefreshAndRenderTravelPath();
    const std::vector<int>& CurrentPath() const { return _currentPath; }  // the stars of the ship's way
    // Where the ship stands on the map, as a view shows that, and where it looks.
    Engine::Vector3 GetCurrentFloatingShipPosition(GalaxyViewState view, Engine::Vector3& direction);
    // The way of the ship within a star system: what it flies there, has flown, or will.
    std::optional<GmOrbitWay> WayAround(GmStarNode& star) const;

    // ---- Others ----
    void RefreshNearbyShip();
    void EnableNearbyShipVisual(bool enable);  // where they belong

    // ---- Missions ----
    Engine::Routine OnMissionStartClicked(const SharedModel::MissionDesign* mission);
    void HandlingMissionClickFromSystem(const SharedModel::MissionDesign& mission);  // the second time it opens
    void HandlingMissionIndicatorClickFromSystem(const SharedModel::MissionDesign& mission, bool focus);
    void HandlingMissionClickFromGalaxy(const SharedModel::MissionDesign& mission);
    int LastSelectedMissionDesignId() const { return _lastSelectedMissionDesignId; }  // a further touch opens it
    void UpdateMissionIndicatorByGmState(GalaxyViewState view, ViewModeAction phase);

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnWake() override;
    void OnStart() override;
    void Update() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    COMPONENT

    // ---- Named, but read by nobody ----
    std::vector<GmPlanetNode*> GetHyperGateNodes(const std::vector<int>& starSystemIds) const;
    int GetStarSystemExplorationTimeRemaining(int starSystemId) const;  // seconds

private:
    // ---- Views (GmViews.cpp) ----
    Engine::Routine BeginAtShip();
    void SwitchCameraView(GalaxyViewState view);
    void UpdateGalaxyViewState(GalaxyViewState view, ViewModeAction phase);
    void OnWarpFinished();
    void SetFocusOnGalaxy();
    void SetFocusOnStarSystem(GmStarNode& node);
    void DoFocusOnStarSystem(GmStarNode& node, bool focus);
    void SetStarMarkers(GalaxyViewState view, ViewModeAction phase);
    void ToggleCameraRigBrain(bool isAtShip);
    void MoveWorldBehindShip();
    void PlaceCamera(const GmCameraPose& pose);
    float DistanceOf(GalaxyViewState view) const;
    void FoldFarStars();
    void ClosePlanet();
    void TogglePlanetCameraFoV(bool enable);
    Engine::Routine TrackPlanetViewCamera();
    void OnDistanceToTarget(float distance);

    // ---- Travel (GmTravel.cpp) ----
    Engine::Routine FollowShip();
    Engine::Routine MoveShipNode();
    void LeavePlanet();
    Engine::Vector3 BesidePlanet(GalaxyViewState view) const;
    Engine::Routine FetchNearbyShips();
    void ShowNearbyShips();
    void AddNewNearbyShip(const SharedModel::StarSystemUserData& data);
    void RemoveNearbyShip(int userId);
    void OnUserStarSystemLocationUpdated(const SharedModel::StarSystemUserData& data);
    void EnableHighlightStarSystemLink();
    void DisableHighlightStarSystemLink();

    ORVGalaxyMap _galaxyMap;
    Engine::Handle<GmStarNode> _curSelectedGmStarNode, _preSelectedGmStarNode;
    Engine::Handle<GmPlanetNode> _curSelectedGmPlanetNode;
    std::optional<GmCameraPose> _preGalaxyPosition;  // of the camera, before it came nearer
    Engine::Vector2 _canvas{0};                      // that the camera stands right for
    std::vector<Engine::Handle<IGmViewMode>> _gmElementsByState;
    Engine::Tween _curFoVPlanetTween;
    std::vector<int> _currentPath;
    std::vector<Engine::Handle<GmStarConnectionLink>> _highlightStarSystemLinks;
    Core::OrderedMap<int, Engine::Handle<GmShipNearbyNode>> _nearbyShips;  // by user
    bool _showsNearbyShips = true;                                         // nobody looks at an opponent
    int _lastSelectedMissionDesignId = 0;
    int _knownGoal = 0;  // the planet to which the ship was last seen to sail, or where it lay
    Engine::Routine _travelling, _nearbyRefresh, _planetTracking;
    Core::Subscription _pushes, _locations;
};

}  // namespace Orvane2
