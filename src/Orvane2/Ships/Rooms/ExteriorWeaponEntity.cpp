#include "Orvane2/Ships/Rooms/ExteriorWeaponEntity.h"

#include <algorithm>
#include <cmath>

#include "Engine/Template.h"
#include "Orvane2/Assets/Assets.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "Orvane2/Ships/Rooms/RoomStateManager.h"
#include "Orvane2/Ships/ShipBaseEntity.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Designs/RoomDesignAsset.h"

namespace Orvane2 {

using Engine::Vector3;
using SharedModel::RoomDesignAsset, SharedModel::RoomState;

DESCRIBE_COMPONENT(ExteriorWeaponEntity, Engine::Component)
    MEMBERS(base, turret, flash, rotateTime)
END

ExteriorWeaponEntity* BuildExteriorWeapon(RoomEntity& room) {
    const auto& assets =
        RoomDesignAsset::GetRoomDesignAssetWithRoomDesignId(SharedModel::OrBlank(room.RoomDesign()).Id);
    const auto outside =
        std::ranges::find(assets, SharedModel::RoomAssetType::Exterior, &RoomDesignAsset::RoomAssetType);
    if (outside == assets.end()) return nullptr;
    ShipBaseEntity& ship = *room.shipEntity;
    auto& weapon =
        Engine::TemplateLink("Ships/ExteriorWeapon")->Instantiate<ExteriorWeaponEntity>(ship.exteriorLayer.TryGet());
    weapon._room = &room;
    weapon.turret->SetPicture(PictureOf(Asset::FindById((*outside)->AssetId)));
    constexpr double AppearTime = 0.5;
    const auto appear = [&weapon, &ship](float part) {
        for (const auto& picture : {weapon.base, weapon.turret}) picture->SetExterior(part * ship.SideAlpha());
    };
    appear(0);
    Engine::Tween::Value(0, 1, AppearTime, appear, &weapon.Object());
    weapon.LateUpdate();
    weapon.AimWeapon(weapon.Object().WorldPosition() + ship.ShipForward(), false);
    return &weapon;
}

void ExteriorWeaponEntity::LateUpdate() {
    if (!_room) return Object().Destroy();
    if (!_room->Object().IsActive()) return;  // the ship bursts, and it drifts off
    const Vector3 place = _room->Object().Placement().Position;
    if (Object().Placement().Position != place) Object().SetPosition(place);
    if (const RoomState state = _room->stateManager->CurrentState(); std::exchange(_state, state) != state)
        ShowState(state);
}

void ExteriorWeaponEntity::ShowState(RoomState state) {
    constexpr float Hurt = 0.75f, Wrecked = 0.4f, Recoil = 1.12f;
    if (state == RoomState::Fire) Engine::Tween::Pulse(Object(), Recoil, 0.1);
    const float light = state == RoomState::Destroyed ? Wrecked : state == RoomState::Damaged ? Hurt : 1;
    for (const auto& part : {base, turret}) part->SetColor({light, light, light});
}

void ExteriorWeaponEntity::AimWeapon(Vector3 worldPoint, bool animate) {
    const Vector3 way = Object().ToLocal(worldPoint);
    const Engine::Quaternion to(Vector3(0, 0, std::atan2(way.y, way.x)));
    Engine::Tween::StopAll(turret->Object());
    if (animate) Engine::Tween::Rotation(turret->Object(), to, rotateTime);
    else turret->Object().SetRotation(to);
}

Vector3 ExteriorWeaponEntity::LaunchPoint() const { return flash->Object().WorldPosition(); }

void ExteriorWeaponEntity::ShowShot() {
    constexpr double FlashTime = 0.25;
    const auto shine = [light = flash](float strength) { light->SetStrength(strength); };
    Engine::Tween::Value(_room->shipEntity->SideAlpha(), 0, FlashTime, shine, &flash->Object());
}

}  // namespace Orvane2
