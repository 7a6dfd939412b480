/*
 * Declares the steps by which a room shoots, picks or is given its target, and has its count of
 * volleys set. Each binds its room through RoomStep, takes further input in its constructor and
 * does its work in Execute, which a parent reaches through Run. The two steps that override
 * ActionEnd also have something to tell a view once Execute and its children are done.
 */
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

struct SetTargetRoomAction : RoomStep {
    SetTargetRoomAction(GameState& state, Room& room, Room* targetRoom)
        : RoomStep(state, room), _targetRoom(targetRoom) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room* _targetRoom;
    // Read while the step is being built, after the base has bound _room and before Execute can
    // change the target, so that ActionEnd still has the old one.
    const Room* _previousTarget = _room.TargetRoom;
};

struct SetTargetRoomWithCandidatesAction : RoomStep {
    SetTargetRoomWithCandidatesAction(GameState& state, Room& room, RoomList candidates)
        : RoomStep(state, room), _candidates(std::move(candidates)) {}
    void Execute() override;

private:
    RoomList _candidates;
};

struct SetRoomTargetFromDesignatedTargetAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct SetTargetManualCommandForRoomAction : RoomStep {
    SetTargetManualCommandForRoomAction(GameState& state, Room& room, const Command& command)
        : RoomStep(state, room), _command(command) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    // Only a reference, so the command must live until ActionEnd has returned.
    const Command& _command;
};

struct UpdateRoomVolleyLeftAction : RoomStep {
    UpdateRoomVolleyLeftAction(GameState& state, Room& room, int volleyLeft)
        : RoomStep(state, room), _volleyLeft(volleyLeft) {}
    void Execute() override;

private:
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
