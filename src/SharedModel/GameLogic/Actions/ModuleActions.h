#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/Room/RoomBattle.h"

// Modules in rooms: traps, turrets, sandbags and bombs.
namespace SharedModel {

struct ProcessRoomModulesAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RoomModuleItemsTakeDamageAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct OneItemTakeDamageAction : AtomActionBase {
    OneItemTakeDamageAction(GameState& state, Item& item) : AtomActionBase(state), _item(item) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Item& _item;
};

struct RoomModuleTriggeredAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct RoomModuleTriggerResetAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RoomModuleTrapExplodeAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    void Explode(const CrewById& crew, int freezeFrames, int hpDamage);
};

struct RoomTurretAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RoomTurretProgressAction : ItemStep {
    using ItemStep::ItemStep;
    void Execute() override;
};

struct RoomTurretShootAction : ItemStep {
    using ItemStep::ItemStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Character* _target = nullptr;
};

struct ItemResetTurretAction : AtomActionBase {
    ItemResetTurretAction(GameState& state, Item& item) : AtomActionBase(state), _item(item) {}
    void Execute() override;

private:
    Item& _item;
};

struct RoomDeployBombToTargetRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct AddAttackModuleToRoomAction : ItemStep {
    using ItemStep::ItemStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct BombExplodeAction : ItemStep {
    using ItemStep::ItemStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct RemoveItemFromRoomAction : ItemStep {
    using ItemStep::ItemStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

}  // namespace SharedModel
