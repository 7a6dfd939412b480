#pragma once
#include "Core/DateTime.h"
#include "TenvoEngine/Controller/NotificationController.h"
#include "TenvoEngine/States/MultiUIStateController.h"
#include "TenvoEngine/Widgets/Costs.h"

namespace SharedModel {
struct LeagueSeason;
struct Planet;
struct StarSystem;
}  // namespace SharedModel

// What stands beside the world in each view of the map.
namespace Orvane2 {

class GmPlanetConnectionLink;

// Home's button to the map.
class GalaxyEntrance : public Engine::Component {
public:
    void GalaxyClicked();
    COMPONENT
};

// The chat of everybody, ready to write.
class GmChatEntrance : public Engine::Component {
public:
    void OnChatClicked();
    COMPONENT
};

// The way between the views: each joint is one, and a touch flies there.
class GmSpyglass : public TenvoEngine::TenvoBehaviour {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> views;  // by GalaxyCanvasState

    void ShipClicked();
    void PlanetClicked();
    void SystemClicked();
    void GalaxyClicked();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    COMPONENT
};

class GmGalaxyUI : public Engine::Component {
public:
    Engine::Handle<Engine::Label> lamps;  // how many burn in full

    void OnSystemClicked();
    void OnShipClicked();
    void OnEnable() override { CountLamps(); }
    COMPONENT

private:
    Engine::Routine CountLamps();
};

class GmStarSystemUI : public TenvoEngine::TenvoBehaviour {
public:
    Engine::Handle<Engine::Label> starTitle, starDesc;

    void UpdateStarSystemUi(const SharedModel::StarSystem& starSystem);
    void OnBackClicked();
    void ShowSailed();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    COMPONENT

private:
    void ShowWays();  // from the gate to the neighbours, and that of the ship
    GmPlanetConnectionLink& AddWay();
    std::vector<Engine::Handle<GmPlanetConnectionLink>> _ways;
    Engine::Handle<GmPlanetConnectionLink> _ownWay;  // of the ship
    const SharedModel::StarSystem* _curStarSystem = nullptr;
};

// The season of the player's league: its name, their rank, what a match costs, and how long it lasts.
class GmLeagueUserInfoUi : public TenvoEngine::TenvoBehaviour {
public:
    enum { ACTIVE = 0, INACTIVE = 1 };
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> leagueStateController;
    Engine::Handle<Engine::Label> leagueNameText, leagueSubtitlesText, leagueRankText, timeStampView;
    Engine::Handle<TenvoEngine::ResourcesCostUIController> matchCostUi;

    void UpdateInfoWithLeagueSeason(const SharedModel::LeagueSeason* season);
    void OnLeagueClicked();
    void OnWake() override;
    void OnEnable() override;
    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    COMPONENT

private:
    Engine::Routine ShowRank();
    Engine::Routine ShowSeason();
    Engine::Routine CountDown(SharedModel::DateTime end);
    Engine::Routine _countdown;
};

// A fact as a share: its name, the number, and a bar.
class GmUiHeaderCell : public Engine::Component {
public:
    Engine::Handle<Engine::Label> subHeaderTitle, headerTitle;
    Engine::Handle<Engine::Image> bar;
    void UpdateUi(std::string subTitle, std::string title, float percentBar);
    COMPONENT
};

// A planet: who lives there, what a drone finds, and the way there: 0 can go, 1 on the way here, 2 on the way
// elsewhere, 3 is here.
class GmPlanetUI : public TenvoEngine::TenvoBehaviour {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> btnTravelState;
    Engine::Handle<Engine::Label> planetNameTxt, planetDesc, travelCost, travelTime, remainingTime, refusal;
    Engine::Handle<Engine::Image> progressBar;
    Engine::Handle<Engine::Label> faction;  // who lives there
    Engine::Handle<Engine::Image> factionIcon;
    Engine::Handle<Engine::Object> people, nobody;
    Engine::Handle<GmUiHeaderCell> gas, mineral;  // how often a drone finds them

    void UpdatePlanetUi(const SharedModel::Planet& planet);
    void UpdateTravelState();
    Engine::Routine OnTravelClicked();
    void OnStarClicked();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnEnable() override;
    COMPONENT

private:
    Engine::Routine CountDown();
    void ShowFacts();
    const SharedModel::Planet* _curPlanet = nullptr;
};

}  // namespace Orvane2
