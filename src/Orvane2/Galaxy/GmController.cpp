#include "Orvane2/Galaxy/GmController.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "Engine/World.h"
#include "Orvane2/Api/Pushes.h"
#include "Orvane2/Galaxy/GmMarkers.h"
#include "Orvane2/Galaxy/GmMissionFlags.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Galaxy/GmTransition.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Apis/GalaxyMessages.h"
#include "SharedModel/DesignManagers/GalaxyManager.h"
#include "SharedModel/Models/Designs/MissionDesign.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/SharedUser.h"

namespace Orvane2 {

using Engine::Handle, Engine::Vector3;
using SharedModel::MissionDesign;
using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(GmController, TenvoEngine::TenvoBehaviour)
    MEMBERS(gmGeneralConfig, gmWarpEffectConfig, transparentConfig, gmUiController, gmTransitionController, gmCamera,
            gmCameraMove, gmCameraController, floatingWarpSmoothstep, floatingObjectContainer, gmShipNearbyPref)
    ACTION(GalaxyClicked)
    ACTION(WarpToGalaxyView)
    ACTION(WarpToCurrentUserStarSystemView)
    ACTION(WarpFromPlanetToStarSystemView)
    ACTION(WarpFromShipViewToStar)
    ACTION(OnButtonShipClicked)
    ACTION(OnPlanetTravelClicked)
END

static Handle<GmController> instance;
GmController* GmController::Instance() { return instance.TryGet(); }

// ---- Its life ----

void GmController::OnWake() {
    instance = this;
    Others().Galaxy = {std::shared_ptr<void>(), this};
    _galaxyMap.InitializeMapData();
}

void GmController::OnDestroy() {
    if (Others().Galaxy.get() == this) Others().Galaxy = std::make_shared<Galaxy>();
}

void GmController::OnEnable() {
    TenvoBehaviour::OnEnable();
    _pushes = {Pushes(SharedModel::WssMessageType::UserStarSystemLocation), [](const Push& push) {
                   SharedModel::GalaxyManager::AddOrUpdateUserStarSystemLocationUpdated(
                       push.Read<SharedModel::StarSystemUserDataUpdateResponse>()->UserData);
               }};
    _locations = {SharedModel::GalaxyManager::OnUserStarSystemLocationUpdated(),
                  [this](const SharedModel::StarSystemUserData& data) { OnUserStarSystemLocationUpdated(data); }};
}

void GmController::OnDisable() {
    _pushes = {};
    _locations = {};
    TenvoBehaviour::OnDisable();
}

void GmController::OnStart() {
    floatingWarpSmoothstep->OnWarpFinish.Add([this] { OnWarpFinished(); });
    gmCameraController->OnDistanceToTarget.Add([this](float distance) { OnDistanceToTarget(distance); });
    gmUiController->RenderStarSystem();
    gmUiController->RenderStarSystemLinkConnection();
    gmUiController->RenderUserShipFloating();
    _knownGoal = PlayersShip().CurrentPlanetId;
    BeginAtShip();
    MoveShipNode();
}

std::span<const NotificationType> GmController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {
        NotificationType::ShipStartTravelling, NotificationType::ShipFinishTravelling,
        NotificationType::SystemMissionClicked, NotificationType::GalaxyMissionClicked,
        NotificationType::SystemMissionIndicatorClicked};
    return types;
}

void GmController::OnNotificationReceived(NotificationType type, const std::any& payload) {
    const auto* const mission = std::any_cast<const MissionDesign*>(&payload);
    switch (type) {
        case NotificationType::ShipStartTravelling:
            _knownGoal = PlayersShip().CurrentPlanetId;
            _travelling.Stop();
            _travelling = FollowShip();
            break;
        case NotificationType::ShipFinishTravelling:
            _knownGoal = PlayersShip().CurrentPlanetId;
            _travelling.Stop();  // it may have been rushed
            MoveWorldBehindShip();
            RefreshAndRenderTravelPath();
            UpdateMissionIndicatorByGmState(curGmViewState, gmViewModeAction);
            return RefreshNearbyShip();
        case NotificationType::SystemMissionClicked:
            if (mission) HandlingMissionClickFromSystem(**mission);
            break;
        case NotificationType::GalaxyMissionClicked:
            if (mission) HandlingMissionClickFromGalaxy(**mission);
            break;
        default:  // a flag beside a star
            if (mission) HandlingMissionIndicatorClickFromSystem(**mission, false);
    }
}

// ---- What is there ----

GmStarNode* GmController::GetSystemNodeById(int starSystemId) const {
    for (const Handle<GmStarNode>& node : gmUiController->StarNodes())
        if (node->StarSystem().Id == starSystemId) return node.TryGet();
    return nullptr;
}

GmPlanetNode* GmController::GetPlanetNodeById(int planetId) const {
    const SharedModel::Planet* const planet = SharedModel::Planet::FindById(planetId);
    GmStarNode* const star = planet ? GetSystemNodeById(planet->StarSystemId) : nullptr;
    return star ? star->GetPlanetNodeByPlanetId(planetId) : nullptr;
}

GmStarNode* GmController::GetCurrentDepartStarSystemNode() const {
    return GetSystemNodeById(PlayersShip().StarSystemId);
}

GmPlanetNode* GmController::GetCurrentDepartPlanetNode() const {
    return GetPlanetNodeById(PlayersShip().CurrentPlanetId);
}

Engine::Box GmController::GetGalaxyBoundingBox() const {
    Engine::Box box{Vector3(0), Vector3(0)};
    for (const Handle<GmStarNode>& node : gmUiController->StarNodes()) box.Include(node->Object().WorldPosition());
    return box;
}

GmStarNode* GmController::GetClosestStarNodeAtCenter() const {
    const Vector3 middle = GetGalaxyBoundingBox().Center();
    const auto& nodes = gmUiController->StarNodes();
    const auto closest = std::ranges::min_element(nodes, {}, [&](const Handle<GmStarNode>& node) {
        return glm::distance(node->Object().WorldPosition(), middle);
    });
    return closest == nodes.end() ? nullptr : closest->TryGet();
}

// Names and ways fade with the distance.
void GmController::OnDistanceToTarget(float distance) {
    gmUiController->UpdateLinkConnectorGroupAlpha(transparentConfig.starLinkConnectorConfig.AlphaAt(distance));
    const float names = transparentConfig.starSystemNameConfig.AlphaAt(distance);
    for (const Handle<GmStarNode>& node : gmUiController->StarNodes())
        if (node->gmStarNodeUi) node->gmStarNodeUi->SetStarNameTransparent(names);
}

// ---- Named, but read by nobody ----

std::vector<GmPlanetNode*> GmController::GetHyperGateNodes(const std::vector<int>& starSystemIds) const {
    std::vector<GmPlanetNode*> gates;
    for (const int id : starSystemIds) {
        GmStarNode* const star = GetSystemNodeById(id);
        if (GmPlanetNode* const gate = star ? star->GetHypergatePlanetNode() : nullptr) gates.push_back(gate);
    }
    return gates;
}

int GmController::GetStarSystemExplorationTimeRemaining(int starSystemId) const {
    return static_cast<int>(SharedModel::GalaxyManager::GetStarSystemExplorationTimeRemaining(starSystemId));
}

}  // namespace Orvane2
