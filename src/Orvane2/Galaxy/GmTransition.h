#pragma once
#include "Engine/Tween.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace Orvane2 {

class GmPlanetNode;
class GmStarNode;

// What lies behind the ship at home: its planet, or the stars that stream by while it sails.
class GmTransitionController : public TenvoEngine::TenvoBehaviour {
public:
    // ---- Of the scene ----
    Engine::Vector2 planetScale{1, 1};  // of the ship's planet, on the map and behind the ship

    void StartTransitionFromGalaxyToShipView() { ToggleReducePlanetVisual(false, 0); }
    void EndTransitionFromGalaxyToShipView() { ToggleReducePlanetVisual(true, 0.25); }

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    COMPONENT

private:
    float ScaleAtHome(const GmPlanetNode& planet) const;
    void ToggleReducePlanetVisual(bool isOnMap, double seconds);
    void MovePlanet(GmPlanetNode& planet, bool isOnMap, double seconds);
    Engine::Tween _planet;
    Engine::Handle<GmPlanetNode> _behindShip;
    Engine::Handle<GmStarNode> _emptied;  // whose planets are hidden, but for the ship's
};

// The hyperspace around the ship at home, while it sails: what streams by, the engine that burns high, and the hum.
class GmWarpDriveHandler : public TenvoEngine::TenvoBehaviour {
public:
    void EnableWarpDriveEffect(bool enable);

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    COMPONENT

private:
    Engine::Handle<Engine::Object> _curWarpDrive;  // while it is on
    int _goal = 0;                                 // the planet to which the ship sails
};

}  // namespace Orvane2
