#include "Orvane2/Galaxy/GmNodes.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "Engine/Rotation.h"
#include "Engine/Template.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmLinks.h"
#include "Orvane2/Galaxy/GmLoaders.h"
#include "Orvane2/Galaxy/GmMissionFlags.h"
#include "Orvane2/Galaxy/GmPlaces.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "SharedModel/DesignManagers/GalaxyManager.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/Ship/Ship.h"

namespace Orvane2 {

using Engine::Color, Engine::Handle, Engine::Vector3;
using SharedModel::PlanetType;
using TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(GmUiScaleUpdater, Engine::Component)
    MEMBERS(minDistance, maxDistance, minScale, maxScale, revert)
END

DESCRIBE_COMPONENT(GmStarNode, Engine::Component)
    MEMBERS(star, rails, smallWorlds, foot)
END

DESCRIBE_COMPONENT(GmPlanetNode, TenvoEngine::TenvoBehaviour)
    MEMBERS(body, foot, shade, normalColor, highlightColor)
END

// In the view of its star system. The large ones would fill it if they kept their share.
static float RadiusOf(int radius) { return 4.6f * std::sqrt(static_cast<float>(std::max(radius, 1))); }
static float RadiusOf(const SharedModel::Planet& planet) { return RadiusOf(planet.Radius); }

constexpr float Largest = 68;  // the radius of the planet that one looks at

static float UnitsOfOrbit() { return GmController::Instance()->gmGeneralConfig.radiusScaleFactor; }

static float DistanceFromCamera(const Engine::Object& object) {
    return glm::distance(GmController::Instance()->gmCamera->Object().WorldPosition(), object.WorldPosition());
}

// ---- GmUiScaleUpdater ----

float GmUiScaleUpdater::CalculateScale(float distance) const {
    if (minDistance >= maxDistance) return minScale;
    const float part = std::clamp((distance - minDistance) / (maxDistance - minDistance), 0.0f, 1.0f);
    return Engine::Lerp(minScale, maxScale, revert ? 1 - part : part);
}

void GmUiScaleUpdater::LateUpdate() {
    const float scale = CalculateScale(DistanceFromCamera(Object()));
    if (std::abs(scale - Object().Placement().Scale.x) > 1e-4f) Object().SetScale(Vector3(scale));
}

// ---- GmStarNode ----

// What a star is drawn with. A host may send null for it, or name a drawing that is not there: then it is a plain lamp.
static const auto& LookOf(const SharedModel::StarSystem& starSystem) {
    return SharedModel::OrBlank(starSystem.Metadata.get());
}

Color GmStarNode::Light() const {
    return ORVColor::ConvertToColor(LookOf(*_starSystem).EllipticalColor.Value()).value_or(*Color::Parse("Lamp"));
}

bool GmStarNode::MayEnter() const {
    const std::shared_ptr<SharedModel::Ship> ship = SharedModel::Services().Client->Ship();
    return !ship || ship->IsMeetRequirement(_starSystem->RequirementString);
}

void GmStarNode::SetStarSystem(const SharedModel::StarSystem& starSystem) {
    _starSystem = &starSystem;
    Object().Name = starSystem.StarSystemTitle.Value();
    if (const Asset* const own = Asset::FindById(LookOf(starSystem).EllipticalMainTexAssetId))
        star->SetPicture(PictureOf(own));
    SetSortingLayer(star->Object(), SortingLayerAt(Object().WorldPosition()));

    std::vector<float> orbits;
    std::vector<GmSmallWorlds::World> worlds;
    for (const SharedModel::Planet* const planet : SharedModel::Planet::GetPlanetByStarSystemId(starSystem.Id)) {
        if (planet->ParentPlanetId) continue;
        const float orbit = UnitsOfOrbit() * static_cast<float>(planet->OrbitDistance);
        if (!std::ranges::count(orbits, orbit)) orbits.push_back(orbit);
        const bool isGate = planet->PlanetType == PlanetType::PlanetGateway;
        worlds.push_back(
            {OnCircle(orbit, static_cast<float>(planet->OrbitDegree.value_or(0))),
             isGate ? 10 : RadiusOf(*planet) * 0.62f,
             planet->Metadata ? ORVColor::ConvertToColor(planet->Metadata->Color.Value()).value_or(Color{}) : Color{},
             isGate});
    }
    rails->SetOrbits(std::move(orbits));
    smallWorlds->SetWorlds(std::move(worlds));
    ShowExplored();
}

static float ExploredPart(const SharedModel::StarSystem& starSystem) {
    return static_cast<float>(SharedModel::GalaxyManager::GetStarSystemExploredPercentage(starSystem.Id)) / 100;
}

// A lamp that burns a little brighter is not worth a new map.
bool GmStarNode::HasChanged() const {
    const float explored = ExploredPart(*_starSystem);
    return std::abs(explored - _explored) >= 0.01f || (explored >= 1 && _explored < 1) || MayEnter() != _mayEnter;
}

void GmStarNode::ShowExplored() {
    _explored = ExploredPart(*_starSystem);
    const bool mayEnter = _mayEnter = MayEnter();
    auto& lamp = *star->Object().Get<Engine::Lamp>();
    lamp.Light = mayEnter ? _explored : 0;
    // Out, it stands in the light of the moon; what may not be entered is a drawing in chalk.
    static const auto chalk = [] {
        const Color paper = *Color::Parse("#0A0E1A");
        return std::make_shared<Engine::Material>(
            Engine::Material{"Chalk", {{Engine::ShaderProperty("_Paper"), {paper.R, paper.G, paper.B, 1}}}});
    }();
    static const Color moonlit = *Color::Parse("#7088E0");
    star->SetMaterial(mayEnter ? nullptr : chalk);
    star->SetColor(mayEnter ? Lerp(moonlit, {}, std::min(_explored * 2, 1.0f)) : *Color::Parse("#7C8FC8"));
    rails->SetExplored(_explored, Light());
    // The name hangs below the circle that shows how far it is explored.
    foot->SetPosition({0, 0, _explored > 0 && _explored < 1 ? -135.0f : -50.0f});
    if (gmStarNodeUi) gmStarNodeUi->UpdateUi();
    rails->Object().SetActive(_explored > 0 || _isGoal);
    smallWorlds->Object().SetActive(!_isNear && _explored > 0);
}

const std::vector<Handle<GmPlanetNode>>& GmStarNode::PlanetNodes() {
    if (_planetNodes) return *_planetNodes;
    _planetNodes.emplace();
    const auto* const pattern = Engine::Template::Load("Galaxy/PlanetNode");
    const auto planets = SharedModel::Planet::GetPlanetByStarSystemId(_starSystem->Id);
    const auto add = [&](const SharedModel::Planet& planet, GmPlanetNode* parent) {
        auto& node = pattern->Instantiate<GmPlanetNode>(&Object());
        node.Object().SetLayer(Object().Layer());
        node.SetPlanet(planet, parent);
        Engine::Object* const markers = GmController::Instance()->gmUiController->markers.TryGet();
        auto& marker = Engine::Template::Load("Galaxy/PlanetMarker")->Instantiate<GmPlanetNodeUi>(markers);
        marker.floatingTarget = node.foot;
        marker.SetGmPlanetNode(node);
        _planetNodes->emplace_back(&node);
    };
    for (const SharedModel::Planet* const planet : planets)
        if (!planet->ParentPlanetId) add(*planet, nullptr);
    for (const SharedModel::Planet* const planet : planets)
        if (planet->ParentPlanetId) add(*planet, GetPlanetNodeByPlanetId(*planet->ParentPlanetId));
    ShowPlanets();  // somebody may ask for them while the star is far away
    return *_planetNodes;
}

GmPlanetNode* GmStarNode::GetPlanetNodeByPlanetId(int planetId) {
    for (const Handle<GmPlanetNode>& node : PlanetNodes())
        if (node->Planet().Id == planetId) return node.TryGet();
    return nullptr;
}

GmPlanetNode* GmStarNode::GetHypergatePlanetNode() {
    for (const Handle<GmPlanetNode>& node : PlanetNodes())
        if (node->Planet().PlanetType == PlanetType::PlanetGateway) return node.TryGet();
    return nullptr;
}

GmStarConnectionLink* GmStarNode::GetGmStarConnectionLinkByFromToId(int fromId, int toId) const {
    for (const Handle<GmStarConnectionLink>& link : systemLinksList) {
        const StarSystemLinkNode& ends = link->LinkNode();
        const std::pair pair(ends.FromStarSystemNode(), ends.ToStarSystemNode());
        if (pair == std::pair(fromId, toId) || pair == std::pair(toId, fromId)) return link.TryGet();
    }
    return nullptr;
}

void GmStarNode::SetOrbitThickness(float thickness, float duration) {
    _thickness.Stop();
    _thickness = Engine::Tween::Value(
        _shownThickness, thickness, duration, [this](float now) { rails->SetThickness(_shownThickness = now); },
        &Object());
    _thickness.Ease(Engine::Easing::Linear);
}

void GmStarNode::SetGoal(bool isGoal) {
    _isGoal = isGoal;
    rails->SetGoal(isGoal);
    rails->Object().SetActive(_explored > 0 || _isGoal);
}

// Its planets take the place of the small balls.
void GmStarNode::ComeNear(bool isNear) {
    if (std::exchange(_isNear, isNear) == isNear) return;
    smallWorlds->Object().SetActive(!isNear && _explored > 0);
    ShowPlanets();
}

void GmStarNode::ShowAlone(const GmPlanetNode* planet) {
    _alone = planet;
    SetOrbitThickness(planet ? 0 : 1, 0.25f);
    star->Object().SetActive(!planet);
    ShowPlanets();
}

void GmStarNode::Fold(bool isFolded, float seconds) {
    constexpr float Nothing = 0.001f;
    if (std::exchange(_isFolded, isFolded) == isFolded) return;
    Object().SetActive(true);
    _folding.Stop();
    _folding = Engine::Tween::Scale(Object(), Vector3(isFolded ? Nothing : 1), seconds);
    if (isFolded) _folding.OnComplete([this] { Object().SetActive(false); });
}

void GmStarNode::ShowPlanets() {
    for (const Handle<GmPlanetNode>& node : PlanetNodes())
        node->Object().SetActive(_isNear && (!_alone || node.TryGet() == _alone));
}

void GmStarNode::LateUpdate() {
    constexpr float Near = 600;
    ComeNear(DistanceFromCamera(Object()) < Near);
}

void GmStarNode::ShowOnlyMissionIndicatorForPlanet(int planetId) {
    if (!_planetNodes) return;
    for (const Handle<GmPlanetNode>& node : *_planetNodes)
        node->gmPlanetNodeUi->Object().SetActive(node->Planet().Id == planetId);
}
void GmStarNode::EnableAllMissionIndicator(bool enable) {
    if (!_planetNodes) return;
    for (const Handle<GmPlanetNode>& node : *_planetNodes) node->gmPlanetNodeUi->Object().SetActive(enable);
}

// ---- GmPlanetNode ----

float GmPlanetNode::OrbitRadius() const {
    const float orbit = UnitsOfOrbit() * static_cast<float>(_planet->OrbitDistance);
    const GmPlanetNode* const parent = ParentGmPlanetNode();
    return parent ? RadiusOf(parent->Planet()) + RadiusOf(*_planet) + orbit : orbit;  // beside it, not within
}

Vector3 GmPlanetNode::PlaceOnMap() const { return Object().Parent()->WorldPosition() + Object().Placement().Position; }

void GmPlanetNode::SetPlanet(const SharedModel::Planet& planet, GmPlanetNode* parent) {
    _planet = &planet;
    _parentGmPlanetNode = parent;
    Object().Name = planet.PlanetName.Value();
    const Vector3 middle = parent ? parent->Object().Placement().Position : Vector3(0);
    Object().SetPosition(middle + OnCircle(OrbitRadius(), static_cast<float>(planet.OrbitDegree.value_or(0))));
    SetScale(_originalScaler = RadiusOf(planet) / Largest);
    body->SetPosition(BodyPlace());
    CastShade();
    _loading = LoadModel();
}

void GmPlanetNode::CastShade() {
    static const auto dark = std::make_shared<Engine::Material>(Engine::Material{.Shader = "LongShadow"});
    const Vector3 out = glm::normalize(Object().Placement().Position), side(out.z, 0, -out.x);
    const float radius = RadiusOf(*_planet);
    const Vector3 near = side * radius * 0.8f, far = side * radius * 1.5f, end = out * radius * 7.0f;
    auto& renderer = *shade->Get<Engine::MeshRenderer>();
    renderer.SetMesh(std::make_shared<Engine::Mesh>(Engine::Mesh{.Corners = {-near, end - far, end + far, near},
                                                                 .Uvs = {{0, 0}, {1, 0}, {1, 1}, {0, 1}},
                                                                 .Indices = {0, 1, 2, 0, 2, 3},
                                                                 .Locals = {{0, -1}, {1, -1}, {1, 1}, {0, 1}}}));
    renderer.SetMaterial(dark);
}

// Who is hidden hears of no change of the view, and does not get a drawing that comes meanwhile.
void GmPlanetNode::OnEnable() {
    TenvoBehaviour::OnEnable();
    if (!_planet) return;
    Refresh();
    if (_model) return;
    _loading.Stop();
    _loading = LoadModel();
}

Engine::Routine GmPlanetNode::LoadModel() {
    constexpr float Share = Largest / 100;  // the wheels of their drawings have a radius of 100
    const Asset* const own = Asset::FindById(_planet->ModelAssetId);
    const std::shared_ptr<Model> model =
        co_await LoadAssetByAssetDesign<Model>(own ? own : ConfigAsset<AssetConfig>().GmDefaultPlanetModel);
    _model = &PlaceIn(*body, *model);
    _model->SetScale(Vector3(Share));
    _model->SetLayer(Object().Layer());
    SetSortingLayer(*_model, SortingLayerAt(Object().WorldPosition()));
    if (Engine::Object* const ball = _model->Find("Planet")) {
        const SharedModel::PlanetMetadataJson look = _planet->Metadata.value_or(SharedModel::PlanetMetadataJson());
        auto& world = *ball->Get<Engine::LayeredPicture>();
        world.SetPicture(PictureOf(DrawingOf(*_planet)));
        const auto paint = [&](const char* property, double value) {  // as it is drawn where the design says nothing
            if (value > 0 && value != 1)
                world.SetValue(Engine::ShaderProperty(property), Engine::Vector4(static_cast<float>(value)));
        };
        paint("_Saturation", look.Saturation), paint("_Brightness", look.Brightness);
        const auto dress = [](Engine::Object& part, int assetId) {
            const Asset* const picture = Asset::FindById(assetId);
            if (picture) part.Get<Engine::SpriteRenderer>()->SetPicture(PictureOf(picture));
        };
        Engine::Object& clouds = *_model->Find("Clouds");
        clouds.SetActive(look.HasCloud);
        dress(clouds, look.CloudTextureAssetId);
        dress(*_model->Find("Shadow"), look.ShadowMaskAssetId);
        _model->Find("Ring")->SetActive(look.HasRing);
        // It turns like a wheel, and its clouds a little faster.
        Engine::Tween::Turn(*ball, -360, 360).Loop();
        Engine::Tween::Turn(clouds, -360, 300).Loop();
    }
    Refresh();
}

float GmPlanetNode::Scale() const { return body->Placement().Scale.x; }
float GmPlanetNode::Radius() const { return Largest * Scale(); }
float GmPlanetNode::ScaleOfRadius(int radius) { return RadiusOf(radius) / Largest; }
Vector3 GmPlanetNode::BodyPlace() const { return {0, RadiusOf(*_planet) * 1.16f, 0}; }
void GmPlanetNode::SetScale(float scale) { body->SetScale(Vector3(scale)); }

void GmPlanetNode::UpdateLodLevel(GmLodLevel level) {
    const float exterior = level == GmLodLevel::High ? 0 : 1;
    // What stands before it makes room for it.
    if (_model)
        SetSortingLayer(*_model,
                        SortingLayerAt(Object().WorldPosition()) + (level == GmLodLevel::High ? BeforeStar : 0));
    _opening.Stop();
    _opening = Engine::Tween::Value(
        _exterior, exterior, 0.22,
        [this](float now) {
            _exterior = now;
            Engine::Object* const ball = _model ? _model->Find("Planet") : nullptr;
            if (ball) ball->Get<Engine::LayeredPicture>()->SetExterior(now);
        },
        &Object());
}

void GmPlanetNode::EnableTargetFrame(bool enable) {
    Engine::Object* const frame = _model ? _model->Find("Frame") : nullptr;
    const std::shared_ptr<SharedModel::Ship> ship = SharedModel::Services().Client->Ship();
    if (!frame || !ship) return;
    const bool isGoal = ship->CurrentPlanetId == _planet->Id;
    frame->SetActive(enable && (isGoal || ship->FromPlanetId == _planet->Id));
    frame->Get<Engine::SpriteRenderer>()->SetColor(isGoal ? highlightColor : normalColor);
}

// Whoever comes from a planet sees the frames once they are there. The night lies on the side away from the star.
void GmPlanetNode::Refresh() {
    const GmController& map = *GmController::Instance();
    const GalaxyViewState view = map.curGmViewState;
    const std::shared_ptr<SharedModel::Ship> ship = SharedModel::Services().Client->Ship();
    const bool hasFrames = view != GalaxyViewState::Planet && ship && ship->IsTravelling();
    if (!hasFrames || map.gmViewModeAction == ViewModeAction::PostState) EnableTargetFrame(hasFrames);
    Engine::Object* const night = _model ? _model->Find("Shadow") : nullptr;
    shade->SetActive(view == GalaxyViewState::StarSystem);
    if (!night) return;
    const Vector3 out = Object().Placement().Position;
    night->SetRotation(Engine::FromAngles({0, 0, -glm::degrees(std::atan2(out.x, out.z))}));
    _model->Find("Foot")->SetActive(view != GalaxyViewState::Planet);
}

std::span<const NotificationType> GmPlanetNode::ListenNotificationTypes() const {
    static constexpr NotificationType types[]{
        NotificationType::ShipStartTravelling, NotificationType::ShipFinishTravelling,
        NotificationType::GalaxyPreStateChange, NotificationType::GalaxyPostStateChange};
    return types;
}

void GmPlanetNode::OnNotificationReceived(NotificationType type, const std::any&) {
    Refresh();
    if (type == NotificationType::ShipStartTravelling) EnableTargetFrame(true);  // also from near, where it is ordered
}

void GmPlanetNode::OnDestroy() {
    if (gmPlanetNodeUi) gmPlanetNodeUi->Object().Destroy();
}

}  // namespace Orvane2
