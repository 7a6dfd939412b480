/*
 * Keeps the amounts of poison, shock and frost on a crew member and lets them hurt once a second,
 * along with fire and thin air. The same add steps raise an amount and let it wear off, depending
 * on the sign of what is added. In the check, damage comes before the wearing off, and after each
 * kind of harm it asks again whether the character can still suffer. Traps and hazards use
 * FreezeFrame instead, a count of frames that also puts off the next action.
 */
#include "SharedModel/GameLogic/Actions/CrewEffectActions.h"

#include <algorithm>

#include "Core/Numbers.h"
#include "SharedModel/GameLogic/Actions/CrewDamageActions.h"
#include "SharedModel/GameLogic/Actions/OxygenActions.h"
#include "SharedModel/GameLogic/BattleView.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Character/Character.h"
#include "SharedModel/Models/Designs/Background.h"
#include "SharedModel/Models/Room/Room.h"

namespace SharedModel {

// ---- Poison, shock and frost ----
// Each amount hurts once a second while it is above 0, and then wears off. What it falls below 0 counts against the
// next one.

void CharacterAddBioAction::Execute() {
    // Only a gain goes through the character's own calculation; the -50 of the wearing off is
    // added as it is. With Bio at 30 that leaves -20, and a later gain of 60 then brings it to 40,
    // not 60. _added is overwritten so that the log shows what was really added.
    if (_added > 0) _added = _character.CalculateBiologicalDamage(_added);
    _character.Bio += _added;
    if (gameState.Log.IsEnable)
        LogDebug("{0} adds bio damage [{1}], totally [{2}] bio", _character.ToLogName(), _added, _character.Bio);
}
void CharacterAddBioAction::ActionStart(BattleView& view) {
    view.CharacterPlayTakeDamageAnimation(_character, true, CharacterStatType::BioDamage);
}

void CharacterAddEmpAction::Execute() {
    if (_added > 0) _added = _character.CalculateEMPDamage(_added);
    _character.Emp += _added;
    if (gameState.Log.IsEnable)
        LogDebug("{0} adds emp damage [{1}], totally [{2}] emp", _character.ToLogName(), _added, _character.Emp);
}
void CharacterAddEmpAction::ActionStart(BattleView& view) {
    view.CharacterPlayTakeDamageAnimation(_character, true, CharacterStatType::EmpDamage);
}

void CharacterAddFreezeAction::Execute() {
    if (_added > 0) _added = _character.CalculateFreezeDamage(_added);
    _character.Freeze += _added;
    if (gameState.Log.IsEnable)
        LogDebug("{0} adds freeze damage [{1}], totally [{2}] freeze", _character.ToLogName(), _added,
                 _character.Freeze);
}

// ---- Once a second ----

bool CharacterCheckBuffDebuffAction::CanSuffer() const {
    // The room must be tested too, since the check reads its fire and air through this pointer. A
    // rest of health below 1 counts as none.
    return _character.CurrentGridRoom && _character.BattleCharacterHp >= 1;
}

void CharacterCheckBuffDebuffAction::Execute() {
    // Does nothing outside the frame that ends a second, so a caller may run it in any frame.
    if (!gameState.IsSecondFrame() || !CanSuffer()) return;
    Run(CharacterConsumeOxygenAction(gameState, _character));
    if (_character.Bio > 0) {
        // Hurts first, while Bio is still whole. The 50 come off even if this was the last blow,
        // as nothing is asked in between.
        Run(CharacterTakeBioDamageAction(gameState, _character));
        Run(CharacterAddBioAction(gameState, _character, -50));
    }
    // The damage just done may have left the character without health or room, and the next line
    // reads the room.
    if (!CanSuffer()) return;
    if (_character.CurrentGridRoom->Fire > 0) Run(CharacterTakeFireDamageAction(gameState, _character));
    if (!CanSuffer()) return;
    if (_character.Freeze > 0) {
        Run(CharacterTakeFreezeDamageAction(gameState, _character));
        Run(CharacterAddFreezeAction(gameState, _character, -50));
    }
    if (!CanSuffer()) return;
    if (_character.Emp > 0) {
        Run(CharacterTakeEmpDamageAction(gameState, _character));
        Run(CharacterAddEmpAction(gameState, _character, -100));
    }
    if (!CanSuffer()) return;
    // A fixed 100 however thin the air is, on top of the other harm of the same second.
    if (AirIn(*_character.CurrentGridRoom) < LeastAir) {
        if (gameState.Log.IsEnable)
            LogDebug("{0} is damaged ({1}) by low oxygen in the room", _character.ToLogName(), 100);
        Run(CharacterTakeDamageAction(gameState, _character, 100));
    }
}
void CharacterCheckBuffDebuffAction::ActionEnd(BattleView& view) { view.AddCharacterBuff(_character); }

// ---- Traps and hazards ----

bool IsFrozen(const Character& character) {
    // Two separate states: Freeze is the amount that hurts, FreezeFrame the frames still to be
    // held. Exactly DEFAULT_FREEZE_FRAME does not count as frozen.
    return character.Freeze > 0 || character.FreezeFrame > Battle::DEFAULT_FREEZE_FRAME;
}

void CharacterSetOnTrapAction::Execute() {
    // Zero leaves out that half of the trap. Invulnerability stops the freeze in its own step; it
    // is not asked for here before the damage.
    if (_freezeFrames > 0) Run(CharacterApplyHazardFreezeAction(gameState, _character, _freezeFrames));
    if (_hpDamage > 0) Run(CharacterTakeDamageAction(gameState, _character, _hpDamage));
}

void CharacterApplyHazardAction::Execute() {
    const Background* hazard = gameState.Battle->Background;
    if (!hazard || hazard->HazardType == HazardType::None) return;
    // Drawn whatever the hazard.
    const bool strikes = gameState.GetRandomInt(100) + 1 <= hazard->HazardChance;
    // One is added to the draw, so a HazardChance of 30 strikes on draws of 29 and below, and 0
    // does not strike on a draw of 0.
    if (strikes && hazard->HazardType == HazardType::Freeze && gameState.IsHazardFrame())
        Run(CharacterApplyHazardFreezeAction(gameState, _character, hazard->HazardArgument));
}

void CharacterApplyHazardFreezeAction::Execute() {
    if (_character.InvulnerabilityFrame >= 1) return;
    // The longer freeze stays and the two are not added: with 40 frames left, a new 25 changes
    // nothing.
    _character.FreezeFrame = std::max(_character.FreezeFrame, _freezeFrame);
    // Uses the merged count. In frame 1000 with 40 frames left the next action waits until 1040,
    // unless it was already due later.
    _character.FrameToAction = std::max(_character.FrameToAction, gameState.FrameNumber + _character.FreezeFrame);
    LogDebug("character {0} will be frozen to {1}", _character.Id, _character.FreezeFrame);
}

}  // namespace SharedModel
