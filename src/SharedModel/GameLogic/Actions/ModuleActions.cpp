#include "SharedModel/GameLogic/Actions/ModuleActions.h"

#include <algorithm>
#include <cmath>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewDamageActions.h"
#include "SharedModel/GameLogic/Actions/CrewEffectActions.h"
#include "SharedModel/GameLogic/Actions/MissileHitActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Missile.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

static constexpr int TurretChargeFrames = 40;

static ModuleType TypeOf(const Item& item) { return OrBlank(item.ItemDesign()).ModuleType; }

// ---- Damage ----

// The first module that can takes the whole hit, and the room nothing.
void RoomModuleItemsTakeDamageAction::Execute() {
    if (_room.ProtectRoomFrame >= 1) return;
    if (_room.DisableCount >= 1) {
        for (Item* item : _room.Items) item->ModuleShouldBeRemoved = true;
        return;
    }
    const auto shield = std::ranges::find_if(_room.Items, [](const Item* item) {
        const ModuleType type = TypeOf(*item);
        return !item->IsBrokenModule() && !item->ModuleShouldBeRemoved &&
               (type == ModuleType::Sandbag || (type == ModuleType::Turret && item->ItemDesign()->Priority != 0));
    });
    if (shield == _room.Items.end()) return;
    Run(OneItemTakeDamageAction(gameState, **shield));
    gameState.SetRoomDamageLeft(0);
}
void RoomModuleItemsTakeDamageAction::ActionEnd(BattleView& view) { view.RoomModuleItemsTakeDamage(_room); }

void OneItemTakeDamageAction::Execute() {
    _item.BattleHp = Core::FloorToInt(_item.BattleHp - gameState.RoomDamageLeft());
    if (_item.BattleHp <= 0) _item.ModuleShouldBeRemoved = true;
}
void OneItemTakeDamageAction::ActionEnd(BattleView& view) { view.OneItemTakeDamage(_item); }

// ---- Traps ----

void RoomModuleTriggeredAction::Execute() { _room.ExplodeModuleTriggeredFrame = gameState.FrameNumber; }
void RoomModuleTriggeredAction::ActionEnd(BattleView& view) {
    view.RoomModuleTriggered(_room, ModuleActionType::Trigger);
}

void RoomModuleTriggerResetAction::Execute() { _room.ExplodeModuleTriggeredFrame = 0; }

// Hits everybody in the room, its own crew first.
void RoomModuleTrapExplodeAction::Execute() {
    const int hpDamage = _room.GetTotalItemsValue(ModuleType::Trap, StatsEnhancementType::Damage);
    const int freezeFrames = _room.GetTotalItemsValue(ModuleType::Trap, StatsEnhancementType::Ability);
    Explode(_room.YourCurrentCharacters, freezeFrames, hpDamage);
    Explode(_room.EnemyCurrentCharacters, freezeFrames, hpDamage);
    if (hpDamage > 0)
        for (Item* item : _room.Items)
            if (TypeOf(*item) == ModuleType::Trap) item->ModuleShouldBeRemoved = true;
    _room.ItemsExploded = true;
}

// From the last to the first, since the dead leave the list.
void RoomModuleTrapExplodeAction::Explode(const CrewById& crew, int freezeFrames, int hpDamage) {
    for (size_t i = crew.size(); i-- > 0;)
        if (i < crew.size())
            Run(CharacterSetOnTrapAction(gameState, *(crew.begin() + i)->second, freezeFrames, hpDamage));
}

void RoomModuleTrapExplodeAction::ActionEnd(BattleView& view) {
    view.RoomModuleTriggered(_room, ModuleActionType::Activate);
}

// ---- Turrets ----

void RoomTurretAction::Execute() {
    for (size_t i = 0; i < _room.Items.size(); ++i) {
        Item& item = *_room.Items[i];
        if (TypeOf(item) != ModuleType::Turret || item.IsBrokenModule()) continue;
        if (item.ActionFrame < TurretChargeFrames) Run(RoomTurretProgressAction(gameState, _room, item));
        else Run(RoomTurretShootAction(gameState, _room, item));
    }
}

void RoomTurretProgressAction::Execute() { ++_item.ActionFrame; }

// Those who came for this room before those who pass through. Without a target the turret stays charged.
void RoomTurretShootAction::Execute() {
    for (const CrewById* crew : {&_room.EnemyTargetCharacters, &_room.EnemyCurrentCharacters})
        for (const auto& [characterId, character] : *crew)
            if (!_target && character->CurrentGridRoom && character->CurrentGridRoom->Id == _room.Id &&
                character->BattleCharacterHp > 0)
                _target = character;
    if (!_target) return;
    Run(CharacterTakeDamageAction(gameState, *_target, _item.ItemDesign()->ModuleArgument));
    _item.ActionFrame = 0;
}
void RoomTurretShootAction::ActionEnd(BattleView& view) {
    if (_target) view.RoomTurretShoot(_room, _item, _target);
}

void ItemResetTurretAction::Execute() { _item.ActionFrame = 0; }

// ---- Bombs ----

void RoomDeployBombToTargetRoomAction::Execute() {
    if (!IsReady(_room) || !_room.RoomDesign()) return;
    if (!_room.EquippedAttackModuleItemDesignId || !_room.TargetRoom || _room.InBattleAmmoCount() < 1) return;
    const ItemDesign& design = OrBlank(ItemDesign::FindById(*_room.InBattleAmmo));
    Run(RoomConsumeItemAction(gameState, _room));
    Item& bomb = gameState.NewItem();
    bomb.Id = _room.GamePlayer->NextGenerateObjectId++;
    bomb.ItemDesignId = design.Id;
    bomb.Quantity = 1;
    bomb.DeployFrame = gameState.FrameNumber;
    bomb.ActionFrame = gameState.FrameNumber + design.ModuleArgument * FramesPerSecond;
    bomb.BattleHp = design.EnhancementPoint;
    bomb.ShipId = _room.ShipId;
    Run(AddAttackModuleToRoomAction(gameState, *_room.TargetRoom, bomb));
    Run(RoomUpdateProgressAction(gameState, _room, 0));
}

void AddAttackModuleToRoomAction::Execute() { _room.Items.push_back(&_item); }
void AddAttackModuleToRoomAction::ActionEnd(BattleView& view) { view.AddAttackModuleToRoom(_room, _item); }

void ProcessRoomModulesAction::Execute() {
    if (_room.EMP > 0) return;
    std::vector<Item*> bombs;
    std::ranges::copy_if(_room.Items, std::back_inserter(bombs),
                         [](const Item* item) { return TypeOf(*item) == ModuleType::Bomb; });
    for (Item* bomb : bombs) {
        if (bomb->BattleHp <= 0) Run(RemoveItemFromRoomAction(gameState, _room, *bomb));
        if (gameState.FrameNumber < bomb->ActionFrame) continue;
        Run(BombExplodeAction(gameState, _room, *bomb));
        Run(RemoveItemFromRoomAction(gameState, _room, *bomb));
    }
}

void BombExplodeAction::Execute() {
    const MissileDesign* explosion = OrBlank(_item.ItemDesign()).MissileDesign();
    if (!explosion) return;
    Missile missile;
    missile.PropertyFromDesign(*explosion, gameState, 1);
    missile.TargetRoom = &_room;
    Run(MissileCalculateDamageForSingleRoomAction(gameState, missile, _room));
}
void BombExplodeAction::ActionEnd(BattleView& view) { view.BombExplode(_room, _item); }

void RemoveItemFromRoomAction::Execute() { std::erase(_room.Items, &_item); }
void RemoveItemFromRoomAction::ActionEnd(BattleView& view) { view.RemoveItemFromRoom(_room, _item); }

}  // namespace SharedModel
