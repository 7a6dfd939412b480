#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Room/Door.h"

// Doors that open and close for the crew.
namespace SharedModel {

struct Room;
struct Ship;

struct ShipCheckDoorAction : ShipStep {
    using ShipStep::ShipStep;
    void Execute() override;
};

struct DoorUpdateStateAction : AtomActionBase {
    DoorUpdateStateAction(GameState& state, Door& door, DoorState physicalState, DoorState settingState)
        : AtomActionBase(state), _door(door), _physicalState(physicalState), _settingState(settingState) {}
    void Execute() override;

private:
    Door& _door;
    DoorState _physicalState;
    DoorState _settingState;
};

struct RoomUpdateOriginalDoorStateAction : AtomActionBase {
    RoomUpdateOriginalDoorStateAction(GameState& state, Room& room, DoorState targetState)
        : AtomActionBase(state), _room(room), _targetState(targetState) {}
    void Execute() override;

private:
    Room& _room;
    DoorState _targetState;
};

}  // namespace SharedModel
