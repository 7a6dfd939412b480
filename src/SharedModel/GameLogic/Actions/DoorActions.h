/*
 * Declares the step that checks the doors of a ship, the step that changes a single door, and the
 * one that changes the door setting of a room.
 */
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

// Carries two states because they can differ: an Auto door keeps Auto as its setting while it is
// physically Open or Closed.
struct DoorUpdateStateAction : AtomActionBase {
    DoorUpdateStateAction(GameState& state, Door& door, DoorState physicalState, DoorState settingState)
        : AtomActionBase(state), _door(door), _physicalState(physicalState), _settingState(settingState) {}
    void Execute() override;

private:
    Door& _door;
    DoorState _physicalState;
    DoorState _settingState;
};

struct RoomUpdateOriginalDoorStateAction : RoomStep {
    RoomUpdateOriginalDoorStateAction(GameState& state, Room& room, DoorState targetState)
        : RoomStep(state, room), _targetState(targetState) {}
    void Execute() override;

private:
    DoorState _targetState;
};

}  // namespace SharedModel
