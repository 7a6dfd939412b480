#include "Orvane2/Galaxy/GmMarkers.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "Engine/Canvas/Sides.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/World.h"
#include "Orvane2/Api/Asking.h"
#include "Orvane2/Api/GalaxyOperations.h"
#include "Orvane2/Deeds/Questions.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmLabels.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Helpers/ColorHelper.h"
#include "Orvane2/Session/DataController.h"
#include "SharedModel/Helpers/DateTimeHelper.h"
#include "SharedModel/ModelServices.h"
#include "SharedModel/Models/Designs/Planet.h"
#include "SharedModel/Models/Designs/StarSystem.h"
#include "SharedModel/Models/ParseObject.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/ORVUser.h"

namespace Orvane2 {

using Engine::Color, Engine::Vector2, Engine::Vector3;

DESCRIBE(GmCanvasObject, Engine::Component)
    MEMBERS(HideIfTooClose, canvasGroup, name)
END

DESCRIBE_COMPONENT(GmStarNodeUi, GmCanvasObject)
    MEMBERS(systemName, lock, touch, flag)
    ACTION(OnStarSystemUiClicked)
END

DESCRIBE_COMPONENT(GmShipNodeUi, GmCanvasObject)
    MEMBERS(travelTimeView, timeText)
    ACTION(OnShipClicked)
    ACTION(OnRushBtnClicked)
END

DESCRIBE_COMPONENT(GmNeighbourUi, GmCanvasObject)
    MEMBERS(captain)
END

// ---- GmCanvasObject ----

float NextAlpha(float alpha, float wanted, float speed) {
    alpha += (wanted - alpha) * (1 - std::exp(-speed * static_cast<float>(Engine::World::Current().FrameTime())));
    return std::abs(wanted - alpha) < 0.01f ? wanted : alpha;
}

void MoveTo(Engine::Object& object, Vector2 place) {
    if (glm::distance(Vector2(object.Placement().Position), place) > 0.1f) object.SetPosition({place, 0});
}

Vector2 GmCanvasObject::OnGlass(Vector3 place) const {
    return Vector2(GmController::Instance()->gmCamera->WorldToViewportPoint(place)) *
           Object().Parent()->Rectangle().Size();
}

Engine::Rectangle GmCanvasObject::OnGlass(const Engine::LayeredPicture& picture) const {
    const Engine::Rectangle frame = picture.Frame();
    const Vector2 here(Object().Placement().Position);
    const Vector2 low = OnGlass(picture.Object().ToWorld({frame.Min(), 0})) - here,
                  high = OnGlass(picture.Object().ToWorld({frame.Max(), 0})) - here;
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

float GmCanvasObject::RadiusOnGlass(const GmPlanetNode& planet) const {
    const Vector3 middle = planet.body->WorldPosition();
    const Vector3 top = GmController::Instance()->gmCamera->Object().WorldRotation() * Vector3(0, planet.Radius(), 0);
    return glm::distance(OnGlass(middle), OnGlass(middle + top));
}

void GmCanvasObject::RefreshVisualDisplay() {
    constexpr float TooClose = 600;
    const Engine::Camera* const camera = GmController::Instance()->gmCamera.TryGet();
    float wanted = 0;
    if (camera && floatingTarget && floatingTarget->IsActive()) {
        const Vector3 place = floatingTarget->WorldPosition();
        if (camera->WorldToViewportPoint(place).z > 0) {
            MoveTo(Object(), OnGlass(place));
            wanted = !HideIfTooClose || glm::distance(camera->Object().WorldPosition(), place) > TooClose;
        }
    }
    _alpha = NextAlpha(_alpha, wanted, 10);
    if (canvasGroup->Alpha() != _alpha) canvasGroup->SetAlpha(_alpha);
    canvasGroup->BlocksTouches = wanted > 0;
}

std::string Titled(int id, std::string_view name) {
    return ColorHelper::ColorString(std::to_string(id) + "-", *Color::Parse("Fog")) + std::string(name);
}

// ---- GmStarNodeUi ----

void GmStarNodeUi::SetGmStarNode(GmStarNode& node) {
    _gmStarNode = &node;
    node.gmStarNodeUi = this;
    UpdateUi();
}

void GmStarNodeUi::UpdateUi() {
    const SharedModel::StarSystem& system = _gmStarNode->StarSystem();
    systemName->SetText(Titled(system.Id, system.StarSystemTitle.Value()));
    lock->SetActive(!_gmStarNode->MayEnter());
}

void GmStarNodeUi::SetStarNameTransparent(float alpha) { systemName->SetColor(systemName->Color().WithAlpha(alpha)); }

// The name hangs lower while the star is being explored, its picture does not.
void GmStarNodeUi::LateUpdate() {
    RefreshVisualDisplay();
    MoveTo(*touch, OnGlass(_gmStarNode->Object().WorldPosition()) - Vector2(Object().Placement().Position));
    Engine::Rectangle picture = WithoutAir(OnGlass(*_gmStarNode->star));
    picture.Height = std::max(picture.Max().y, 0.0f), picture.Y = 0;  // its name hangs below the marker
    name->weight = Weight();
    name->StandBeside(picture);
    const float aside = picture.Width / 2, up = picture.Height * 0.2f, cloth = flag->Object().Rectangle().Width;
    flag->Stand({{aside, up}, {-aside - cloth, up}});
}

float GmStarNodeUi::Weight() const {
    const GmController& map = *GmController::Instance();
    const int id = _gmStarNode->StarSystem().Id;
    if (id == PlayersShip().StarSystemId) return GmWeight::Here;
    if (std::ranges::count(map.CurrentPath(), id)) return GmWeight::Course;
    if (flag->Object().IsActiveSelf()) return GmWeight::Mission;
    return map.CurSelectedGmStarNode() == _gmStarNode.TryGet() ? GmWeight::Selected : _gmStarNode->Explored();
}

void GmStarNodeUi::OnStarSystemUiClicked() { GmController::Instance()->StarSystemClicked(*_gmStarNode); }

// ---- GmShipNodeUi ----

void GmShipNodeUi::SetGmShipNode(GmShipNode& node) {
    floatingTarget = &node.Object();
    node.gmShipNodeUi = this;
    // Whoever touches a star beside the ship means the star.
    canvasGroup->Object().SetParent(Object().Parent());
    canvasGroup->Object().SetSiblingIndex(0);
}

void GmShipNodeUi::UpdateTravelTimeView() {
    const SharedModel::Ship& ship = PlayersShip();
    timeText->SetText(SharedModel::DateTimeHelper::ToReadableDateString(ship.GetRemainingTimeToArrive()));
}

// The time stays in sight when the ship does not. Before a planet it lies between the heading and the purse.
void GmShipNodeUi::LateUpdate() {
    constexpr Vector2 LeastInset(24, 120), MostInset(24, 88);
    constexpr Engine::Rectangle Hull{-24, -28, 48, 56};
    constexpr float BesideMiddle = 0.1f, UpperInset = 16;
    RefreshVisualDisplay();
    const Vector2 ship(Object().Placement().Position);
    MoveTo(canvasGroup->Object(), ship);
    const GmController& map = *GmController::Instance();
    const bool isBeforePlanet = map.curGmViewState == GalaxyViewState::Planet;
    const bool isOnMap = map.curGmViewState != GalaxyViewState::Ship;
    travelTimeView->Object().SetActive(isOnMap && PlayersShip().IsTravelling());

    const Vector2 glass = Object().Parent()->Rectangle().Size(),
                  half = travelTimeView->Object().Rectangle().Size() / 2.0f;
    const Vector2 least = LeastInset + half, most = glm::max(glass - MostInset - half, least);
    std::vector<Vector2> places;
    for (const Vector2 side : {Vector2(1, -1), Vector2(1, 1), Vector2(-1, -1), Vector2(-1, 1)})
        places.push_back(glm::clamp(ship + travelTimeView->Beside(Hull, side), least, most) - ship);
    const float toPurse = Engine::IsMirrored(Object()) ? -1 : 1;
    if (isBeforePlanet)
        places = {Vector2(glass.x * (0.5f + toPurse * BesideMiddle), glass.y - UpperInset) +
                  half * Vector2(toPurse, -1) - ship};
    travelTimeView->Stand(std::move(places));
}

Engine::Routine GmShipNodeUi::CountDown() {
    for (;; co_await Engine::Wait(1)) UpdateTravelTimeView();
}

void GmShipNodeUi::OnShipClicked() { GmController::Instance()->WarpToShipView(); }

Engine::Routine GmShipNodeUi::OnRushBtnClicked() {
    const SharedModel::Ship& ship = PlayersShip();
    if (!ship.IsTravelling() || _isRushing) co_return;
    SharedModel::ParseObject price;
    price.AddKorrin(Player().GetKorrinNeededToSpeedUp(ship.GetRemainingTimeToArrive()));
    const SharedModel::PurchaseResult purchase =
        co_await Deeds::AgreeOnPrice(price, "Rush", "Do you want to be there at once?");
    if (!purchase.IsSuccess || !ship.IsTravelling() || _isRushing) co_return;
    const Asking asking(_isRushing);  // the last minutes cost nothing, so that a quick second tap is not asked either
    co_await SpeedUpTravelling(Deeds::Reserve(purchase));
    UpdateTravelTimeView();
}

// ---- GmNeighbourUi ----

// From another star one hardly sees the ship, and a planet from near by hides those of others and who is behind it.
void GmNeighbourUi::LateUpdate() {
    constexpr float LeastWidth = 40;
    RefreshVisualDisplay();
    if (!floatingTarget) return;
    const auto& picture = *floatingTarget->GetInChildren<Engine::LayeredPicture>(true);
    const bool isThere = picture.Object().IsActiveSelf();  // at home some have no room beside the own ship
    const Engine::Rectangle hull = isThere ? OnGlass(picture) : Engine::Rectangle();
    const GmController& map = *GmController::Instance();
    const GmPlanetNode* const seen = map.CurSelectedGmPlanetNode();
    const auto* const berth = floatingTarget->Get<GmPositionUpdater>();
    const auto isOver = [&](const GmPlanetNode& planet) {
        const Vector2 middle = OnGlass(planet.body->WorldPosition());
        return glm::distance(OnGlass(floatingTarget->WorldPosition()), middle) < RadiusOnGlass(planet);
    };
    const bool isBehind = seen && berth && (berth->TargetFloatingObject != &seen->Object() || isOver(*seen));
    const bool isDrawn = !picture.LocalBounds().IsEmpty() && hull.Width >= LeastWidth;
    const bool isUnknown = picture.Picture().IsNullOrEmpty();  // the name is all there is
    name->Object().SetActive(isThere && (isDrawn || isUnknown) && !isBehind);
    name->weight = -1 / std::max(hull.Width, 1.0f);  // the nearest chooses first
    name->StandBelow(hull);
}

}  // namespace Orvane2
