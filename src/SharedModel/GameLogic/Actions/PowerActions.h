#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

// Power of rooms: what they get, lose and produce.
namespace SharedModel {

struct Room;
struct Ship;

struct SetRoomAssignedPowerAction : AtomActionBase {
    SetRoomAssignedPowerAction(GameState& state, Room& room, double power)
        : AtomActionBase(state), _room(room), _power(power) {}
    void Execute() override;

private:
    Room& _room;
    double _power;
};

struct SetRoomBattleSystemPowerAction : AtomActionBase {
    SetRoomBattleSystemPowerAction(GameState& state, Room& room, int power)
        : AtomActionBase(state), _room(room), _power(power) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    int _power;
};

struct UpdateRoomPowerGeneratedAction : AtomActionBase {
    UpdateRoomPowerGeneratedAction(GameState& state, Room& room, int updatedPower)
        : AtomActionBase(state), _room(room), _updatedPower(updatedPower) {}
    void Execute() override;

private:
    Room& _room;
    int _updatedPower;
};

struct ShipPowerLeftChangedAction : ShipStep {
    using ShipStep::ShipStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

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
    double _deductedPowerValue;
    int _unAssignedPowerOfShip;
};

struct ReassignPowerForRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct SetPowerManualCommandForRoomAction : AtomActionBase {
    SetPowerManualCommandForRoomAction(GameState& state, Room& room, GamePlayer& player, const Command& command)
        : AtomActionBase(state), _room(room), _player(player), _command(command) {}
    void Execute() override;

private:
    bool Apply();  // false when the wanted power was in force or cannot be had
    Room& _room;
    GamePlayer& _player;
    const Command& _command;
};

struct SetPlayerRoomPowerAIEnabledAction : AtomActionBase {
    SetPlayerRoomPowerAIEnabledAction(GameState& state, bool isEnable, GamePlayer& player)
        : AtomActionBase(state), _isEnable(isEnable), _player(player) {}
    void Execute() override;

private:
    bool _isEnable;
    GamePlayer& _player;
};

struct RoomPowerAction : AtomActionBase {
    RoomPowerAction(GameState& state, Room& room, const AILayout& roomAI)
        : AtomActionBase(state), _room(room), _roomAI(roomAI) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Room& _room;
    const AILayout& _roomAI;
};

}  // namespace SharedModel
