#include "SharedModel/GameLogic/Actions/SpecialPowerActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewDamageActions.h"
#include "SharedModel/GameLogic/Actions/CrewEffectActions.h"
#include "SharedModel/GameLogic/Actions/CrewFrameActions.h"
#include "SharedModel/GameLogic/Actions/CrewPlaceActions.h"
#include "SharedModel/GameLogic/Actions/CrewWorkActions.h"
#include "SharedModel/GameLogic/Actions/MissileHitActions.h"
#include "SharedModel/GameLogic/Actions/RoomEffectActions.h"
#include "SharedModel/GameLogic/Actions/RoomSystemActions.h"
#include "SharedModel/GameLogic/Actions/TeleportActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

// The cool-down starts even where the power finds nothing to do.
void RunCharacterSpecialPowerAction::Execute() {
    const std::optional<AbilityKey> power = _character.ReadyPower(gameState.FrameNumber);
    if (!power) return;
    _character.FrameCharacterUsedAbility = gameState.FrameNumber;
    const Room* const place = _character.CurrentGridRoom;
    const bool isAboardEnemy = place && !GameState::AreInTheSameSide(_character, *place);
    if (_character.GetCharacterAbility()->IsForBoarders() && !isAboardEnemy) return;
    if (_character.IsWherePowersWork()) UseInRoom(*power, *_character.CurrentGridRoom);
    if (power == AbilityKey::FIRST_AID) Run(CharacterFirstAidAction(gameState, _character));
    if (power == AbilityKey::PHASE_SHIFT) Run(CharacterUpdateInvulnerFrameAction(gameState, _character));
    if (power == AbilityKey::BLAZE_WALK) Run(CharacterArsonAction(gameState, _character));
    if (power == AbilityKey::BLOODLUST) Run(CharacterBloodlustAction(gameState, _character));
    if (power == AbilityKey::TELEPORT) Run(CharacterCrossOverAction(gameState, _character));
}
void RunCharacterSpecialPowerAction::ActionEnd(BattleView& view) {
    view.SetCharacterAbilityUsed(_character.Id, gameState.FrameNumber);
}

void RunCharacterSpecialPowerAction::UseInRoom(AbilityKey power, Room& room) {
    switch (power) {
        case AbilityKey::HEALING_RAIN: return Run(CharacterHealingRainAction(gameState, _character));
        case AbilityKey::RUSH_COMMAND: return Run(CharacterRushCommandAction(gameState, _character));
        case AbilityKey::URGENT_REPAIR: return Run(CharacterUrgentRepairAction(gameState, room, _character));
        case AbilityKey::CRITICAL_ATTACK: return Run(CharacterCriticalHitAction(gameState, _character));
        case AbilityKey::POISON_GAS: return Run(CharacterSetPoisonAction(gameState, _character));
        case AbilityKey::ULTRA_DISMANTLE: return Run(CharacterUltraDismantleAction(gameState, _character));
        case AbilityKey::CRYO_BLAST: return Run(CharacterCryoBlastAction(gameState, _character));
        case AbilityKey::SYSTEM_HACK: return Run(CharacterSystemHackAction(gameState, _character));
        case AbilityKey::ARSON: return Run(CharacterArsonAction(gameState, _character));
        case AbilityKey::STASIS_SHIELD: return Run(CharacterStasisShieldAction(gameState, _character));
        default: return;
    }
}

// ---- For the crew ----

static int FullHpOf(const Character& character) { return Core::FloorToInt(character.Hp() * 100); }

void CharacterFirstAidAction::Execute() {
    if (_character.Hp() * 100 <= _character.BattleCharacterHp) return;
    const int healed = _character.AbilityValue() * 100 + _character.BattleCharacterHp;
    Run(UpdateCharacterBattleHpAction(gameState, _character, std::min(healed, FullHpOf(_character))));
}

// Drops of it: hundredths of hit points.
void CharacterHealingRainAction::Execute() {
    Room& room = *_character.CurrentGridRoom;
    const bool isOwnRoom = GameState::AreInTheSameSide(_character, room);
    for (const auto& [characterId, patient] : isOwnRoom ? room.YourTargetCharacters : room.EnemyCurrentCharacters) {
        if (patient->BattleCharacterHp < 1 || patient->CurrentGridRoom != &room) continue;
        const int healed = patient->BattleCharacterHp + _character.AbilityValue();
        Run(UpdateCharacterBattleHpAction(gameState, *patient, std::min(healed, FullHpOf(*patient))));
    }
}

void CharacterUpdateInvulnerFrameAction::Execute() {
    _character.InvulnerabilityFrame = _character.AbilityValue() * FramesPerSecond;
}

void CharacterBloodlustAction::Execute() { _character.BloodlustFrame = _character.AbilityValue() * FramesPerSecond; }

// ---- For the room ----

void CharacterRushCommandAction::Execute() {
    Room& room = *_character.CurrentGridRoom;
    if (room.CooldownTime == 0 && room.RoomType() != RoomType::Engine && room.AssignedPower > 0 &&
        room.Design().ReloadTime > 0 && Core::RoundAway(room.Progress, 5) < 1)
        Run(RoomAddRushLoadAction(gameState, room, _character.AbilityValue()));
}

// Whoever owns it: nobody harms the room, and it harms nobody.
void CharacterStasisShieldAction::Execute() {
    _character.CurrentGridRoom->ProtectRoomFrame = _character.AbilityValue() * FramesPerSecond;
}

// ---- Against the enemy ----

// Off for so many seconds. Unlike a shock, it spares the crew.
void CharacterSystemHackAction::Execute() { _character.CurrentGridRoom->EMP += _character.AbilityValue() * 100; }

void CharacterArsonAction::Execute() {
    Run(RoomAddFireAction(gameState, *_character.CurrentGridRoom, _character.AbilityValue() * 100));
}

void CharacterCriticalHitAction::Execute() {
    Room& room = *_character.CurrentGridRoom;
    gameState.ArmTraps(&room);
    const CrewById& enemies =
        GameState::AreInTheSameSide(_character, room) ? room.EnemyTargetCharacters : room.YourTargetCharacters;
    const auto target = std::ranges::find_if(enemies, [&](const auto& entry) {
        return entry.second->CurrentGridRoom == &room && entry.second->BattleCharacterHp > 0;
    });
    if (target != enemies.end())
        Run(CharacterTakeDamageAction(gameState, *target->second, _character.AbilityValue() * 100));
}

void CharacterSetPoisonAction::Execute() {
    Room& room = *_character.CurrentGridRoom;
    const CrewById& enemies =
        GameState::AreInTheSameSide(_character, room) ? room.EnemyCurrentCharacters : room.YourTargetCharacters;
    if (std::ranges::any_of(enemies, [](const auto& entry) { return entry.second->BattleCharacterHp > 0; }))
        Run(RoomBioToCharactersAction(gameState, room, _character.AbilityValue(), &_character));
}

void CharacterUltraDismantleAction::Execute() {
    gameState.SetRoomDamageLeft(_character.AbilityValue());
    Run(RoomTakeDamageAction(gameState, *_character.CurrentGridRoom));
}

// For so many frames.
void CharacterCryoBlastAction::Execute() {
    const Room& room = *_character.CurrentGridRoom;
    for (const auto& [characterId, enemy] :
         GameState::AreInTheSameSide(_character, room) ? room.EnemyCurrentCharacters : room.YourCurrentCharacters)
        Run(CharacterApplyHazardFreezeAction(gameState, *enemy, _character.AbilityValue()));
}

}  // namespace SharedModel
