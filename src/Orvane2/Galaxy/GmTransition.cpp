#include "Orvane2/Galaxy/GmTransition.h"

#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Services/Sounds.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/ShipEffectsController.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(GmTransitionController, TenvoEngine::TenvoBehaviour)
    MEMBERS(planetScale)
END

DESCRIBE_COMPONENT(GmWarpDriveHandler, TenvoEngine::TenvoBehaviour)
END

// ---- The planet behind the ship ----

std::span<const NotificationType> GmTransitionController::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::ShipFinishTravelling};
    return types;
}

void GmTransitionController::OnNotificationReceived(NotificationType, const std::any&) {
    if (GmController::Instance()->curGmViewState == GalaxyViewState::Ship) ToggleReducePlanetVisual(false, 2);
}

void GmTransitionController::ToggleReducePlanetVisual(bool isOnMap, double seconds) {
    GmPlanetNode* const planet = GmController::Instance()->GetCurrentDepartPlanetNode();
    if (!planet || PlayersShip().IsTravelling()) return;
    const float scale = planet->OriginalScaler() * (isOnMap ? planetScale.x : planetScale.y);
    _planet.Stop();
    if (seconds == 0) return planet->SetScale(scale);
    _planet = Engine::Tween::Value(
        planet->Scale(), scale, seconds, [planet](float now) { planet->SetScale(now); }, &planet->Object());
}

// ---- Hyperspace ----

std::span<const NotificationType> GmWarpDriveHandler::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {
        NotificationType::ShipUpgradeComplete, NotificationType::ShipStartTravelling,
        NotificationType::ShipFinishTravelling, NotificationType::GalaxyPostStateChange,
        NotificationType::GalaxyPreStateChange};
    return types;
}

void GmWarpDriveHandler::OnNotificationReceived(NotificationType type, const std::any&) {
    const GmController& map = *GmController::Instance();
    const bool isSeen =
        map.curGmViewState == GalaxyViewState::Ship && map.gmViewModeAction == ViewModeAction::PostState;
    EnableWarpDriveEffect(isSeen && PlayersShip().IsTravelling());
}

void GmWarpDriveHandler::EnableWarpDriveEffect(bool enable) {
    constexpr float High = 3;
    constexpr double BoostTime = 3;
    ShipMainEntity* const ship = ShipMainEntity::OnStage();
    if (!ship || std::exchange(_isOn, enable) == enable) return;
    if (auto* const engine = ship->ShipEffectsController()) engine->EngineBoostEffect(enable ? High : 1, BoostTime);
    if (enable && !_curWarpDrive) _curWarpDrive = &PlaceIn(ship->Object(), *GetAssetByAssetKey<Model>("WarpDrive"));
    if (_curWarpDrive) _curWarpDrive->SetActive(enable);
}

}  // namespace Orvane2
