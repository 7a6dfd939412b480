#pragma once
#include "Engine/Tween.h"
#include "Orvane2/Galaxy/GmLoaders.h"
#include "Orvane2/Galaxy/GmMarkers.h"
#include "Orvane2/Missions/MissionContentView.h"
#include "TenvoEngine/States/MultiUIStateController.h"

// A mission hoists a flag on its planet.
namespace Orvane2 {

class GmPlanetNode;

class GmMissionIndicatorUi : public Engine::Component {
public:
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> missionTypeStateController;  // 1 is told only once
    Engine::Handle<Engine::Label> missionTitle;
    std::vector<Engine::Handle<Engine::Image>> cloths;
    Engine::Handle<GmLabel> pole, title;
    Engine::Signal<GmMissionIndicatorUi&> OnIndicatorClicked;

    const SharedModel::MissionDesign& MissionDesign() const { return *_missionDesign; }
    void InitialiseWithMission(const SharedModel::MissionDesign& mission);
    void IndicatorClicked();                      // by the player, which the map hears of too
    void Select() { OnIndicatorClicked(*this); }  // by the map
    void SetChosen(bool chosen);
    void ShowTitle(bool show);
    // Where it stands on the edge of its planet: degrees from the top, to the right.
    void UpdateOffsetPosition(float degrees, double seconds);
    void StandAround(Engine::Vector2 middle, float radius);
    COMPONENT

private:
    const SharedModel::MissionDesign* _missionDesign = nullptr;
    float _degrees = 0;
    Engine::Tween _curPositionTween;
};

// Where to look for a flag that is outside the picture.
class GmOffScreenIndicatorController : public Engine::Component {
public:
    Engine::Handle<Engine::Object> arrowIcon;
    Engine::Handle<Engine::CanvasGroup> canvasGroup;
    Engine::Handle<GmSpriteLoader> planet;
    Engine::Handle<TenvoEngine::MultiUIStateControllerEx> missionTypeStateController;

    // It moves along the edge of the path, which lies on the same glass.
    void Init(GmMissionIndicatorUi& target, Engine::Object& path, GalaxyViewState view);
    void OnClickIndicator();
    void LateUpdate() override;
    // For a point from (0, 0), lower left, to (1, 1).
    static float GetPercentageAlongSpline(Engine::Vector2 point, const SplineConfig& config);
    COMPONENT

private:
    Engine::Handle<GmMissionIndicatorUi> _targetReference;
    Engine::Handle<Engine::Object> _spline;
    GalaxyViewState _targetGmViewState = GalaxyViewState::StarSystem;
};

// The open mission. There is one on the whole map.
class GmMissionCard : public Engine::Component {
public:
    Engine::Handle<MissionContentView> missionContentView;
    Engine::Handle<Engine::Object> card, line;  // from the flag to its card
    Engine::Vector2 deltaDistance{0};           // from the flag to the card's lower left corner

    void Show(GmMissionIndicatorUi& flag);
    void Close();
    void OnDiscardPanelClicked();  // by a touch beside it, or its cross
    GmMissionIndicatorUi* Flag() const { return _flag.TryGet(); }
    void LateUpdate() override;
    COMPONENT

private:
    Engine::Handle<GmMissionIndicatorUi> _flag;
    int _attempts = 0;  // of today, when it opened
};

// How many missions there are around a star.
class GmStarMissionsUi : public TenvoEngine::TenvoBehaviour {
public:
    Engine::Handle<GmStarNodeUi> star;
    Engine::Handle<Engine::Object> flag;
    Engine::Handle<Engine::Label> count;

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    COMPONENT
};

// Its places on the edge of a planet, in degrees: among the others, from near, and behind the ship.
struct GmFlagPlace {
    float InStarSystem = 0, InPlanetView = 0, AtHome = 0;
    RECORD
};

// The name of a planet, and its flags.
class GmPlanetNodeUi : public GmCanvasObject, public TenvoEngine::INotification {
public:
    Engine::Handle<Engine::Label> planetNameTxt;
    Engine::Handle<Engine::CanvasGroup> missionIndicatorContainer;  // lies over the names of all planets
    Engine::Handle<Engine::Object> touch;                           // leads to the planet
    Engine::TemplateLink gmMissionIndicatorPref, gmIndicatorOffScreenPref;
    std::vector<GmFlagPlace> flagPlaces;  // no more flags than these

    void SetGmPlanetNode(GmPlanetNode& node);
    void OnPlanetSelect();

    void UpdateOrRefreshUserMission();
    void HighlightMissionIndicatorUi(int missionDesignId);  // its flag nods
    void SetFocusMissionIndicator(int missionDesignId);     // as if it was touched
    void UpdateOrRefreshIndicatorUiPosition();              // flags hang elsewhere in each view
    void OnMissionExpandCloseClicked();                     // folds the open card

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void LateUpdate() override;
    COMPONENT

private:
    void ShowIndicators();
    float Weight() const;
    void CreateMissionIndicatorAroundPlanet(const std::vector<const SharedModel::MissionDesign*>& missions);
    void OnIndicatorClicked(GmMissionIndicatorUi& flag);
    bool Has(const GmMissionIndicatorUi* flag) const;
    const GmPlanetNode* PlanetBefore() const;
    float PlaceOf(size_t flag) const;
    void PlaceIndicators(double seconds);

    Engine::Handle<GmPlanetNode> _gmPlanetNode;
    std::vector<Engine::Handle<GmMissionIndicatorUi>> _indicators;
    Engine::Handle<GmOffScreenIndicatorController> _curOffScreenIndicator;
};

}  // namespace Orvane2
