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
    void ActionStart(BattleView& view) override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _attackingRoom;
    Room* _targetRoom;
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

struct InitMissileAction : AtomActionBase {
    InitMissileAction(GameState& state, Missile& missile) : AtomActionBase(state), _missile(missile) {}
    void Execute() override;

private:
    Missile& _missile;
};

struct CreateMissileFromStationShipAction : AtomActionBase {
    CreateMissileFromStationShipAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct CreateMissileFromAntiCraftRoomAction : AtomActionBase {
    CreateMissileFromAntiCraftRoomAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    Missile* _newest = nullptr;
};

struct CreateMissileFromCraftWithTargetRoomAction : AtomActionBase {
    CreateMissileFromCraftWithTargetRoomAction(GameState& state, Craft& craft, Room* targetRoom)
        : AtomActionBase(state), _craft(craft), _targetRoom(targetRoom) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Craft& _craft;
    Room* _targetRoom;
    Missile* _newest = nullptr;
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

struct MissileImmediateFireAction : AtomActionBase {
    MissileImmediateFireAction(GameState& state, Missile& missile) : AtomActionBase(state), _missile(missile) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Missile& _missile;
};

struct MissileLinearFireAction : AtomActionBase {
    MissileLinearFireAction(GameState& state, Missile& missile) : AtomActionBase(state), _missile(missile) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Missile& _missile;
};

struct MissilesCalculatePositionAction : AtomActionBase {
    MissilesCalculatePositionAction(GameState& state, Missile& missile) : AtomActionBase(state), _missile(missile) {}
    void Execute() override;

private:
    Missile& _missile;
};

struct MissileNextFrameAction : AtomActionBase {
    MissileNextFrameAction(GameState& state, Missile& missile) : AtomActionBase(state), _missile(missile) {}
    void Execute() override;

private:
    Missile& _missile;
};

struct UpdateMissilePositionAction : AtomActionBase {
    UpdateMissilePositionAction(GameState& state, Missile& missile, double x, double y)
        : AtomActionBase(state), _missile(missile), _x(x), _y(y) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Missile& _missile;
    double _x;
    double _y;
};

}  // namespace SharedModel
