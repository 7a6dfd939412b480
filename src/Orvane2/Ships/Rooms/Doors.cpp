#include "Orvane2/Ships/Rooms/Doors.h"

#include <algorithm>

#include "Orvane2/Assets/ConfigAsset.h"
#include "Orvane2/Session/FeatureManager.h"
#include "SharedModel/Models/Room/Room.h"

namespace Orvane2 {

using SharedModel::DoorState;

DESCRIBE(DoorStateSet)
    MEMBERS(State, color, icon)
END
DESCRIBE(DoorStateAssets)
    MEMBERS(DoorStateSets)
END

DESCRIBE_COMPONENT(DoorStateManager, Engine::Component)
    MEMBERS(animator, lamp, oneGridDoorScale)
END

DESCRIBE_COMPONENT(Door3dController, Engine::Component)
    MEMBERS(left, right)
END

DESCRIBE_COMPONENT(DoorOverlayController, Engine::Component)
    MEMBERS(doors, doorsBG, icons)
END

const DoorStateSet* DoorStateAssets::TryGetDoorStateSet(DoorState state) const {
    const auto found = std::ranges::find(DoorStateSets, state, &DoorStateSet::State);
    return found == DoorStateSets.end() ? nullptr : &*found;
}

// ---- One door ----

// Without a setting it has the light that is drawn with the room.
void DoorStateManager::UpdateDoorSettingState(DoorState state) {
    const DoorStateSet* const set = ConfigAsset<DoorStateAssets>().TryGetDoorStateSet(state);
    lamp->Object().SetActive(set);
    if (set) lamp->SetColor(set->color);
}
void DoorStateManager::UpdateDoorSettingStateToDestroyed() {
    lamp->Object().SetActive(true);
    lamp->SetColor(*Engine::Color::Parse("Ink"));
}
void DoorStateManager::UpdateDoorPhysicalState(DoorState state) {
    animator->SetNumber("State", static_cast<int>(state));
}

void DoorStateManager::UpdateDoorConnectionSize(bool oneGrid) {
    const bool isMirrored = Object().Placement().Scale.x < 0;
    Engine::Vector3 scale = oneGrid ? oneGridDoorScale : Engine::Vector3(1);
    if (FeatureManager::Flags.EnableScaleDownCrews) scale *= 0.8f;
    if (isMirrored) scale.x = -scale.x;
    Object().SetScale(scale);
}

// ---- The doors of a room ----

DoorStateManager* Door3dController::GetDoorManager(int side) const {
    return side == 0 ? left.TryGet() : side == 1 ? right.TryGet() : nullptr;
}

void Door3dController::SetSideDoorEnable(int side, bool enable) {
    if (DoorStateManager* const door = GetDoorManager(side)) door->Object().SetActive(enable);
}

void Door3dController::UpdateDoorStatus(int side, const SharedModel::Door& door) {
    DoorStateManager* const shown = GetDoorManager(side);
    if (!shown) return;
    if (door.IsDestroyed()) shown->UpdateDoorSettingStateToDestroyed();
    else shown->UpdateDoorSettingState(door.CurrentSettingDoorState);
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

// ---- Their signs in a battle ----

void DoorOverlayController::UpdateDoorStatus(int side, DoorState state, bool isDestroyed) {
    constexpr float Veil = 0.3f;
    const auto index = static_cast<size_t>(side);
    const DoorStateSet* const set = ConfigAsset<DoorStateAssets>().TryGetDoorStateSet(state);
    if (!set || !doors.at(index)->Object().IsActiveSelf()) return;
    doors[index]->SetColor(set->color.WithAlpha(isDestroyed ? 0 : 1));
    doorsBG[index]->SetColor(set->color.WithAlpha(isDestroyed ? 0 : Veil));
    icons[index]->SetPicture(set->icon);
}

}  // namespace Orvane2
