#include "Orvane2/Galaxy/GmTransition.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Canvas/Sides.h"
#include "Engine/Effects/Particles.h"
#include "Engine/Schedule.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Cameras/CameraControllerRig.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/ShipEffectsController.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "Orvane2/Sound/SoundManager.h"
#include "SharedModel/Helpers/GalaxyHelper.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(GmTransitionController, TenvoEngine::TenvoBehaviour)
    MEMBERS(planetScale)
END

DESCRIBE_COMPONENT(GmWarpDriveHandler, TenvoEngine::TenvoBehaviour)
END

// ---- The planet behind the ship, alone ----

std::span<const NotificationType> GmTransitionController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::ShipFinishTravelling};
    return types;
}

void GmTransitionController::OnNotificationReceived(NotificationType, const std::any&) {
    if (GmController::Instance()->curGmViewState == GalaxyViewState::Ship) ToggleReducePlanetVisual(false, 2);
}

// In a narrow window the ship is smaller, and so is what hangs beside it.
static float GrowthBesideShip() {
    const Engine::Vector2 canvas = GmController::Instance()->gmUiController->markers->Rectangle().Size();
    return std::min(canvas.x / canvas.y * 9 / 16, 1.0f);
}

// Behind the middle of the ship nobody would see it.
static Engine::Vector3 AboveBow() {
    const ShipMainEntity* const ship = ShipMainEntity::OnStage();
    if (!ship) return {};
    constexpr float ToBow = 1 / 3.0f, Up = 0.4f;
    // The camera comes nearer as the ship opens.
    constexpr float Nearer = (CameraControllerRig::FarthestPan + CameraControllerRig::Farthest) / 2;
    const Engine::Vector2 size = ship->HullFrame().Size() * GmController::Instance()->ShipScaleAtHome() * Nearer;
    return {size.x * ToBow, size.y * Up + GmShipNode::Height * (1 - GrowthBesideShip()), 0};
}

// A ship fills the screen of a phone. There it hangs in the sky that the hull, the purse and the buttons leave free,
// which change sides with the language.
struct SkyOfPhone {
    static constexpr float FromEdge = 92, FromTop = 106, Radius = 44;  // in units of the canvas

    explicit SkyOfPhone(const GmController& map)
        : _canvas(map.gmUiController->markers->Rectangle().Size()),
          _side(Engine::IsMirrored(*map.gmUiController->markers) ? -1 : 1),
          _unit(2 * std::tan(glm::radians(map.gmCamera->FieldOfView) / 2) *
                map.gmGeneralConfig.cameraDistance.ShipStateValue / _canvas.y) {}
    // The camera looks at the ship.
    Engine::Vector3 PlaceOf(const GmPlanetNode& planet, const GmShipNode& ship) const {
        return ship.Object().WorldPosition() - planet.PlaceOnMap() +
               Engine::Vector3(_side * (_canvas.x / 2 - FromEdge), _canvas.y / 2 - FromTop, 0) * _unit;
    }
    float Scale(const GmPlanetNode& planet) const { return Radius * _unit * planet.Scale() / planet.Radius(); }

private:
    Engine::Vector2 _canvas;
    float _side;
    float _unit;  // of the map
};

static bool IsPhone(const GmController& map) { return map.PartSeen(GalaxyViewState::StarSystem) < 1; }

static Engine::Vector3 PlaceAtHome(const GmPlanetNode& planet) {
    const GmController& map = *GmController::Instance();
    return IsPhone(map) ? SkyOfPhone(map).PlaceOf(planet, *map.CurShipNode()) : AboveBow();
}

float GmTransitionController::ScaleAtHome(const GmPlanetNode& planet) const {
    const GmController& map = *GmController::Instance();
    if (IsPhone(map)) return SkyOfPhone(map).Scale(planet);
    constexpr int Least = 12, Most = 18;  // no mere dot, and not behind purse and buttons
    const auto scale = GmPlanetNode::ScaleOfRadius;
    return std::clamp(planet.OriginalScaler(), scale(Least), scale(Most)) * GrowthBesideShip() * planetScale.y;
}

void GmTransitionController::ToggleReducePlanetVisual(bool isOnMap, double seconds) {
    const GmController& map = *GmController::Instance();
    GmPlanetNode* const planet = map.GetCurrentDepartPlanetNode();
    // The ship may be elsewhere since then.
    if (GmStarNode* const before = _emptied.TryGet()) before->ShowAlone(nullptr);
    _emptied = {};
    const bool isSailing = PlayersShip().IsTravelling();
    if (GmPlanetNode* const left = _behindShip.TryGet(); left && (isSailing || left != planet))
        MovePlanet(*left, true, isSailing ? seconds : 0);
    if (!planet) return;
    const auto place = SharedModel::GalaxyHelper::GetShipOrbitLocation(PlayersShip());
    GmStarNode* const star = place ? map.GetSystemNodeById(place->StarSystemId) : nullptr;
    if (star && !isOnMap) star->ShowAlone(planet), _emptied = star;
    if (!isSailing) MovePlanet(*planet, isOnMap, seconds);
}

void GmTransitionController::MovePlanet(GmPlanetNode& planet, bool isOnMap, double seconds) {
    const float from = planet.Scale(), to = isOnMap ? planet.OriginalScaler() * planetScale.x : ScaleAtHome(planet);
    const Engine::Vector3 left = planet.body->Placement().Position,
                          goal = isOnMap ? planet.BodyPlace() : PlaceAtHome(planet);
    const auto move = [=, &planet](float part) {
        planet.SetScale(Engine::Lerp(from, to, part));
        planet.body->SetPosition(glm::mix(left, goal, part));
    };
    _behindShip = isOnMap ? nullptr : &planet;
    _planet.Stop();
    if (seconds == 0) return move(1);
    _planet = Engine::Tween::Value(0, 1, seconds, move, &planet.Object());
}

// ---- Hyperspace ----

std::span<const NotificationType> GmWarpDriveHandler::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {
        NotificationType::ShipUpgradeComplete, NotificationType::ShipStartTravelling,
        NotificationType::ShipFinishTravelling, NotificationType::GalaxyPreStateChange};
    return types;
}

void GmWarpDriveHandler::OnNotificationReceived(NotificationType type, const std::any&) {
    const SharedModel::Ship& record = PlayersShip();
    const int planet = record.CurrentPlanetId;
    if (type == NotificationType::ShipStartTravelling) {  // whoever sends it flies to the map, and hears none of it
        _goal = planet;
        return;
    }
    constexpr const char* Arrival = "hyperspace_end";
    const bool isSeen = GmController::Instance()->curGmViewState == GalaxyViewState::Ship;
    EnableWarpDriveEffect(isSeen && record.IsTravelling() && record.GetRemainingTimeToArrive() > 0);
    SoundManager* const sounds = SoundManager::Instance();
    if (type != NotificationType::ShipFinishTravelling) {
        if (!isSeen && sounds) sounds->StopDynamicSound(Arrival, 1);  // whoever looks elsewhere leaves it behind
        return;
    }
    if (record.IsTravelling()) return;
    // Wherever the player looks. A trip that was refused has led nowhere.
    const bool hasArrived = std::exchange(_goal, 0) == planet;
    ShipMainEntity* const ship = ShipMainEntity::OnStage();
    if (hasArrived && sounds && ship) sounds->PlayDynamicSound(Arrival, &ship->Object(), false, 0, 1);
}

void GmWarpDriveHandler::EnableWarpDriveEffect(bool enable) {
    constexpr const char* Hum = "hyperspace_loop";
    constexpr float High = 3;
    constexpr double BoostTime = 3, FadeTime = 1, TimeOfStar = 4;
    ShipMainEntity* const ship = ShipMainEntity::OnStage();
    if (!ship || enable == bool(_curWarpDrive)) return;
    if (auto* const engine = ship->ShipEffectsController()) engine->EngineBoostEffect(enable ? High : 1, BoostTime);
    SoundManager* const sounds = SoundManager::Instance();
    if (enable) {
        _curWarpDrive = &PlaceIn(ship->Object(), *GetAssetByAssetKey<Model>("WarpDrive"));
        if (sounds) sounds->PlayDynamicSound(Hum, &ship->Object(), true, FadeTime, 1);
        return;
    }
    if (sounds) sounds->StopDynamicSound(Hum, FadeTime);
    for (const auto& stars : _curWarpDrive->GetAllInChildren<Engine::ParticleSystem>()) stars->Stop();
    Engine::Schedule::CallLater(TimeOfStar, [last = std::exchange(_curWarpDrive, {})] {
        if (last) last->Destroy();
    });
}

}  // namespace Orvane2
