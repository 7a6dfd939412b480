#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Room/RoomBattle.h"

// Modules in rooms: traps, turrets, sandbags and bombs.
namespace SharedModel {

struct ProcessRoomModulesAction : AtomActionBase {
    ProcessRoomModulesAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RoomModuleItemsTakeDamageAction : AtomActionBase {
    RoomModuleItemsTakeDamageAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
};

struct OneItemTakeDamageAction : AtomActionBase {
    OneItemTakeDamageAction(GameState& state, Item& item) : AtomActionBase(state), _item(item) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Item& _item;
};

struct RoomModuleTriggeredAction : AtomActionBase {
    RoomModuleTriggeredAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
};

struct RoomModuleTriggerResetAction : AtomActionBase {
    RoomModuleTriggerResetAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RoomModuleTrapExplodeAction : AtomActionBase {
    RoomModuleTrapExplodeAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    void Explode(const CrewById& crew, int hpDamage);
};

struct RoomTurretAction : AtomActionBase {
    RoomTurretAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RoomTurretProgressAction : AtomActionBase {
    RoomTurretProgressAction(GameState& state, Room& room, Item& item)
        : AtomActionBase(state), _room(room), _item(item) {}
    void Execute() override;

private:
    Room& _room;
    Item& _item;
};

struct RoomTurretShootAction : AtomActionBase {
    RoomTurretShootAction(GameState& state, Room& room, Item& item) : AtomActionBase(state), _room(room), _item(item) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    Item& _item;
    Character* _target = nullptr;
};

struct ItemResetTurretAction : AtomActionBase {
    ItemResetTurretAction(GameState& state, Item& item) : AtomActionBase(state), _item(item) {}
    void Execute() override;

private:
    Item& _item;
};

struct RoomDeployBombToTargetRoomAction : AtomActionBase {
    RoomDeployBombToTargetRoomAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct AddAttackModuleToRoomAction : AtomActionBase {
    AddAttackModuleToRoomAction(GameState& state, Room& room, Item& item)
        : AtomActionBase(state), _room(room), _item(item) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    Item& _item;
};

struct BombExplodeAction : AtomActionBase {
    BombExplodeAction(GameState& state, Room& room, Item& item) : AtomActionBase(state), _room(room), _item(item) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    Item& _item;
};

struct RemoveItemFromRoomAction : AtomActionBase {
    RemoveItemFromRoomAction(GameState& state, Room& room, Item& item)
        : AtomActionBase(state), _room(room), _item(item) {}
    void Execute() override;

private:
    Room& _room;
    Item& _item;
};

}  // namespace SharedModel
