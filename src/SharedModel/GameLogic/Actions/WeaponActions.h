#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Room/Room.h"

// Weapons that shoot, and what they aim at.
namespace SharedModel {

struct RoomShootEnemyRoomAction : AtomActionBase {
    RoomShootEnemyRoomAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RoomShootEnemyRoomWithCarrierAction : AtomActionBase {
    RoomShootEnemyRoomWithCarrierAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RoomAntiCraftAutoSetTargetAction : AtomActionBase {
    RoomAntiCraftAutoSetTargetAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RoomShootEnemyCraftsWithAntiCraftAction : AtomActionBase {
    RoomShootEnemyCraftsWithAntiCraftAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct SetTargetRoomAction : AtomActionBase {
    SetTargetRoomAction(GameState& state, Room& room, Room* targetRoom)
        : AtomActionBase(state), _room(room), _targetRoom(targetRoom) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    Room* _targetRoom;
    const Room* _previousTarget = _room.TargetRoom;
};

struct SetTargetRoomWithCandidatesAction : AtomActionBase {
    SetTargetRoomWithCandidatesAction(GameState& state, Room& room, std::vector<Room*> candidates)
        : AtomActionBase(state), _room(room), _candidates(std::move(candidates)) {}
    void Execute() override;

private:
    Room& _room;
    std::vector<Room*> _candidates;
};

struct SetRoomTargetFromDesignatedTargetAction : AtomActionBase {
    SetRoomTargetFromDesignatedTargetAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct SetTargetManualCommandForRoomAction : AtomActionBase {
    SetTargetManualCommandForRoomAction(GameState& state, Room& room, const Command& command)
        : AtomActionBase(state), _room(room), _command(command) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    const Command& _command;
};

struct UpdateRoomVolleyLeftAction : AtomActionBase {
    UpdateRoomVolleyLeftAction(GameState& state, Room& room, int volleyLeft)
        : AtomActionBase(state), _room(room), _volleyLeft(volleyLeft) {}
    void Execute() override;

private:
    Room& _room;
    int _volleyLeft;
};

struct RemoveVolleyLeftAction : AtomActionBase {
    RemoveVolleyLeftAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct UpdateVolleyLeftAndProgressOfRoomWhenChangeMissileAction : AtomActionBase {
    UpdateVolleyLeftAndProgressOfRoomWhenChangeMissileAction(GameState& state, Room& room)
        : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

}  // namespace SharedModel
