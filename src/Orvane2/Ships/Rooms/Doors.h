#pragma once
#include "Engine/Animator.h"
#include "Engine/Stage/Stage.h"

namespace SharedModel {
struct Door;
struct Room;
enum class DoorState : int;
}  // namespace SharedModel

namespace Orvane2 {

// A door in the wall of a room: a leaf that opens, and a lamp that tells what the door was set to.
class DoorStateManager : public Engine::Component {
public:
    static constexpr int Destroyed = 5;  // a setting beside those of DoorState

    Engine::Handle<Engine::Animator> animator;  // moves the leaf, with a state for each value of "State"
    Engine::Handle<Engine::StageGraphic> lamp;
    std::vector<Engine::Color> settingColors;  // of the lamp, from Unknown to Destroyed
    Engine::Vector3 oneGridDoorScale{1};       // between a room and a corridor

    void UpdateDoorSettingState(int state);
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

}  // namespace Orvane2
