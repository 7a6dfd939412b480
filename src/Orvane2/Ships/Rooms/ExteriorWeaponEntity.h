#pragma once
#include "Engine/Stage/LayeredPicture.h"
#include "Engine/Tween.h"
#include "SharedModel/Models/Room/RoomBattle.h"

namespace Orvane2 {

class RoomEntity;

// What stands of a weapon room outside, on the closed side of the ship: a mount, and a barrel that aims. It goes where
// its room goes, and is as broken.
class ExteriorWeaponEntity : public Engine::Component {
public:
    Engine::Handle<Engine::LayeredPicture> base, turret;
    Engine::Handle<Engine::LightSpot> flash;  // at the muzzle
    double rotateTime = 2;

    void AimWeapon(Engine::Vector3 worldPoint, bool animate);
    Engine::Vector3 LaunchPoint() const;  // in the world
    void ShowShot();
    void LateUpdate() override;
    COMPONENT

private:
    friend ExteriorWeaponEntity* BuildExteriorWeapon(RoomEntity& room);
    void ShowState(SharedModel::RoomState state);

    Engine::Handle<RoomEntity> _room;
    SharedModel::RoomState _state = SharedModel::RoomState::Idle;
};

// Null for a room that shows nothing outside.
ExteriorWeaponEntity* BuildExteriorWeapon(RoomEntity& room);

}  // namespace Orvane2
