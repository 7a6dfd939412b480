#include "Orvane2/Ships/Rooms/Doors.h"

#include "Orvane2/Session/FeatureManager.h"
#include "SharedModel/Models/Room/Door.h"
#include "SharedModel/Models/Room/Room.h"

namespace Orvane2 {

DESCRIBE_COMPONENT(DoorStateManager, Engine::Component)
    MEMBERS(animator, lamp, settingColors, oneGridDoorScale)
END

DESCRIBE_COMPONENT(Door3dController, Engine::Component)
    MEMBERS(left, right)
END

void DoorStateManager::UpdateDoorSettingState(int state) {
    lamp->SetColor(settingColors.at(static_cast<size_t>(state)));
}
void DoorStateManager::UpdateDoorPhysicalState(SharedModel::DoorState state) {
    animator->SetNumber("State", static_cast<int>(state));
}

void DoorStateManager::UpdateDoorConnectionSize(bool oneGrid) {
    const bool isMirrored = Object().Placement().Scale.x < 0;
    Engine::Vector3 scale = oneGrid ? oneGridDoorScale : Engine::Vector3(1);
    if (FeatureManager::Flags.EnableScaleDownCrews) scale *= 0.8f;
    if (isMirrored) scale.x = -scale.x;
    Object().SetScale(scale);
}

DoorStateManager* Door3dController::GetDoorManager(int side) const {
    return side == 0 ? left.TryGet() : side == 1 ? right.TryGet() : nullptr;
}

void Door3dController::SetSideDoorEnable(int side, bool enable) {
    if (DoorStateManager* const door = GetDoorManager(side)) door->Object().SetActive(enable);
}

void Door3dController::UpdateDoorStatus(int side, const SharedModel::Door& door) {
    DoorStateManager* const shown = GetDoorManager(side);
    if (!shown) return;
    shown->UpdateDoorSettingState(door.IsDestroyed() ? DoorStateManager::Destroyed
                                                     : static_cast<int>(door.CurrentSettingDoorState));
    shown->UpdateDoorPhysicalState(door.CurrentPhysicalDoorState);
}

void Door3dController::UpdateDoorConnectionSize(int side, bool oneGrid) {
    if (DoorStateManager* const door = GetDoorManager(side)) door->UpdateDoorConnectionSize(oneGrid);
}

int Door3dController::GetDoorRoomSide(const SharedModel::Door* door, const SharedModel::Room* room) {
    if (!door || !room) return -1;
    if (door->TopOrLeftRoom && door->TopOrLeftRoom->Id == room->Id) return 0;
    return door->BottomOrRightRoom && door->BottomOrRightRoom->Id == room->Id ? 1 : -1;
}

}  // namespace Orvane2
