#include "SharedModel/GroundBattleLogic/Actions/SpecialPowerActions.h"

#include "SharedModel/GroundBattleLogic/Actions/BuffActions.h"
#include "SharedModel/GroundBattleLogic/Actions/DamageActions.h"
#include "SharedModel/GroundBattleLogic/Actions/MoveActions.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/AbilityDesign.h"
#include "SharedModel/Models/Designs/CharacterDesign.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

// The cool-down starts even where the power finds nothing to do.
void GBRunCharacterSpecialPowerAction::Execute() {
    const std::optional<AbilityKey> power = _character.ReadyPower(gameState.FrameNumber);
    if (!power) return;
    if (_character.IsWherePowersWork()) UseInRoom(*power);
    if (power == AbilityKey::FIRST_AID) Run(GBCharacterFirstAidAction(gameState, _character));
    if (power == AbilityKey::PHASE_SHIFT) Run(GBCharacterUpdateInvulnerFrameAction(gameState, _character));
    _character.FrameCharacterUsedAbility = gameState.FrameNumber;
}

void GBRunCharacterSpecialPowerAction::UseInRoom(AbilityKey power) {
    switch (power) {
        case AbilityKey::HEALING_RAIN: return Run(GBCharacterHealingRainAction(gameState, _character));
        case AbilityKey::RUSH_COMMAND: return Run(GBCharacterRushCommandAction(gameState, _character));
        case AbilityKey::CRITICAL_ATTACK: return Run(GBCharacterCriticalHitAction(gameState, _character));
        case AbilityKey::POISON_GAS: return Run(GBCharacterSetPoisonAction(gameState, _character));
        case AbilityKey::ULTRA_DISMANTLE: return Run(GBCharacterUltraDismantleAction(gameState, _character));
        case AbilityKey::ARSON: return Run(GBCharacterArsonAction(gameState, _character));
        case AbilityKey::CRYO_BLAST: return Run(GBCharacterCryoBlastAction(gameState, _character));
        default: return;
    }
}

int GBCharacterPowerActionBase::Strength(int points) const {
    return points * _character.Design().AbilityDesign()->Argument;
}
std::vector<Character*> GBCharacterPowerActionBase::OwnGroup() const {
    return gameState.GetOnStageCharacters(_character.GroundBattlePlayer->GroupType);
}

void GBCharacterFirstAidAction::Execute() {
    if (_character.Hp() * 100 > _character.BattleCharacterHp)
        Run(GBUpdateCharacterBattleHpAction(gameState, _character,
                                            _character.BattleCharacterHp + Strength(_character.SciencePoint)));
}

void GBCharacterHealingRainAction::Execute() {
    const int healed = Strength(_character.SciencePoint);
    const GroundBattlePlayer::Wave patients = _character.GroundBattlePlayer->CurrentOnStageCharacters;
    for (Character* patient : patients)
        if (patient->BattleCharacterHp > 0 && patient->CurrentGridRoom == _character.CurrentGridRoom)
            Run(GBUpdateCharacterBattleHpAction(gameState, *patient, patient->BattleCharacterHp + healed));
}

void GBCharacterRushCommandAction::Execute() {
    for (Character* member : _character.GroundBattlePlayer->CurrentOnStageCharacters)
        Run(GBCharacterAddRushLoadAction(gameState, *member, Strength(_character.PilotPoint)));
}

void GBCharacterCriticalHitAction::Execute() {
    const GroundBattlePlayer* opponent = gameState.GetOpponentPlayerToAttack(*_character.GroundBattlePlayer);
    if (!opponent) return;
    for (Character* target :
         gameState.TargetCharactersForCharacterAttack(_character, opponent->CurrentOnStageCharacters))
        Run(GBCharacterTakeDamageAction(gameState, *target, Strength(_character.DamagePoint) * 100));
}

// Gas, tremor and cold strike the crew member's own group.
void GBCharacterSetPoisonAction::Execute() {
    for (Character* member : OwnGroup())
        Run(GBCharacterAddBioAction(gameState, *member, Strength(_character.SciencePoint)));
}
void GBCharacterUltraDismantleAction::Execute() {
    for (Character* member : OwnGroup())
        Run(GBCharacterTakeDamageAction(gameState, *member, Strength(_character.EngineeringPoint)));
}
void GBCharacterCryoBlastAction::Execute() {
    for (Character* member : OwnGroup())
        Run(GBCharacterAddFreezeAction(gameState, *member, Strength(_character.WeaponPoint)));
}

void GBCharacterArsonAction::Execute() {
    if (GroundBattlePlayer* opponent = gameState.GetOpponentPlayerToAttack(*_character.GroundBattlePlayer))
        Run(GBGroundBattlePlayerAddFireAction(gameState, *opponent, Strength(_character.WeaponPoint)));
}

void GBCharacterUpdateInvulnerFrameAction::Execute() {
    _character.InvulnerabilityFrame = Strength(1) * FramesPerSecond;
}

}  // namespace SharedModel
