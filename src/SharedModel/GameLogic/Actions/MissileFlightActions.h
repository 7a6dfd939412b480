#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Missiles: how they are made and fly.
namespace SharedModel {

struct Craft;
struct Missile;
struct Room;

struct CreateMissileFromRoomAction : AtomActionBase {
    CreateMissileFromRoomAction(GameState& state, Room& attackingRoom, Room* targetRoom)
        : AtomActionBase(state), _attackingRoom(attackingRoom), _targetRoom(targetRoom) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _attackingRoom;
    Room* _targetRoom;
    bool _hasShot = false;
};

struct AddMissileToListAction : AtomActionBase {
    AddMissileToListAction(GameState& state, Room& attackingRoom, Room* targetRoom)
        : AtomActionBase(state), _attackingRoom(attackingRoom), _targetRoom(targetRoom) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Room& _attackingRoom;
    Room* _targetRoom;
    void AimRocket(Missile& missile);
};

struct InitMissileAction : MissileStep {
    using MissileStep::MissileStep;
    void Execute() override;
};

struct CreateMissileFromStationShipAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct CreateMissileFromAntiCraftRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    std::vector<Missile*> _shots;
};

struct CreateMissileFromCraftWithTargetRoomAction : AtomActionBase {
    CreateMissileFromCraftWithTargetRoomAction(GameState& state, Craft& craft, Room* targetRoom)
        : AtomActionBase(state), _craft(craft), _targetRoom(targetRoom) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Craft& _craft;
    Room* _targetRoom;
    std::vector<Missile*> _shots;
};

struct RunMissile2Action : AtomActionBase {
    using AtomActionBase::AtomActionBase;
    void Execute() override;

private:
    void FlyToRoom(Missile& missile);
    void FlyToCraft(Missile& missile);
    void ReachShip(Missile& missile);
    void HitCraft(Missile& missile);
};

struct MissileImmediateFireAction : MissileStep {
    using MissileStep::MissileStep;
    void Execute() override;
    void ActionStart(BattleView& view) override;
};

struct MissileLinearFireAction : MissileStep {
    using MissileStep::MissileStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

// Tells whoever watches that a missile is gone.
struct MissileEndAction : MissileStep {
    using MissileStep::MissileStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct MissilesCalculatePositionAction : MissileStep {
    using MissileStep::MissileStep;
    void Execute() override;
};

struct MissileNextFrameAction : MissileStep {
    using MissileStep::MissileStep;
    void Execute() override;
};

struct UpdateMissilePositionAction : MissileStep {
    UpdateMissilePositionAction(GameState& state, Missile& missile, double x, double y)
        : MissileStep(state, missile), _x(x), _y(y) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    double _x;
    double _y;
};

}  // namespace SharedModel
