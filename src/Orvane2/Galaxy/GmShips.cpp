#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "Engine/Canvas/Graphic.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Template.h"
#include "Engine/Text/AsTyped.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Cameras/HomeCameras.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmMarkers.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Session/GameScene.h"
#include "Orvane2/Ships/ShipSkins.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Alerts/AlertController.h"

// The ships on the map, small and closed.
namespace Orvane2 {

using Engine::Vector3;
using TenvoEngine::AlertController, TenvoEngine::AlertType, TenvoEngine::NotificationType;

DESCRIBE_COMPONENT(GmShipNode, TenvoEngine::TenvoBehaviour)
END

DESCRIBE_COMPONENT(GmShipNearbyNode, Engine::Component)
END

// Of that width on the map, around its object.
static Engine::LayeredPicture& ShowHull(Engine::Object& node, const SharedModel::ShipDesign* design, float width) {
    auto* const hull = node.Find("Hull")->Get<Engine::LayeredPicture>();
    hull->SetPicture(design ? PictureOf(design->AssetDesign()) : "");
    hull->SetExterior(1);
    const Engine::Rectangle frame = hull->Frame();
    hull->Object().SetPosition(-Vector3(frame.Center(), 0));
    if (frame.Width > 0) node.SetScale(Vector3(width / frame.Width));
    return *hull;
}

// ---- The own ship ----

void GmShipNode::InvokeOnSpawn() {
    RenderShipModel();
    UpdateShipCurrentPosition(GalaxyViewState::Ship);
}

void GmShipNode::RenderShipModel() {
    constexpr float Width = 42;
    const SharedModel::Ship& ship = PlayersShip();
    ShowHull(*Object().Find("Body"), ship.ShipDesign(), Width)
        .SetPaint("exterior", SkinMaterial(SkinOf(ship), TileableObjectType::ShipExterior));
    TellIfMissing(SharedModel::OrBlank(ship.ShipDesign()).AssetDesign());
}

// Once for each hull: a host may have one that is drawn nowhere.
void GmShipNode::TellIfMissing(const Asset* drawing) {
    if (!drawing || std::exchange(_drawing, drawing->AssetDesignName) == drawing->AssetDesignName) return;
    if (IsAssetExistOrValid(_drawing)) return;
    AlertController::ShowBasicAlert("Load Floating Ship Error", WhyMissing(_drawing), AlertType::Error);
}

void GmShipNode::UpdateShipCurrentPosition(GalaxyViewState view, double seconds) {
    Vector3 direction;
    const Vector3 place = GmController::Instance()->GetCurrentFloatingShipPosition(view, direction);
    const Vector3 from = Object().WorldPosition(), goal = place + Vector3(0, Height, 0);
    const auto move = [this](Vector3 now) { Object().SetWorldPosition(now); };
    _sailing.Stop();
    if (seconds == 0 || from == goal) move(goal);
    else (_sailing = Engine::Tween::Value(from, goal, seconds, move, &Object())).Ease(Engine::Easing::Linear);
    SetSortingLayer(Object(), SortingLayerAt(place) + BeforePlanets);
}

std::span<const NotificationType> GmShipNode::ListenNotificationTypes() const {
    static constexpr NotificationType types[] = {NotificationType::GalaxyPreStateChange,
                                                 NotificationType::ShipUpgradeComplete};
    return types;
}

void GmShipNode::OnNotificationReceived(NotificationType type, const std::any& payload) {
    RenderShipModel();  // it may have new paint
    if (type == NotificationType::GalaxyPreStateChange)
        UpdateShipCurrentPosition(std::any_cast<GalaxyViewState>(payload));
}

// ---- Others ----

constexpr float NearbyWidth = 24;

void GmShipNearbyNode::UpdateUi(const SharedModel::StarSystemUserData& data) {
    Object().Name = data.UserName.Value();
    ShowHull(Object(), SharedModel::ShipDesign::FindById(data.ShipDesignId), NearbyWidth);
    Engine::Object* const markers = GmController::Instance()->gmUiController->markers.TryGet();
    _marker = &Engine::Template::Load("Galaxy/NeighbourMarker")->Instantiate<GmNeighbourUi>(markers);
    _marker->Object().SetSiblingIndex(0);  // nobody touches it
    _marker->floatingTarget = &Object();
    _marker->captain->SetText(Engine::AsTyped(data.UserName.Value()));
}

void GmShipNearbyNode::Update() {
    const auto* const rig = GameScreen::Part<CameraControllerMain>();
    const bool isAtHome = GmController::Instance()->curGmViewState == GalaxyViewState::Ship;
    const Vector3 berth = Object().Get<GmPositionUpdater>()->Place();
    const auto place = isAtHome && rig && rig->CurrentTargetShip() ? ClearOf(*rig, berth) : berth;
    Object().Find("Hull")->SetActive(place.has_value());
    if (place && glm::distance(*place, Object().WorldPosition()) > 0.01f) Object().SetWorldPosition(*place);
}

// The own ship is nearly as long as the screen. The others lie before its bow and behind its stern, one after the
// other, as far from each other as their drawings have air around them; where there is less room, farther away. Who
// would be tiny there is left out.
std::optional<Vector3> GmShipNearbyNode::ClearOf(const CameraControllerRig& ownShip, Vector3 berth) const {
    constexpr float Farthest = 3;
    const GmController& map = *GmController::Instance();
    const Vector3 eye = map.PoseOf(GalaxyViewState::Ship).Position;
    const Engine::Rectangle screen = map.gmCamera->PixelRectangle(), free = ownShip.FreeScreen(),
                            own = ownShip.WholeShipOnScreen();
    const float pixel = 2 * std::tan(glm::radians(map.gmCamera->FieldOfView) / 2) / screen.Height;  // at the distance 1
    const float side = Berth % 2 ? 1 : -1, middle = screen.Center().x, usual = berth.z - eye.z;
    const auto endOf = [&](const Engine::Rectangle& part) {
        return side * ((side > 0 ? part.Max().x : part.X) - middle) * pixel;
    };
    const float start = endOf(own) + NearbyWidth / usual * static_cast<float>(Berth / 2), room = endOf(free) - start;
    if (room * usual * Farthest < NearbyWidth) return {};
    const float distance = std::max(usual, NearbyWidth / room), nearest = start * distance + NearbyWidth / 2;
    const float away =
        std::clamp(side * (berth.x - eye.x), nearest, nearest + std::max(room * distance - NearbyWidth, 0.0f));
    return Vector3(eye.x + side * away, berth.y, eye.z + distance);
}

void GmShipNearbyNode::OnDestroy() {
    if (_marker) _marker->Object().Destroy();
}

}  // namespace Orvane2
