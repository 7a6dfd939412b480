#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Fighters that fly to a ship and shoot at its rooms.
namespace SharedModel {

struct Craft;
struct Room;

struct CreateCraftAction : RoomStep {
    CreateCraftAction(GameState& state, Room& room, Room* targetRoom)
        : RoomStep(state, room), _targetRoom(targetRoom) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room* _targetRoom;
    std::vector<int> _craftIds;
};

struct RunCraftsAction : AtomActionBase {
    using AtomActionBase::AtomActionBase;
    void Execute() override;

private:
    void Orbit(Craft& craft);
};

struct UpdateCraftsPositionAction : AtomActionBase {
    UpdateCraftsPositionAction(GameState& state, Craft& craft, double x, double y)
        : AtomActionBase(state), _craft(craft), _x(x), _y(y) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Craft& _craft;
    double _x;
    double _y;
};

struct UpdateCraftsProgressAction : AtomActionBase {
    UpdateCraftsProgressAction(GameState& state, Craft& craft, double progress)
        : AtomActionBase(state), _craft(craft), _progress(progress) {}
    void Execute() override;

private:
    Craft& _craft;
    double _progress;
};

struct DestroyCraftAction : AtomActionBase {
    DestroyCraftAction(GameState& state, Craft& craft) : AtomActionBase(state), _craft(craft) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Craft& _craft;
};

struct UpdateTargetRoomOfCraftsWhenCarrierRoomChangesTargetAction : RoomStep {
    UpdateTargetRoomOfCraftsWhenCarrierRoomChangesTargetAction(GameState& state, Room& room, Room* targetRoom)
        : RoomStep(state, room), _targetRoom(targetRoom) {}
    void Execute() override;

private:
    Room* _targetRoom;
};

}  // namespace SharedModel
