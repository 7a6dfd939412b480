#pragma once
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/States/MultiUIStateController.h"

namespace SharedModel {
struct Planet;
struct StarSystem;
}  // namespace SharedModel

// What stands beside the world in each view of the map.
namespace Orvane2 {

// Home's button to the map.
class GalaxyEntrance : public Engine::Component {
public:
    void GalaxyClicked();
    COMPONENT
};

// The way between the views: each joint is one, and a touch flies there. The whole galaxy needs charts.
class GmSpyglass : public TenvoEngine::TenvoBehaviour {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> views;  // by GalaxyCanvasState
    Engine::Handle<Engine::Object> galaxyJoint, galaxyNext;

    void ShipClicked();
    void PlanetClicked();
    void SystemClicked();
    void GalaxyClicked();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    COMPONENT
};

class GmStarSystemUI : public TenvoEngine::TenvoBehaviour {
public:
    Engine::Handle<Engine::Label> starTitle, starDesc;

    void UpdateStarSystemUi(const SharedModel::StarSystem& starSystem);
    COMPONENT
};

// The way to the planet: 0 can go, 1 on the way here, 2 on the way elsewhere, 3 is here.
class GmPlanetUI : public TenvoEngine::TenvoBehaviour {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> btnTravelState;
    Engine::Handle<Engine::Object> gmTravelButtonGo;
    Engine::Handle<Engine::Label> planetNameTxt, planetDesc, travelCost, travelTime, remainingTime, refusal;

    void UpdatePlanetUi(const SharedModel::Planet& planet);
    void UpdateTravelState();
    Engine::Routine OnTravelClicked();
    Engine::Routine OnRushClicked();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnEnable() override;
    COMPONENT

private:
    Engine::Routine CountDown();
    const SharedModel::Planet* _curPlanet = nullptr;
};

}  // namespace Orvane2
