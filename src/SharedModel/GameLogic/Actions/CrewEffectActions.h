/*
 * Declares the steps that put poison, shock, frost and freezing on a crew member, and the check
 * that makes them hurt once a second. Traps and hazards both end in
 * CharacterApplyHazardFreezeAction, so its rules on invulnerability and on overlapping freezes
 * hold for either.
 */
#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Poison, shocks, frost and traps on crew members, and the hazards of the place.
namespace SharedModel {

struct Character;

// Slowed down by frost or held by it. Who comes over from another ship only needs a moment.
bool IsFrozen(const Character& character);

struct CharacterAddBioAction : CharacterStep {
    CharacterAddBioAction(GameState& state, Character& character, double added)
        : CharacterStep(state, character), _added(added) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    // Above 0 it is a gain, which Execute replaces by the calculated amount; below 0 it is wearing
    // off and stays as it is.
    double _added;
};

struct CharacterAddEmpAction : CharacterStep {
    CharacterAddEmpAction(GameState& state, Character& character, double added)
        : CharacterStep(state, character), _added(added) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    double _added;
};

struct CharacterAddFreezeAction : CharacterStep {
    CharacterAddFreezeAction(GameState& state, Character& character, double added)
        : CharacterStep(state, character), _added(added) {}
    void Execute() override;

private:
    double _added;
};

struct CharacterCheckBuffDebuffAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    // Asked again between the kinds of harm, as any of them may be the last.
    bool CanSuffer() const;
};

struct CharacterSetOnTrapAction : CharacterStep {
    CharacterSetOnTrapAction(GameState& state, Character& character, int freezeFrames, int hpDamage)
        : CharacterStep(state, character), _freezeFrames(freezeFrames), _hpDamage(hpDamage) {}
    void Execute() override;

private:
    // A length, not a frame number; 0 or less means that the trap does not freeze.
    int _freezeFrames;
    int _hpDamage;  // in hundredths
};

struct CharacterApplyHazardAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterApplyHazardFreezeAction : CharacterStep {
    CharacterApplyHazardFreezeAction(GameState& state, Character& character, int freezeFrame)
        : CharacterStep(state, character), _freezeFrame(freezeFrame) {}
    void Execute() override;

private:
    // Frames to be held from now on. It takes effect only if it is longer than what is left of an
    // earlier freeze.
    int _freezeFrame;
};

}  // namespace SharedModel
