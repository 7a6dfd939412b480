#include <glm/geometric.hpp>

#include "Engine/Canvas/Graphic.h"
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Template.h"
#include "Engine/Text/AsTyped.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Galaxy/GmController.h"
#include "Orvane2/Galaxy/GmMarkers.h"
#include "Orvane2/Galaxy/GmNodes.h"
#include "Orvane2/Session/DataController.h"
#include "Orvane2/Ships/ShipSkins.h"
#include "SharedModel/Models/Designs/ShipDesign.h"
#include "SharedModel/Models/Ship/Ship.h"
#include "SharedModel/Models/User/SharedUser.h"
#include "TenvoEngine/Extensions/StringHelper.h"

// The ships on the map, small and closed.
namespace Orvane2 {

using Engine::Vector3;
using TenvoEngine::NotificationType;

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

void GmShipNearbyNode::UpdateUi(const SharedModel::StarSystemUserData& data) {
    constexpr float Width = 24;
    Object().Name = data.UserName.Value();
    ShowHull(Object(), SharedModel::ShipDesign::FindById(data.ShipDesignId), Width);
    Engine::Object* const markers = GmController::Instance()->gmUiController->markers.TryGet();
    _marker = &Engine::Template::Load("Galaxy/NeighbourMarker")->Instantiate<GmNeighbourUi>(markers);
    _marker->Object().SetSiblingIndex(0);  // nobody touches it
    _marker->floatingTarget = &Object();
    _marker->captain->SetText(Engine::AsTyped(TenvoEngine::GetUserNameNoNumber(data.UserName.Value())));
}

void GmShipNearbyNode::OnDestroy() {
    if (_marker) _marker->Object().Destroy();
}

}  // namespace Orvane2
