#pragma once
#include <optional>

#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Tween.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Galaxy/GmConfig.h"
#include "Orvane2/Galaxy/GmRails.h"
#include "TenvoEngine/Controller/NotificationController.h"

namespace SharedModel {
struct Planet;
struct StarSystem;
struct StarSystemUserData;
}  // namespace SharedModel

// What stands in the world of the map: stars, their planets, and ships.
namespace Orvane2 {

class CameraControllerRig;
class GmNeighbourUi;
class GmPlanetNode;
class GmPlanetNodeUi;
class GmShipNodeUi;
class GmStarConnectionLink;
class GmStarNodeUi;

ENUM(GmLodObjectType, Planet = 0)

// Something that opens as one comes near.
struct IGmLodObject {
    virtual ~IGmLodObject() = default;
    virtual GmLodObjectType LodObjectType() const = 0;
    virtual void UpdateLodLevel(GmLodLevel level) = 0;
};

// Grows with its distance from the camera, so that it can be read from afar.
class GmUiScaleUpdater : public Engine::Component {
public:
    float minDistance = 0, maxDistance = 1, minScale = 1, maxScale = 1;
    bool revert = false;  // shrinks instead

    float CalculateScale(float distance) const;
    void LateUpdate() override;
    COMPONENT
};

class GmStarNode : public Engine::Component {
public:
    // ---- Of the scene ----
    Engine::Handle<Engine::LayeredPicture> star;  // with a lamp
    Engine::Handle<GmRails> rails;
    Engine::Handle<GmSmallWorlds> smallWorlds;  // until one comes near
    Engine::Handle<Engine::Object> foot;        // its name hangs there

    Engine::Handle<GmStarNodeUi> gmStarNodeUi;
    std::vector<Engine::Handle<GmStarConnectionLink>> systemLinksList;
    bool Explorable = false;  // a way leads there

    const SharedModel::StarSystem& StarSystem() const { return *_starSystem; }
    void SetStarSystem(const SharedModel::StarSystem& starSystem);
    float Explored() const { return _explored; }   // from 0 to 1
    bool IsLit() const { return _explored >= 1; }  // all of it
    bool MayEnter() const;                         // the ship is good enough for it
    void ShowExplored();                           // as it is now
    bool HasChanged() const;                       // since it was shown
    Engine::Color Light() const;

    // Made when they are first asked for.
    const std::vector<Engine::Handle<GmPlanetNode>>& PlanetNodes();
    GmPlanetNode* GetPlanetNodeByPlanetId(int planetId);
    GmPlanetNode* GetHypergatePlanetNode();                                               // null where there is no gate
    GmStarConnectionLink* GetGmStarConnectionLinkByFromToId(int fromId, int toId) const;  // either way

    void SetOrbitThickness(float thickness, float duration);
    void SetGoal(bool isGoal);                   // the ship is on its way there
    void ShowAlone(const GmPlanetNode* planet);  // or all that is there, for null
    void Fold(bool isFolded, float seconds);     // down to nothing, or up again
    void ShowOnlyMissionIndicatorForPlanet(int planetId);
    void EnableAllMissionIndicator(bool enable);
    void LateUpdate() override;
    COMPONENT

private:
    void ComeNear(bool isNear);
    void ShowPlanets();

    const SharedModel::StarSystem* _starSystem = nullptr;
    std::optional<std::vector<Engine::Handle<GmPlanetNode>>> _planetNodes;
    Engine::Tween _thickness, _folding;
    float _explored = 0, _shownThickness = 1;
    bool _mayEnter = true;  // as it was shown
    bool _isNear = false, _isFolded = false, _isGoal = false;
    const GmPlanetNode* _alone = nullptr;
};

class GmPlanetNode : public TenvoEngine::TenvoBehaviour, public IGmLodObject {
public:
    Engine::Handle<GmPlanetNodeUi> gmPlanetNodeUi;
    Engine::Handle<Engine::Object> body;        // grows when the camera comes
    Engine::Handle<Engine::Object> foot;        // its name hangs there
    Engine::Handle<Engine::Object> shade;       // on the ground, away from the star
    Engine::Color normalColor, highlightColor;  // of the frame around the planet that the ship left, and its goal

    const SharedModel::Planet& Planet() const { return *_planet; }
    // A moon circles the planet of its parent.
    void SetPlanet(const SharedModel::Planet& planet, GmPlanetNode* parent);
    GmPlanetNode* ParentGmPlanetNode() const { return _parentGmPlanetNode.TryGet(); }
    float OrbitRadius() const;           // in units of the map
    Engine::Vector3 PlaceOnMap() const;  // in the world, also while its star is folded up

    float OriginalScaler() const { return _originalScaler; }
    float Scale() const;
    float Radius() const;  // as it is now
    void SetScale(float scale);
    static float ScaleOfRadius(int radius);  // for a planet of that size
    Engine::Vector3 BodyPlace() const;       // above its place on the ground

    // Near by one sees what it is made of.
    GmLodObjectType LodObjectType() const override { return GmLodObjectType::Planet; }
    void UpdateLodLevel(GmLodLevel level) override;
    void EnableTargetFrame(bool enable);

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    void OnDestroy() override;
    void OnEnable() override;
    COMPONENT

private:
    void CastShade();
    Engine::Routine LoadModel();
    Engine::Routine _loading;
    void Refresh();

    const SharedModel::Planet* _planet = nullptr;
    Engine::Handle<GmPlanetNode> _parentGmPlanetNode;
    Engine::Handle<Engine::Object> _model;
    Engine::Tween _opening;
    float _originalScaler = 1, _exterior = 1;
};

// The player's own ship, seen from outside.
class GmShipNode : public TenvoEngine::TenvoBehaviour {
public:
    static constexpr float Height = 14;  // above the ground
    Engine::Handle<GmShipNodeUi> gmShipNodeUi;

    void InvokeOnSpawn();
    // To where the ship is at present, as a view shows that: at once, or evenly in that time.
    void UpdateShipCurrentPosition(GalaxyViewState view, double seconds = 0);
    void RenderShipModel();

    std::span<const TenvoEngine::NotificationType> ListenNotificationTypes() const override;
    void OnNotificationReceived(TenvoEngine::NotificationType type, const std::any& payload) override;
    COMPONENT

private:
    void TellIfMissing(const Asset* drawing);

    Engine::Tween _sailing;
    Core::Text _drawing;  // of the hull that it shows
};

// The ship of somebody else who lies at the same planet.
class GmShipNearbyNode : public Engine::Component {
public:
    int Berth = 0;  // they moor on both sides of the planet, one after the other

    void UpdateUi(const SharedModel::StarSystemUserData& data);
    void Update() override;
    void OnDestroy() override;
    COMPONENT

private:
    std::optional<Engine::Vector3> ClearOf(const CameraControllerRig& ownShip, Engine::Vector3 berth) const;

    Engine::Handle<GmNeighbourUi> _marker;
};

}  // namespace Orvane2
