#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// What each room does in a frame.
namespace SharedModel {

struct ActionType;
struct AILayout;
struct ParseEntity;
struct Room;

bool IsCharged(const Room& room);
// Charged, and not shut off by its protection.
bool IsReady(const Room& room);

struct RunPlayerRoomActionsAction : PlayerStep {
    using PlayerStep::PlayerStep;
    void Execute() override;

private:
    void RunRoom(Room& room);
    std::vector<Command> Take(FrameCommands& commands);
    void Postpone(FrameCommands& commands);
    void RunManualCommands(Room& room);
    void ObeyTargets(Room& room);
    bool MayRun(const Room& room, const ActionType& action) const;
    void RunAICommands(Room& room);
    bool SetTarget(Room& room, const AILayout& command);
    void Charge(Room& room);
    void RunSystem(Room& room);

    GamePlayer* const _opponent = gameState.GetOpponentPlayerToAttack(_player);
};

struct RoomResetEveryFrameAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RoomUpdateProgressAction : RoomStep {
    RoomUpdateProgressAction(GameState& state, Room& room, double progress)
        : RoomStep(state, room), _progress(progress) {}
    void Execute() override;

private:
    double _progress;
};

struct RoomUpdateCooldownTimeAction : RoomStep {
    RoomUpdateCooldownTimeAction(GameState& state, Room& room, int cooldownTime)
        : RoomStep(state, room), _cooldownTime(cooldownTime) {}
    void Execute() override;

private:
    int _cooldownTime;
};

struct RoomAddRushLoadAction : RoomStep {
    RoomAddRushLoadAction(GameState& state, Room& room, int seconds) : RoomStep(state, room), _seconds(seconds) {}
    void Execute() override;

private:
    int _seconds;
};

struct SetRoomAIEnabledAction : AtomActionBase {
    SetRoomAIEnabledAction(GameState& state, Argument argument, bool isEnable, Room& room)
        : AtomActionBase(state), _argument(argument), _isEnable(isEnable), _room(room) {}
    void Execute() override;

private:
    Argument _argument;
    bool _isEnable;
    Room& _room;
};

struct UpdateRoomCurrentCapacityAction : RoomStep {
    UpdateRoomCurrentCapacityAction(GameState& state, Room& room, int updatedCapacity)
        : RoomStep(state, room), _updatedCapacity(updatedCapacity) {}
    void Execute() override;

private:
    int _updatedCapacity;
};

// One unit of what is loaded.
struct RoomConsumeItemAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

}  // namespace SharedModel
