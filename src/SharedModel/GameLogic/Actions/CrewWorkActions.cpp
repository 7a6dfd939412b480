#include "SharedModel/GameLogic/Actions/CrewWorkActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewDamageActions.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/MissileHitActions.h"
#include "SharedModel/GameLogic/Actions/ModuleActions.h"
#include "SharedModel/GameLogic/Actions/PowerActions.h"
#include "SharedModel/GameLogic/Actions/RoomEffectActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

using enum CharacterMovementStatus;

// ---- When and what ----

void RunCharacterToRepairOrAttackAction::Execute() {
    if (_character.FreezeFrame >= 1) return;
    const CharacterMovementStatus status = _character.CharacterMovementStatus;
    if (status == Walking || (status >= MovingByLift && status <= WalkToLift)) {
        _character.FrameToAction = 0;
        return;
    }
    if (_character.FrameToAction < gameState.FrameNumber) _character.ResetAttackOrRepairFrame(gameState, 0);
    if (_character.AvailableDate >= gameState.Now() || _character.FrameToAction != gameState.FrameNumber) return;
    CharacterStatus& numbers = _character.CurrentStatus();
    if (numbers.Volley < 1) numbers.Volley = numbers.FullVolley;
    Run(CharacterRunMovementStatusUpdateLogicAction(gameState, _character));
    if (!_character.CurrentGridRoom) return;
    Work(*_character.CurrentGridRoom);
    if (_character.CurrentGridRoom) HealSomebody(*_character.CurrentGridRoom);
    _character.ResetAttackOrRepairFrame(gameState, 0);
}

void RunCharacterToRepairOrAttackAction::Work(Room& room) {
    switch (_character.CharacterMovementStatus) {
        case DefusedEnemyItem: return Run(CharacterDefuseModuleAction(gameState, _character, room));
        case RepairYourRoom: return Run(RoomTakeCharacterRepairAction(gameState, room, _character));
        case FightingFire: return Run(RoomCharacterFightFireAction(gameState, room));
        case AttackEnemyRoom:
            Run(RoomTakeCharacterDamageAction(gameState, room, _character));
            _character.IsAttackFrame = true;
            return;
        case AttackEnemyCharacter: return Fight(room);
        default: return;
    }
}

// Those who only pass through are not struck.
void RunCharacterToRepairOrAttackAction::Fight(Room& room) {
    const bool isOwnRoom = GameState::AreInTheSameSide(_character, room);
    const CrewById& enemies = isOwnRoom ? room.EnemyCurrentCharacters : room.YourCurrentCharacters;
    if (!isOwnRoom && enemies.empty()) {
        Run(RoomTakeCharacterDamageAction(gameState, room, _character));
        Run(UpdateCharacterMovementStatusAction(gameState, _character, AttackEnemyRoom));
        _character.IsAttackFrame = true;
        return;
    }
    const auto victim = std::ranges::find_if(enemies, [](const auto& entry) {
        const Character& enemy = *entry.second;
        return enemy.BattleCharacterHp > 0 && enemy.CurrentGridRoom &&
               enemy.CurrentGridRoom->Id == enemy.TargetRoomId();
    });
    if (victim != enemies.end()) Run(CharacterTakeCharacterDamageAction(gameState, *victim->second, _character));
    else if (isOwnRoom) return;
    _character.IsAttackFrame = true;
}

// With the medical skill it looks after the weakest comrade.
void RunCharacterToRepairOrAttackAction::HealSomebody(Room& room) {
    if (_character.CollectionEnhancementType != EnhancementType::MedicalSkill || room.Id != _character.TargetRoomId())
        return;
    Character* weakest = nullptr;
    for (const auto& [characterId, comrade] : GameState::AreInTheSameSide(_character, room)
                                                  ? room.YourBothCurrentTargetCharacters
                                                  : room.EnemyBothCurrentTargetCharacters)
        if (comrade != &_character && comrade->BattleCharacterHp >= 1 &&
            comrade->Hp() * 100 > comrade->BattleCharacterHp &&
            (!weakest || comrade->BattleCharacterHp < weakest->BattleCharacterHp))
            weakest = comrade;
    if (weakest)
        Run(UpdateCharacterBattleHpAction(
            gameState, *weakest,
            Core::ConvertDoubleToInt(weakest->BattleCharacterHp + _character.CollectionEnhancementValue)));
}

void CharacterDelayAttackRepairAction::Execute() { _character.FrameToAction += Battle::DelayWhenPhysicalDamageInFrame; }

// ---- Rooms ----

void RoomTakeCharacterDamageAction::Execute() {
    if (!_room.DoesHaveHp()) return;
    if (_room.BattleSystemPower < 1) {
        if (gameState.Log.IsEnable) LogDebug("Room {0} is damaged, skip character damage room.", _room.ToLogName());
        return;
    }
    if (_room.ProtectRoomFrame >= 1) return;
    Run(RoomTakeCharacterSpecialDamageAction(gameState, _room, _character));
    gameState.SetRoomDamageLeft(gameState.CalculateCharacterDamageTo(_character, _room));
    Run(RoomTakeDamageAction(gameState, _room));
    --_character.CurrentStatus().Volley;
}

void RoomTakeCharacterRepairAction::Execute() {
    const int full = _room.OriginalRoomHp * 100;
    if (_room.BattleSystemPower >= full) return;
    const int mostGenerated = _room.Design().MaxPowerGenerated;
    Run(SetRoomBattleSystemPowerAction(gameState, _room,
                                       _room.BattleSystemPower + Battle::CharacterRoomRepairPerAction));
    if (_room.PowerGenerated > mostGenerated) Run(UpdateRoomPowerGeneratedAction(gameState, _room, mostGenerated));
    if (full < _room.BattleSystemPower) Run(SetRoomBattleSystemPowerAction(gameState, _room, full));
    if (_room.RoomType() == RoomType::Reactor)
        Run(UpdateRoomPowerGeneratedAction(gameState, _room, _room.BattleSystemPower / 100));
}
void RoomTakeCharacterRepairAction::ActionEnd(BattleView& view) {
    view.RoomRepairLabel(_room, Battle::CharacterRoomRepairPerAction);
}

void CharacterUrgentRepairAction::Execute() {
    Run(RoomAddEMPAction(gameState, _room, -_room.EMP));
    const bool hasEnemies = std::ranges::any_of(_room.EnemyBothCurrentTargetCharacters, [](const auto& entry) {
        return entry.second->BattleCharacterHp >= 1 && entry.second->InvulnerabilityFrame < 1;
    });
    if (hasEnemies && _room.ShouldAssignTriggeredFrame()) Run(RoomModuleTriggeredAction(gameState, _room));
    Run(RoomAddFireAction(gameState, _room, -_room.Fire));
    // Only a room that is more than whole already is cut back; others may end above.
    const int full = _room.OriginalRoomHp * 100;
    const int repaired = _room.BattleSystemPower > full ? full : _room.BattleSystemPower + _character.AbilityValue();
    Run(SetRoomBattleSystemPowerAction(gameState, _room, repaired));
    const int mostGenerated = _room.Design().MaxPowerGenerated;
    if (_room.PowerGenerated > mostGenerated) Run(UpdateRoomPowerGeneratedAction(gameState, _room, mostGenerated));
    if (_room.RoomType() == RoomType::Reactor)
        Run(UpdateRoomPowerGeneratedAction(gameState, _room, _room.BattleSystemPower / 100));
}

// ---- Modules ----

void CharacterDefuseModuleAction::Execute() {
    if (!GameState::AreInTheSameSide(_character, _room)) return;
    const auto found = std::ranges::find_if(_room.Items, [](const Item* item) {
        return Battle::ModuleTypesCanDefuse.contains(OrBlank(item->ItemDesign()).ModuleType) && item->BattleHp > 0;
    });
    if (found == _room.Items.end()) return;
    Item& module = **found;
    const int science = _character.CurrentStatus().SciencePoint();
    if (module.BattleHp > science) {
        module.BattleHp -= science;
    } else {
        Run(RemoveItemFromRoomAction(gameState, _room, module));
    }
}

}  // namespace SharedModel
