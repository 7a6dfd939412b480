#include "SharedModel/GroundBattleLogic/Actions/BuffActions.h"

#include "Core/Numbers.h"
#include "SharedModel/GroundBattleLogic/Actions/DamageActions.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"

namespace SharedModel {

// ---- Each frame, each second ----

void GBPlayerBuffDebuffCheckAction::Execute() {
    if (_player.Fire > 0 && gameState.FrameNumber >= _player.FireGoneAtFrame)
        Run(GBGroundBattlePlayerAddFireAction(gameState, _player, -_player.Fire));
}

void GBCharacterCheckBuffDebuffAction::Execute() {
    if (_character.BattleCharacterHp < 1 || !gameState.IsSecondFrame()) return;
    if (_character.Bio > 0) {
        Run(GBCharacterTakeBioDamageAction(gameState, _character));
        Run(GBCharacterAddBioAction(gameState, _character, -Battle::BioReducePerSecond));
    }
    if (_character.GroundBattlePlayer->Fire > 0) Run(GBCharacterTakeFireDamageAction(gameState, _character));
    if (_character.BattleCharacterHp < 1) return;
    if (_character.Freeze > 0) {
        Run(GBCharacterTakeFreezeDamageAction(gameState, _character));
        Run(GBCharacterAddFreezeAction(gameState, _character, -Battle::FreezeReducePerSecond));
    }
    if (_character.BattleCharacterHp > 0 && _character.Emp > 0) {
        Run(GBCharacterTakeEmpDamageAction(gameState, _character));
        Run(GBCharacterAddEmpAction(gameState, _character, -Battle::EMPReducePerSecond));
    }
}

// ---- Amounts ----

// The latest addition alone tells when the whole fire goes out.
void GBGroundBattlePlayerAddFireAction::Execute() {
    _player.Fire += _added;
    if (_added > 0) {
        _player.FireGoneAtFrame = gameState.FrameNumber + Core::ConvertDoubleToInt(_added / 100) * FramesPerSecond;
        LogDebug("{0} adds fire damage [{1}], totally [{2}] fire", _player, _added, _player.Fire);
    }
    if (_player.Fire >= 0) return;
    _player.Fire = 0;
    _player.FireGoneAtFrame = 0;
    LogDebug("{0} fire reduced to 0.", _player);
}

void GBCharacterAddEffectBase::AddTo(double& amount, int afterResistance, const char* effect) {
    if (_added > 0) _added = afterResistance;
    amount += _added;
    LogDebug("{0} adds {3} damage [{1}], totally [{2}] {3}", _character, _added, amount, effect);
}

void GBCharacterAddBioAction::Execute() { AddTo(_character.Bio, _character.CalculateBiologicalDamage(_added), "bio"); }
void GBCharacterAddBioAction::ActionStart(GroundBattleView& view) {
    view.CharacterPlayTakeDamageAnimation(_character, true, CharacterStatType::BioDamage, 0);
}

void GBCharacterAddEmpAction::Execute() { AddTo(_character.Emp, _character.CalculateEMPDamage(_added), "emp"); }
void GBCharacterAddEmpAction::ActionStart(GroundBattleView& view) {
    view.CharacterPlayTakeDamageAnimation(_character, true, CharacterStatType::EmpDamage, 0);
}

void GBCharacterAddFreezeAction::Execute() {
    AddTo(_character.Freeze, _character.CalculateFreezeDamage(_added), "freeze");
}
void GBCharacterAddFreezeAction::ActionStart(GroundBattleView& view) {
    view.CharacterPlayTakeDamageAnimation(_character, true, CharacterStatType::FreezeDamage, 0);
}

// ---- Damage ----

void GBCharacterTakeBioDamageAction::Execute() {
    LogDebug("{0} takes bio damage [{1}]", _character, _character.Bio);
    Run(GBCharacterTakeDamageAction(gameState, _character, _character.Bio));
}

void GBCharacterTakeEmpDamageAction::Execute() {
    LogDebug("{0} takes emp damage [{1}]", _character, _character.Emp);
    Run(GBCharacterTakeDamageAction(gameState, _character, _character.Emp));
}

void GBCharacterTakeFreezeDamageAction::Execute() {
    LogDebug("{0} takes freeze damage [{1}]", _character, _character.Freeze);
    Run(GBCharacterTakeDamageAction(gameState, _character, _character.Freeze));
}

void GBCharacterTakeFireDamageAction::Execute() {
    const double raw = _character.GroundBattlePlayer->Fire * Battle::FireValueToDamageRate;
    const int damage = _character.CalculateFireDamage(raw);
    LogDebug("{0} takes fire damage [{1}](raw:{2})", _character, damage, raw);
    Run(GBCharacterTakeDamageAction(gameState, _character, damage));
}
void GBCharacterTakeFireDamageAction::ActionStart(GroundBattleView& view) {
    view.CharacterPlayTakeDamageAnimation(_character, true, CharacterStatType::FireDamage, 0);
}

}  // namespace SharedModel
