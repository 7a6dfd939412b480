#include "SharedModel/GroundBattleLogic/Actions/DamageActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GroundBattleLogic/Actions/BuffActions.h"
#include "SharedModel/GroundBattleLogic/Actions/MoveActions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/MissileDesign.h"
#include "SharedModel/Models/Designs/RoomDesign.h"
#include "SharedModel/Models/Room/Missile.h"

namespace SharedModel {

// ---- The attack ----

// What burns, freezes or blocks comes even where the blow was dodged, and where the target died of it.
void GBCharacterTakeCharacterDamageAction::Execute() {
    LogDebug("{0} attack {1}.", _attacker, _character);
    if (_character.BattleCharacterHp < 1 || _attacker.BattleCharacterHp < 1) return;
    if (_attacker.BattlePhysicalDamage() > 0) Strike();
    if (_attacker.BattleFireDamage() > 0)
        Run(GBGroundBattlePlayerAddFireAction(gameState, *_character.GroundBattlePlayer, _attacker.BattleFireDamage()));
    if (_attacker.BattleFreezeDamage() > 0)
        Run(GBCharacterTakeCharacterFreezeDamageAction(gameState, _character, _attacker.BattleFreezeDamage()));
    if (_attacker.BattleEmpDamage() > 0)
        Run(GBCharacterAddEmpAction(gameState, _character, _attacker.BattleEmpDamage()));
    if (_attacker.BattleBioDamage() > 0)
        Run(GBCharacterAddBioAction(gameState, _character, _attacker.BattleBioDamage()));
    --_attacker.CurrentStatus().Volley;
}

// The skills of crew collections take the place of the bare blow, but for frost, which comes with it.
void GBCharacterTakeCharacterDamageAction::Strike() {
    using enum EnhancementType;
    const EnhancementType skill = _attacker.CollectionEnhancementType;
    if (skill == FreezeAttackSkill)
        Run(GBCharacterTakeCharacterFreezeDamageAction(
            gameState, _character,
            std::max(_character.FreezeFrame, Core::ToInt32(_attacker.CollectionEnhancementValue))));
    if (skill != SharpShooterSkill && skill != InstantKillSkill && skill != BloodThirstSkill)
        return Run(GBCharacterTakeCharacterPhysicalDamageAction(gameState, _character, _attacker));
    Run(GBAttackerMoveForwardAction(gameState, _attacker, _character));
    Run(GBUpdateCharacterMovementStatusAction(gameState, _attacker, CharacterMovementStatus::AttackEnemyCharacter));
    if (skill == SharpShooterSkill)
        Run(GBCharacterTakeCharacterSharpShooterDamageAction(gameState, _character, _attacker));
    else if (skill == InstantKillSkill)
        Run(GBCharacterTakeCharacterInstantKillDamageAction(gameState, _character, _attacker));
    else Run(GBCharacterTakeCharacterBloodThirstDamageAction(gameState, _character, _attacker));
    Run(GBUpdateCharacterMovementStatusAction(gameState, _attacker, CharacterMovementStatus::Stand));
}

void GBCharacterTakePhysicalDamageAction::Execute() {
    bool isDodged = false;
    const int damage = gameState.CalculateCharacterDamageTo(_attackerAccuracy, _attackerLuck, _character.BattleDodge(),
                                                            _rawDamage, _canBeDodged, isDodged);
    if (!isDodged) return Run(GBCharacterTakeDamageAction(gameState, _character, damage));
    LogDebug("{0} dodge damage .", _character);
    Run(GBCharacterDodgeDamageAction(gameState, _character));
}

// Light feet are the luck of a blow.
GBCharacterTakeCharacterPhysicalDamageAction::GBCharacterTakeCharacterPhysicalDamageAction(GroundBattleState& state,
                                                                                           Character& character,
                                                                                           Character& attacker)
    : GBCharacterTakePhysicalDamageAction(state, character, attacker.BattleAccuracy(), attacker.BattleDodge(),
                                          attacker.BattlePhysicalDamage(), true),
      _attacker(attacker) {}

void GBCharacterTakeCharacterPhysicalDamageAction::Execute() {
    Run(GBAttackerMoveForwardAction(gameState, _attacker, _character));
    Run(GBUpdateCharacterMovementStatusAction(gameState, _attacker, CharacterMovementStatus::AttackEnemyCharacter));
    GBCharacterTakePhysicalDamageAction::Execute();
    Run(GBUpdateCharacterMovementStatusAction(gameState, _attacker, CharacterMovementStatus::Stand));
}

GroundBattle::CharacterTakeMissilePhysicalDamageAction::CharacterTakeMissilePhysicalDamageAction(
    GroundBattleState& state, Character& character, const Missile& missile)
    : GBCharacterTakePhysicalDamageAction(state, character, missile.MissileDesign->Accuracy / 100.0, 0,
                                          missile.RawPhysicalDamage, false) {}

void GBCharacterDodgeDamageAction::ActionEnd(GroundBattleView& view) { view.CharacterDodge(_character); }

// ---- Hit points ----

GBCharacterTakeDamageAction::GBCharacterTakeDamageAction(GroundBattleState& state, Character& character, double damage)
    : GBCharacterActionBase(state, character), _damage(Core::ConvertDoubleToInt(damage)) {
    EndAniDuration = ShortAnimation;
}

void GBCharacterTakeDamageAction::Execute() {
    if (_character.BattleCharacterHp < 1 || _character.InvulnerabilityFrame >= 1) return;
    LogDebug("{0}: Take damage {1}", _character, _damage);
    Run(GBUpdateCharacterBattleHpAction(gameState, _character,
                                        static_cast<double>(_character.BattleCharacterHp) - _damage));
}
void GBCharacterTakeDamageAction::ActionEnd(GroundBattleView& view) {
    view.CharacterPlayTakeDamageAnimation(_character, true, CharacterStatType{}, _damage);
    _character.RaiseVersion();
}

void GBUpdateCharacterBattleHpAction::Execute() {
    const double hp = std::min<double>(_updatedHp, Core::FloorToInt(_character.Hp() * 100));
    _character.BattleCharacterHp = hp < 0.00001 ? -1 : Core::ConvertDoubleToInt(hp);
    if (_character.BattleCharacterHp <= 0) Run(GBCharacterDeadCheckAction(gameState, _character));
}

// ---- Death ----

// The skill draws at every death, also when it is spent.
void GBCharacterDeadCheckAction::Execute() {
    if (_character.BattleCharacterHp > 0) return;
    if (_character.CollectionEnhancementType == EnhancementType::ResurrectSkill &&
        _character.CollectionEnhancementValue > gameState.GetRandomInt(100)) {
        _character.CollectionEnhancementValue = 0;
        Run(GBUpdateCharacterBattleHpAction(gameState, _character,
                                            std::min(100, Core::FloorToInt(_character.Hp() * 100))));
    }
    if (_character.BattleCharacterHp < 1) Run(GBWhenCharacterDiesAction(gameState, _character));
}

void GBWhenCharacterDiesAction::Execute() {
    if (_character.BattleCharacterHp >= 1) return;
    _character.FrameToAction = 0;
    GroundBattlePlayer& player = *_character.GroundBattlePlayer;
    if (std::erase(player.CurrentOnStageCharacters, &_character) == 0) return;
    for (Character* other : player.Row())
        if (other->GroundBattlePositionIndex > _character.GroundBattlePositionIndex && other->BattleCharacterHp > 0)
            Run(GBCharacterSwapPositionAction(gameState, _character, *other));
    player.DeadCharacters.push_back(&_character);
    _character.FrameCharacterDied = gameState.FrameNumber;
}
void GBWhenCharacterDiesAction::ActionEnd(GroundBattleView& view) { view.UpdateCharacterDead(_character); }

// ---- Skills ----

void GBCharacterTakeCharacterFreezeDamageAction::Execute() {
    if (_character.InvulnerabilityFrame >= 1) return;
    Run(GBCharacterAddFreezeAction(gameState, _character, _added));
    const bool isAttacker = _character.GroundBattlePlayer->GroupType == ShipGroupType::Attacking;
    _character.ResetAttackOrRepairFrame(gameState, isAttacker ? _character.FreezeFrame : _character.FreezeFrame - 1);
    Run(GBCharacterTakeFreezeDamageAction(gameState, _character));
}

void GBCharacterTakeCharacterSharpShooterDamageAction::Execute() {
    bool isDodged = false;
    const double damage = gameState.CalculateCharacterDamageTo(_attacker, _character, false, isDodged);
    const bool isDoubled = _attacker.CollectionEnhancementValue > gameState.GetRandomInt(100);
    Run(GBCharacterTakeDamageAction(gameState, _character, isDoubled ? damage * 2 : damage));
}

void GBCharacterTakeCharacterInstantKillDamageAction::Execute() {
    bool isDodged = false;
    const int damage = gameState.CalculateCharacterDamageTo(_attacker, _character, true, isDodged);
    if (_attacker.CollectionEnhancementValue > gameState.GetRandomInt(100))
        Run(GBCharacterTakeDamageAction(gameState, _character, _character.BattleCharacterHp));
    else if (isDodged) Run(GBCharacterDodgeDamageAction(gameState, _character));
    else Run(GBCharacterTakeDamageAction(gameState, _character, damage));
}

void GBCharacterTakeCharacterBloodThirstDamageAction::Execute() {
    bool isDodged = false;
    const int damage = gameState.CalculateCharacterDamageTo(_attacker, _character, false, isDodged);
    const int healed = Core::ConvertDoubleToInt(_attacker.CollectionEnhancementValue *
                                                std::min(_character.BattleCharacterHp, damage) / 100);
    Run(GBUpdateCharacterBattleHpAction(gameState, _attacker,
                                        static_cast<double>(_attacker.BattleCharacterHp) + healed));
    Run(GBCharacterTakeDamageAction(gameState, _character, damage));
}

}  // namespace SharedModel
