/*
 * Declares the actions that change three figures of a room: its assigned power, the hit points
 * that limit it and the power it generates. An action keeps its arguments from construction until
 * Execute. The room, player, command and AI layout are held by reference, so they must outlive the
 * action.
 */
#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

// Power of rooms: what they get, lose and produce.
namespace SharedModel {

struct Room;
struct Ship;

// Takes the new total, not a difference, and writes it unchecked: callers see to the limits of hit
// points and free power.
struct SetRoomAssignedPowerAction : RoomStep {
    SetRoomAssignedPowerAction(GameState& state, Room& room, double power) : RoomStep(state, room), _power(power) {}
    void Execute() override;

private:
    double _power;
};

// The figure is in hit points, a hundred for each unit of power the room can hold.
struct SetRoomBattleSystemPowerAction : RoomStep {
    SetRoomBattleSystemPowerAction(GameState& state, Room& room, int power) : RoomStep(state, room), _power(power) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    int _power;
};

struct UpdateRoomPowerGeneratedAction : RoomStep {
    UpdateRoomPowerGeneratedAction(GameState& state, Room& room, int updatedPower)
        : RoomStep(state, room), _updatedPower(updatedPower) {}
    void Execute() override;

private:
    int _updatedPower;
};

struct ShipPowerLeftChangedAction : ShipStep {
    using ShipStep::ShipStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

// Run it once the hit has been taken off the hit points and while RoomDamageLeft still holds the
// damage, since Execute reads both.
struct RecalculateShipPowerAssignmentAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct DeductAssignedPowerAction : AtomActionBase {
    DeductAssignedPowerAction(GameState& state, std::vector<Room*> rooms, double deductedPowerValue,
                              int unAssignedPowerOfShip)
        : AtomActionBase(state),
          _rooms(std::move(rooms)),
          _deductedPowerValue(deductedPowerValue),
          _unAssignedPowerOfShip(unAssignedPowerOfShip) {}
    void Execute() override;

private:
    std::vector<Room*> _rooms;
    // Rounded up in Execute, so 1.2 takes two units.
    double _deductedPowerValue;
    int _unAssignedPowerOfShip;
};

struct ReassignPowerForRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct SetPowerManualCommandForRoomAction : RoomStep {
    SetPowerManualCommandForRoomAction(GameState& state, Room& room, GamePlayer& player, const Command& command)
        : RoomStep(state, room), _player(player), _command(command) {}
    void Execute() override;

private:
    bool Apply();  // false when the wanted power was in force or cannot be had
    GamePlayer& _player;
    const Command& _command;
};

// Automatic power is switched for the player as a whole, which is why SetRoomAIEnabledAction
// refuses to do it for one room.
struct SetPlayerRoomPowerAIEnabledAction : AtomActionBase {
    SetPlayerRoomPowerAIEnabledAction(GameState& state, bool isEnable, GamePlayer& player)
        : AtomActionBase(state), _isEnable(isEnable), _player(player) {}
    void Execute() override;

private:
    bool _isEnable;
    GamePlayer& _player;
};

// Carries out one command of the room's AI layout. Its condition is not tested here: RunAICommands
// does that before it runs this action.
struct RoomPowerAction : RoomStep {
    RoomPowerAction(GameState& state, Room& room, const AILayout& roomAI) : RoomStep(state, room), _roomAI(roomAI) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    const AILayout& _roomAI;
};

}  // namespace SharedModel
