#include "Orvane2/Ships/Rooms/ItemResourceEntity.h"

#include <cmath>
#include <numbers>

#include "Engine/Rotation.h"
#include "Orvane2/Assets/AssetConfig.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Ships/Rooms/RoomMainEntity.h"
#include "Orvane2/Ships/ShipMainEntity.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/ItemTypes.h"

namespace Orvane2 {

using Engine::Tween, Engine::Vector3;

DESCRIBE_COMPONENT(ItemResourceEntity, Engine::Component)
    MEMBERS(model, target, duration, delay)
    ACTION(OnAnimateObjectTapped)
END

void ItemResourceEntity::SetQuantity(int quantity) {
    const bool hadSome = std::exchange(_quantity, quantity) > 0;
    if (quantity > 0 && !hadSome) Reset();
    Object().SetActive(quantity > 0);
}

void ItemResourceEntity::UpdateResourceModel(const SharedModel::RoomDesign& design) {
    const AssetConfig& assets = ConfigAsset<AssetConfig>();
    if (design.RoomType == SharedModel::RoomType::Supply) return LoadAsset(*model, assets.PlaceholderItemIconAsset);
    LoadAsset(*model, design.ManufactureType == SharedModel::ItemType::Gas ? assets.Gas3dAsset : assets.Mineral3dAsset);
}

// ---- Touches ----

void ItemResourceEntity::OnAnimateObjectTapped() {
    if (std::exchange(_isTapped, true)) return;
    onTargetTapped(Object());
    RoomMainEntity& room = *Object().GetInParents<RoomMainEntity>();
    if (room.Room->RoomType() != SharedModel::RoomType::Bridge) return room.CollectResources(true, true);
    dynamic_cast<ShipMainEntity&>(*room.shipEntity).CollectAllResources(true, true);  // from there all is in reach
}

void ItemResourceEntity::Reset() {
    constexpr float Size = 2;
    _answer.Stop();
    Object().SetScale(Vector3(Size));
    model->Object().SetRotation(Engine::FromAngles(Vector3(0)));
    _isTapped = false;
}

void ItemResourceEntity::ShakeHead() {
    constexpr double Time = 0.2;
    constexpr float Angle = 14, Turns = 2 * 2 * std::numbers::pi_v<float>;
    const auto lean = [this](float t) {
        model->Object().SetRotation(Engine::FromAngles({0, 0, Angle * std::sin(Turns * t)}));
    };
    _answer.Stop();
    _answer = Tween::Value(0, 1, Time, lean, &Object()).OnComplete([this] { Reset(); });
}

// ---- While it waits ----

void ItemResourceEntity::OnEnable() {
    constexpr float Height = 1.5f;
    model->Object().SetPosition(Vector3(0));
    _float = Tween::Position(model->Object(), {0, Height, 0}, 1.6).Ease(Engine::Easing::InOut).Loop(true);
}

void ItemResourceEntity::OnDisable() {
    _float.Stop();
    Reset();
}

// ---- Named, but read by nobody ----

void ItemResourceEntity::StartAnimate() {
    const Vector3 place = Object().Parent()->ToLocal(target->WorldPosition());
    _answer.Stop();
    _answer = Tween::Scale(Object(), Vector3(1), duration).Delay(delay).Ease(Engine::Easing::In);
    Tween::Position(Object(), place, duration).Delay(delay).Ease(Engine::Easing::In).OnComplete([this] {
        if (target) onTargetAnimationFinish(Object(), *target);
    });
}

}  // namespace Orvane2
