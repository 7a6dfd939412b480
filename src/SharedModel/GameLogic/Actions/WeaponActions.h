#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Room/Room.h"

// Weapons that shoot, and what they aim at.
namespace SharedModel {

struct RoomShootEnemyRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RoomShootEnemyRoomWithCarrierAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RoomAntiCraftAutoSetTargetAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RoomShootEnemyCraftsWithAntiCraftAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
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
    SetTargetRoomWithCandidatesAction(GameState& state, Room& room, RoomList candidates)
        : AtomActionBase(state), _room(room), _candidates(std::move(candidates)) {}
    void Execute() override;

private:
    Room& _room;
    RoomList _candidates;
};

struct SetRoomTargetFromDesignatedTargetAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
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

struct RemoveVolleyLeftAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct UpdateVolleyLeftAndProgressOfRoomWhenChangeMissileAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

}  // namespace SharedModel
