#pragma once
#include "Engine/Animator.h"
#include "Engine/Canvas/Graphic.h"
#include "Engine/Stage/Stage.h"
#include "SharedModel/Models/Room/Door.h"

namespace Orvane2 {

// How the settings of doors are shown.
struct DoorStateSet {
    SharedModel::DoorState State{};
    Engine::Color color;
    Core::Text icon;
    RECORD
};
struct DoorStateAssets {
    std::vector<DoorStateSet> DoorStateSets;
    const DoorStateSet* TryGetDoorStateSet(SharedModel::DoorState state) const;
    RECORD
};

// A door in the wall of a room: a leaf that opens, and a lamp that tells what the door was set to.
class DoorStateManager : public Engine::Component {
public:
    Engine::Handle<Engine::Animator> animator;  // moves the leaf, with a state for each value of "State"
    Engine::Handle<Engine::StageGraphic> lamp;
    Engine::Vector3 oneGridDoorScale{1};  // between a room and a corridor

    void UpdateDoorSettingState(SharedModel::DoorState state);
    void UpdateDoorSettingStateToDestroyed();
    void UpdateDoorPhysicalState(SharedModel::DoorState state);
    void UpdateDoorConnectionSize(bool oneGrid);
    COMPONENT
};

// The doors of a room: side 0 is the left one, side 1 the right one. Both are hidden at first. Any other side is none,
// and nothing happens.
class Door3dController : public Engine::Component {
public:
    Engine::Handle<DoorStateManager> left, right;

    void SetSideDoorEnable(int side, bool enable);
    void UpdateDoorStatus(int side, const SharedModel::Door& door);
    void UpdateDoorConnectionSize(int side, bool oneGrid);
    DoorStateManager* GetDoorManager(int side) const;
    // On which side of a room the door lies, asked with the neighbour; -1 if it is no door of that one.
    static int GetDoorRoomSide(const SharedModel::Door* door, const SharedModel::Room* room);
    COMPONENT
};

// What lies over the doors of a room in a battle: bars in the colours of their settings, with signs. Sides as above.
class DoorOverlayController : public Engine::Component {
public:
    std::vector<Engine::Handle<Engine::Image>> doors, doorsBG, icons;  // by side; a background lies below its bar

    void SetSideDoor(int side) { doors.at(static_cast<size_t>(side))->Object().SetActive(true); }
    // Of a side that is shown.
    void UpdateDoorStatus(int side, SharedModel::DoorState state, bool isDestroyed);
    COMPONENT
};

}  // namespace Orvane2
