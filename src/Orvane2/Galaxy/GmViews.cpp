#include <algorithm>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Core/Log.h"
#include "Engine/Canvas/Sides.h"
#include "Engine/Rotation.h"
#include "Engine/Schedule.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmLinks.h"
#include "Orvane2/Galaxy/GmMissionFlags.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Galaxy/GmTransition.h"
#include "Orvane2/Home/MainScene.h"
#include "Orvane2/Services/Guide.h"
#include "Orvane2/Services/Story.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/Selection.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/DesignManagers/ResearchManager.h"
#include "SharedModel/Helpers/GalaxyHelper.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/Story/TaskGuideBlock.h"
#include "TenvoEngine/Theme.h"

// From view to view: each change begins with the flight of the camera, and is done when it ends.
namespace Orvane2 {

using Engine::Handle, Engine::Vector2, Engine::Vector3;
using TenvoEngine::NotificationController, TenvoEngine::NotificationType, TenvoEngine::UiTag;

// ---- Where the camera stands ----

float GmController::PartSeen(GalaxyViewState view) const {
    const float least = gmGeneralConfig.leastHeight.GetTransitionValueByState(view);
    return least > 0 ? std::min(gmUiController->markers->Rectangle().Height / least, 1.0f) : 1;
}

bool GmController::IsCompact() const {
    return PartSeen(GalaxyViewState::Galaxy) < 1 ||
           gmUiController->markers->Rectangle().Width < gmGeneralConfig.leastWidth;
}

float GmController::DistanceOf(GalaxyViewState view) const {
    constexpr float Farthest = 1.3f;
    const float distance = gmGeneralConfig.cameraDistance.GetTransitionValueByState(view), part = PartSeen(view);
    if (part < 1) return part * distance;
    const Vector2 canvas = gmUiController->markers->Rectangle().Size();
    const float free = canvas.x + (IsCompact() ? 0 : 2 * gmGeneralConfig.pictureMiddle.x);
    const float wanted = canvas.y * gmGeneralConfig.leastShape.GetTransitionValueByState(view);
    return distance * std::clamp(wanted / free, 1.0f, Farthest);
}

GmCameraPose GmController::PoseOf(GalaxyViewState view, Vector3 point) const {
    const float distance = DistanceOf(view);
    const float tilt = gmGeneralConfig.cameraTilt.GetTransitionValueByState(view);
    const Engine::Quaternion rotation = Engine::FromAngles({tilt, 0, 0});
    // Where panels cover a part of the picture, its point lies beside the middle.
    const float height = 2 * distance * std::tan(glm::radians(gmCamera->FieldOfView) / 2);
    Vector2 aside = view == GalaxyViewState::Ship ? Vector2(0) : gmGeneralConfig.pictureMiddle;
    // On a small screen a heading lies above it, and only the panel of a planet stays beside it.
    if (IsCompact()) aside = view == GalaxyViewState::Planet ? Vector2(aside.x, -aside.y / 2) : Vector2(0, -aside.y);
    if (Engine::IsMirrored(*gmUiController->markers)) aside.x = -aside.x;  // and so have the panels
    aside *= height / gmUiController->markers->Rectangle().Height;
    return {point - rotation * Vector3(aside, distance), rotation};
}

GmCameraPose GmController::PoseOf(GalaxyViewState view) const {
    const Vector3 ship = CurShipNode()->Object().WorldPosition(), middle = gmGeneralConfig.galaxyMiddle;
    const GmStarNode* const star = CurSelectedGmStarNode();
    const GmPlanetNode* const planet = CurSelectedGmPlanetNode();
    Vector3 point = ship;
    // On a small screen the spyglass would cover the lower corner at which one begins to read.
    const float corner = Engine::IsMirrored(*gmUiController->markers) ? -50 : 50;
    if (view == GalaxyViewState::Galaxy)
        point = !IsCompact() ? middle : glm::mix(ship, middle, 0.4f) - Vector3(corner, 0, 110);
    if (view == GalaxyViewState::StarSystem && star) point = star->Object().WorldPosition();
    if (view == GalaxyViewState::Planet && planet)
        point = planet->body->WorldPosition() + gmGeneralConfig.planetWarpAnchorOffset;
    return PoseOf(view, point);
}

void GmController::PlaceCamera(const GmCameraPose& pose) {
    gmCamera->Object().SetWorldPosition(pose.Position);
    gmCamera->Object().SetWorldRotation(pose.Rotation);
}

// In a window of another size the view begins anew.
void GmController::Update() {
    const Vector2 canvas = gmUiController->markers->Rectangle().Size();
    if (gmViewModeAction != ViewModeAction::PostState || canvas == _canvas) return;
    _canvas = canvas;
    _preGalaxyPosition = {};
    PlaceCamera(PoseOf(curGmViewState));
    if (curGmViewState == GalaxyViewState::Ship) gmTransitionController->StartTransitionFromGalaxyToShipView();
}

float GmController::ShipScaleAtHome() const {
    using Rig = CameraControllerRig;
    const auto* const rig = GameScreen::Part<CameraControllerMain>();
    const ShipBaseEntity* const ship = rig ? rig->CurrentTargetShip() : nullptr;
    if (!ship) return CurShipNode()->Object().Placement().Scale.x;
    const auto unitsPerPixel = [&](float fieldOfView) {  // of something at the distance 1
        return 2 * std::tan(glm::radians(fieldOfView) / 2) / std::max(rig->mainCamera->PixelRectangle().Height, 1.0f);
    };
    const float there = unitsPerPixel(rig->mainVirtualCamera->Lens.FieldOfView);
    const Vector2 parts = ship->HullFrame().Size() / rig->FreeScreen().Size();
    const float whole = std::max(std::max(parts.x, parts.y) / there, rig->minZoomDistance);
    const float pixels = 1 / (there * whole * (Rig::FarthestPan + Rig::Farthest) / 2);  // for each unit of the ship
    return pixels * unitsPerPixel(gmCamera->FieldOfView) * gmGeneralConfig.cameraDistance.ShipStateValue;
}

// ---- Flights ----

void GmController::StarSystemClicked(GmStarNode& node) {
    if (curGmViewState == GalaxyViewState::StarSystem) return;
    _preGalaxyPosition = {gmCamera->Object().WorldPosition(), gmCamera->Object().WorldRotation()};
    floatingWarpSmoothstep->WarpTo(PoseOf(GalaxyViewState::StarSystem, node.Object().WorldPosition()));
    SetFocusOnStarSystem(node);
    SwitchCameraView(GalaxyViewState::StarSystem);
    TenvoEngine::Theme::PlaySound("Click");
}

void GmController::PlanetClicked(GmPlanetNode& node) { WarpToPlanetView(node); }

void GmController::WarpToPlanetView(GmPlanetNode& node) {
    if (_curSelectedGmPlanetNode == &node) return;
    ClosePlanet();
    _curSelectedGmPlanetNode = &node;
    floatingWarpSmoothstep->AddWarpFinishListener([this] {
        _planetTracking.Stop();
        _planetTracking = TrackPlanetViewCamera();
    });
    floatingWarpSmoothstep->WarpTo(PoseOf(GalaxyViewState::Planet));
    SwitchCameraView(GalaxyViewState::Planet);
}

void GmController::WarpToShipsPlanet() {
    GmPlanetNode* const planet = GetCurrentDepartPlanetNode();
    if (!planet) return;
    GmStarNode& star = *GetCurrentDepartStarSystemNode();
    _curSelectedGmStarNode = &star;
    star.Fold(false, 0);
    star.Object().SetScale(Vector3(1));  // the camera flies to where the planet stands now
    WarpToPlanetView(*planet);
}

void GmController::WarpFromPlanetToStarSystemView() {
    if (GmStarNode* const star = CurSelectedGmStarNode())
        WarpFromPlanetToStarSystemViewAtPoint(star->Object().WorldPosition());
}

void GmController::WarpFromPlanetToStarSystemViewAtPoint(Vector3 point) {
    GmStarNode* const star = CurSelectedGmStarNode();
    if (!star) return;
    CurShipNode()->UpdateShipCurrentPosition(GalaxyViewState::StarSystem);
    floatingWarpSmoothstep->WarpTo(PoseOf(GalaxyViewState::StarSystem, point));
    SetFocusOnStarSystem(*star);
    SwitchCameraView(GalaxyViewState::StarSystem);
}

void GmController::WarpFromShipViewToStar() {
    if (!_curSelectedGmStarNode) _curSelectedGmStarNode = GetCurrentDepartStarSystemNode();
    GmStarNode* const star = CurSelectedGmStarNode();
    if (!star) return;
    CurShipNode()->UpdateShipCurrentPosition(GalaxyViewState::StarSystem);
    floatingWarpSmoothstep->WarpTo(PoseOf(GalaxyViewState::StarSystem, star->Object().WorldPosition()));
    SetFocusOnStarSystem(*star);
    SwitchCameraView(GalaxyViewState::StarSystem);
}

void GmController::WarpToGalaxyView() {
    SetFocusOnGalaxy();
    floatingWarpSmoothstep->WarpTo(_preGalaxyPosition.value_or(PoseOf(GalaxyViewState::Galaxy)));
    SwitchCameraView(GalaxyViewState::Galaxy);
}

void GmController::WarpToCurrentUserStarSystemView() {
    GmStarNode* const star = GetCurrentDepartStarSystemNode();
    if (!star) return Core::LogError("The map does not show the star of the ship.");
    if (curGmViewState != GalaxyViewState::Ship) return StarSystemClicked(*star);
    // From home one comes to the planet there.
    const GmPlanetNode* const planet = GetCurrentDepartPlanetNode();
    const Vector3 point = planet ? planet->PlaceOnMap() : CurShipNode()->Object().WorldPosition();
    floatingWarpSmoothstep->WarpTo(PoseOf(GalaxyViewState::StarSystem, point));
    SetFocusOnStarSystem(*star);
    SwitchCameraView(GalaxyViewState::StarSystem);
}

void GmController::WarpToShipView() {
    using enum GmWarpEffectType;
    floatingWarpSmoothstep->UpdateWarpConfig(gmWarpEffectConfig.GetWarpTransitionEffect(Immediately, Fast));
    GmShipNode& ship = *CurShipNode();
    ship.UpdateShipCurrentPosition(GalaxyViewState::Ship);
    SetStarMarkers(GalaxyViewState::Galaxy, ViewModeAction::PostState);
    SwitchCameraView(GalaxyViewState::Ship);
    const float near = gmGeneralConfig.cameraDistance.ShipStateValue;
    floatingWarpSmoothstep->WarpWithBezierPath(PoseOf(GalaxyViewState::Ship), near);
    Engine::Tween::Scale(ship.Object(), Vector3(ShipScaleAtHome()), gmWarpEffectConfig.Immediately.WarpTime);
    gmTransitionController->StartTransitionFromGalaxyToShipView();
    RefreshNearbyShip();
    Others().Guide->SetGuideCondition(SharedModel::TaskGuideBlock::PlayerShipView, true);
    Others().Guide->SetGuideCondition(SharedModel::TaskGuideBlock::PlayerNonShipView, false);
}

void GmController::WarpToShipViewImmediatelyWithAction(std::function<void()> action) {
    if (curGmViewState == GalaxyViewState::Ship && !floatingWarpSmoothstep->IsInTransitionState()) return action();
    floatingWarpSmoothstep->AddWarpFinishListener(std::move(action));
    if (curGmViewState != GalaxyViewState::Ship) WarpToShipView();
}

void GmController::OnButtonShipClicked() {
    TenvoEngine::Theme::PlaySound("Click");
    if (curGmViewState != GalaxyViewState::Ship) WarpToShipView();
}

static bool HasCharts(const GmGeneralConfig& config) {
    return SharedModel::ResearchManager::HasCompletedResearch(config.galaxyResearchID);
}

void GmController::GalaxyClicked() {
    HasCharts(gmGeneralConfig) ? WarpToGalaxyView() : WarpToCurrentUserStarSystemView();
}

void GmController::LeaveStarSystem() {
    if (!HasCharts(gmGeneralConfig)) return OnButtonShipClicked();
    TenvoEngine::Theme::PlaySound("Click");
    WarpToGalaxyView();
}

// ---- A change of the view ----

static void Fade(float seconds, std::initializer_list<UiTag> in, std::initializer_list<UiTag> out) {
    TenvoEngine::UIActionGroup& display = *GameScreen::Current()->GetUIActionGroup();
    for (const UiTag tag : out) display.DoFadeOutForUiTag(seconds, tag);
    for (const UiTag tag : in) display.DoFadeInForUiTag(seconds, tag);
}

static void ShowSignsOf(GalaxyViewState view, GmUiController& display, float seconds) {
    using enum UiTag;
    switch (view) {
        case GalaxyViewState::Galaxy:
            display.UpdateGalaxyCanvasState(GalaxyCanvasState::Galaxy);
            return Fade(seconds, {GalaxyOverlayView, GalaxyView}, {StarSystemView, PlanetView});
        case GalaxyViewState::StarSystem:
            display.UpdateGalaxyCanvasState(GalaxyCanvasState::StarSystem);
            return Fade(seconds, {GalaxyOverlayView, StarSystemView}, {GalaxyView, PlanetView});
        case GalaxyViewState::Planet:
            display.UpdateGalaxyCanvasState(GalaxyCanvasState::Planet);
            return Fade(seconds, {GalaxyOverlayView, PlanetView}, {GalaxyView, StarSystemView});
        case GalaxyViewState::Ship:
            display.UpdateGalaxyCanvasState(GalaxyCanvasState::Ship);
            return Fade(seconds, {}, {GalaxyOverlayView, GalaxyView, StarSystemView, PlanetView});
    }
}

void GmController::SwitchCameraView(GalaxyViewState view) {
    _canvas = gmUiController->markers->Rectangle().Size();
    if (curGmViewState == GalaxyViewState::Ship && view != GalaxyViewState::Ship) {
        ToggleCameraRigBrain(false);
        gmTransitionController->EndTransitionFromGalaxyToShipView();
        Others().Guide->SetGuideCondition(SharedModel::TaskGuideBlock::PlayerShipView, false);
        Others().Guide->SetGuideCondition(SharedModel::TaskGuideBlock::PlayerNonShipView, true);
    }
    UpdateGalaxyViewState(view, ViewModeAction::PreState);
    if (view == GalaxyViewState::Planet) return;
    _curSelectedGmPlanetNode = {};
    gmUiController->missionCard->Close();
}

void GmController::UpdateGalaxyViewState(GalaxyViewState view, ViewModeAction phase) {
    curGmViewState = view, gmViewModeAction = phase;
    std::erase_if(_gmElementsByState, [](const auto& element) { return !element; });
    for (const Handle<IGmViewMode>& element : std::vector(_gmElementsByState))
        if (element) element->GalaxyViewModeUpdate(view, phase);

    if (phase == ViewModeAction::PreState) {
        ShowNearbyShips();
        TogglePlanetCameraFoV(view == GalaxyViewState::Planet);
        FoldFarStars();
        ShowSignsOf(view, *gmUiController, gmGeneralConfig.gmUiFadeTimeDuration);
        return NotificationController::Instance()->SendNotification(NotificationType::GalaxyPreStateChange, view);
    }
    if (view == GalaxyViewState::Ship) ToggleCameraRigBrain(true);
    UpdateMissionIndicatorByGmState(view, phase);
    NotificationController::Instance()->SendNotification(NotificationType::GalaxyPostStateChange, view);
}

void GmController::OnWarpFinished() {
    UpdateGalaxyViewState(curGmViewState, ViewModeAction::PostState);
    Others().Story->RunCachedStoryNodeList();
}

// The map's ship is as large as the real one when they take each other's place.
void GmController::ToggleCameraRigBrain(bool isAtShip) {
    MainSceneController& home = *MainSceneController::Instance();
    home.mainCamera->SetEnabled(isAtShip);
    gmCameraMove->listen = !isAtShip;
    CurShipNode()->Object().SetActive(!isAtShip);
    gmUiController->links->SetActive(!isAtShip);
    GameScreen::Current()->EnableGalaxyHideElements(isAtShip, Object());
    if (!isAtShip) {
        Engine::Object& ship = CurShipNode()->Object();
        CurShipNode()->RenderShipModel();
        const Vector3 small = ship.Placement().Scale;
        ship.SetScale(Vector3(ShipScaleAtHome()));
        Engine::Tween::Scale(ship, small, floatingWarpSmoothstep->WarpTimeDuration());
        return Selection::Pick(nullptr);
    }
    // Whoever looks for an opponent already has another camera.
    auto* const camera = GameScreen::Part<CameraControllerMain>();
    const bool isUsed = camera && TenvoEngine::GameSceneControllerExtension::CurrentCameraController() == camera;
    if (isUsed && camera->CurrentTargetShip() && camera->PanMode()) camera->PanModeEnterAnimation();
}

// From near, all others would stand on the horizon.
void GmController::FoldFarStars() {
    const bool isAtShip = curGmViewState == GalaxyViewState::Ship;
    const bool isBetweenStars = isAtShip && !SharedModel::GalaxyHelper::GetShipOrbitLocation(PlayersShip());
    const GmStarNode* const near = isBetweenStars ? nullptr
                                   : isAtShip     ? GetCurrentDepartStarSystemNode()
                                                  : CurSelectedGmStarNode();
    const bool seesAll = curGmViewState < GalaxyViewState::Planet;
    for (const Handle<GmStarNode>& node : gmUiController->StarNodes())
        node->Fold(!seesAll && node != near, floatingWarpSmoothstep->HalfWarpTimeDuration());
}

// Who arrives while at home finds the new planet behind the ship; who is still flying home, flies there.
void GmController::MoveWorldBehindShip() {
    if (curGmViewState != GalaxyViewState::Ship) return;
    if (gmViewModeAction != ViewModeAction::PostState) return WarpToShipView();
    FoldFarStars();
    ShowNearbyShips();
    CurShipNode()->UpdateShipCurrentPosition(GalaxyViewState::Ship);
    PlaceCamera(PoseOf(GalaxyViewState::Ship));
}

// ---- What one looks at ----

void GmController::SetStarMarkers(GalaxyViewState view, ViewModeAction phase) {
    for (const Handle<GmStarNode>& node : gmUiController->StarNodes())
        if (node->gmStarNodeUi)
            node->gmStarNodeUi->Object().GetOrAdd<GmElementViewController>().UpdateViewMode(view, phase);
}

void GmController::SetFocusOnGalaxy() {
    _curSelectedGmStarNode = _preSelectedGmStarNode = {};
    SetStarMarkers(GalaxyViewState::Galaxy, ViewModeAction::PreState);
}

void GmController::SetFocusOnStarSystem(GmStarNode& node) {
    SetStarMarkers(GalaxyViewState::Galaxy, ViewModeAction::PostState);
    _preSelectedGmStarNode = std::exchange(_curSelectedGmStarNode, &node);
    DoFocusOnStarSystem(node, true);
}

// Its neighbours keep their names.
void GmController::DoFocusOnStarSystem(GmStarNode& node, bool focus) {
    const GalaxyViewState view = focus ? GalaxyViewState::StarSystem : GalaxyViewState::Galaxy;
    for (const Handle<GmStarConnectionLink>& way : node.systemLinksList)
        for (const int id : {way->LinkNode().FromStarSystemNode(), way->LinkNode().ToStarSystemNode()}) {
            const GmStarNode* const end = GetSystemNodeById(id);
            if (end && end->gmStarNodeUi)
                end->gmStarNodeUi->Object().GetOrAdd<GmElementViewController>().UpdateViewMode(
                    view, ViewModeAction::PostState);
        }
}

// Who goes from planet to planet leaves the first one as it was, at once.
void GmController::ClosePlanet() {
    GmPlanetNode* const planet = CurSelectedGmPlanetNode();
    if (!planet) return;
    _planetTracking.Stop();
    TogglePlanetCameraFoV(false);
    _curFoVPlanetTween.Stop();
    planet->SetScale(planet->OriginalScaler());
}

// The planet that the camera comes to grows and opens.
void GmController::TogglePlanetCameraFoV(bool enable) {
    GmPlanetNode* const planet = CurSelectedGmPlanetNode();
    if (!planet) return;
    _curFoVPlanetTween.Stop();
    planet->UpdateLodLevel(enable ? GmLodLevel::High : GmLodLevel::Low);
    if (planet->gmPlanetNodeUi) {
        planet->gmPlanetNodeUi->UpdateOrRefreshIndicatorUiPosition();
        if (!enable) planet->gmPlanetNodeUi->OnMissionExpandCloseClicked();
    }
    constexpr float RailTime = 0.25f;
    if (GmStarNode* const star = GetSystemNodeById(planet->Planet().StarSystemId))
        star->SetOrbitThickness(enable ? 0 : 1, RailTime);
    const float time = floatingWarpSmoothstep->WarpTimeDuration();
    const auto grown = static_cast<float>(gmGeneralConfig.zoomInPlanetScale);
    _curFoVPlanetTween = Engine::Tween::Value(
        planet->Scale(), enable ? grown : planet->OriginalScaler(),
        enable ? time : time / gmGeneralConfig.zoomOutPlanetTimeScale,
        [planet](float scale) { planet->SetScale(scale); }, &planet->Object());
}

// Whoever moves far enough away sees the whole star system again.
Engine::Routine GmController::TrackPlanetViewCamera() {
    const auto distance = [this] {
        return glm::distance(gmCamera->Object().WorldPosition(), CurSelectedGmPlanetNode()->Object().WorldPosition());
    };
    if (!_curSelectedGmPlanetNode) co_return;
    const float limit = distance() + gmGeneralConfig.maxZoomOutPlanetCameraDistance;
    while (curGmViewState == GalaxyViewState::Planet && _curSelectedGmPlanetNode) {
        if (distance() >= limit)
            co_return WarpFromPlanetToStarSystemViewAtPoint(CurSelectedGmPlanetNode()->Object().WorldPosition());
        co_await Engine::Wait(0.05);
    }
}

// ---- Coming home ----

// The buttons there wait until the player has seen where they are.
Engine::Routine GmController::BeginAtShip() {
    GameScreen::Current()->EnableUiCanvas(false);
    MainSceneController::Instance()->mainCamera->SetEnabled(false);
    MainSceneController::Instance()->mainCamera->LayerMask.Bits &= ~(1 << Object().Layer());
    gmUiController->UpdateGalaxyCanvasState(GalaxyCanvasState::Ship);
    co_await Engine::Until([] {
        const auto* const rig = GameScreen::Part<CameraControllerMain>();
        return rig && rig->CurrentTargetShip();
    });
    CurShipNode()->UpdateShipCurrentPosition(GalaxyViewState::Ship);
    PlaceCamera(PoseOf(GalaxyViewState::StarSystem, CurShipNode()->Object().WorldPosition()));
    if (PlayersShip().IsTravelling())
        NotificationController::Instance()->SendNotification(NotificationType::ShipStartTravelling);
    WarpToShipView();
    RefreshAndRenderTravelPath();
    co_await Engine::Wait(1);
    if (curGmViewState == GalaxyViewState::Ship) GameScreen::Current()->EnableUiCanvas(true);  // else when they return
}

}  // namespace Orvane2
