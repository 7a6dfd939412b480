#include "Orvane2/Galaxy/GmTransition.h"

#include "Engine/Effects/Particles.h"
#include "Engine/Schedule.h"
#include "Orvane2/Assets/Assets.h"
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

void GmTransitionController::ToggleReducePlanetVisual(bool isOnMap, double seconds) {
    const GmController& map = *GmController::Instance();
    GmPlanetNode* const planet = map.GetCurrentDepartPlanetNode();
    // The ship may be elsewhere since then.
    if (GmStarNode* const before = _emptied.TryGet()) before->ShowAlone(nullptr);
    _emptied = {};
    if (!planet) return;
    const auto place = SharedModel::GalaxyHelper::GetShipOrbitLocation(PlayersShip());
    GmStarNode* const star = place ? map.GetSystemNodeById(place->StarSystemId) : nullptr;
    if (star && !isOnMap) star->ShowAlone(planet), _emptied = star;
    if (PlayersShip().IsTravelling()) return;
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
    const bool wasOn(_curWarpDrive);
    EnableWarpDriveEffect(isSeen && PlayersShip().IsTravelling());
    SoundManager* const sounds = SoundManager::Instance();
    if (sounds && wasOn && !_curWarpDrive && type == NotificationType::ShipFinishTravelling)
        sounds->PlayDynamicSound("hyperspace_end", &ShipMainEntity::OnStage()->Object(), false, 0, 1);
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
