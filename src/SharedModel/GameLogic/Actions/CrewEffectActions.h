#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Poison, shocks, frost and traps on crew members, and the hazards of the place.
namespace SharedModel {

struct Character;

struct CharacterAddBioAction : AtomActionBase {
    CharacterAddBioAction(GameState& state, Character& character, double added)
        : AtomActionBase(state), _character(character), _added(added) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Character& _character;
    double _added;
};

struct CharacterAddEmpAction : AtomActionBase {
    CharacterAddEmpAction(GameState& state, Character& character, double added)
        : AtomActionBase(state), _character(character), _added(added) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Character& _character;
    double _added;
};

struct CharacterAddFreezeAction : AtomActionBase {
    CharacterAddFreezeAction(GameState& state, Character& character, double added)
        : AtomActionBase(state), _character(character), _added(added) {}
    void Execute() override;

private:
    Character& _character;
    double _added;
};

struct CharacterCheckBuffDebuffAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    bool CanSuffer() const;
};

struct CharacterSetOnTrapAction : AtomActionBase {
    CharacterSetOnTrapAction(GameState& state, Character& character, int freezeFrames, int hpDamage)
        : AtomActionBase(state), _character(character), _freezeFrames(freezeFrames), _hpDamage(hpDamage) {}
    void Execute() override;

private:
    Character& _character;
    int _freezeFrames;
    int _hpDamage;  // in hundredths
};

struct CharacterApplyHazardAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterApplyHazardFreezeAction : AtomActionBase {
    CharacterApplyHazardFreezeAction(GameState& state, Character& character, int freezeFrame)
        : AtomActionBase(state), _character(character), _freezeFrame(freezeFrame) {}
    void Execute() override;

private:
    Character& _character;
    int _freezeFrame;
};

}  // namespace SharedModel
