#pragma once
#include "SharedModel/GroundBattleLogic/GroundBattleAction.h"

// The way of a hit, from the attack to the death. All amounts are hundredths of hit points.
namespace SharedModel {

struct Missile;

// One attacker against one target: physical damage, then fire, cold, EMP and poison.
struct GBCharacterTakeCharacterDamageAction : GBCharacterActionBase {
    GBCharacterTakeCharacterDamageAction(GroundBattleState& state, Character& character, Character& attacker)
        : GBCharacterActionBase(state, character), _attacker(attacker) {}
    void Execute() override;

private:
    void Strike();
    Character& _attacker;
};

// Rolls the damage, and whether the target dodges it.
struct GBCharacterTakePhysicalDamageAction : GBCharacterActionBase {
    GBCharacterTakePhysicalDamageAction(GroundBattleState& state, Character& character, double attackerAccuracy,
                                        double attackerLuck, int rawDamage, bool canBeDodged)
        : GBCharacterActionBase(state, character),
          _rawDamage(rawDamage),
          _attackerAccuracy(attackerAccuracy),
          _attackerLuck(attackerLuck),
          _canBeDodged(canBeDodged) {}
    void Execute() override;

private:
    int _rawDamage;
    double _attackerAccuracy, _attackerLuck;
    bool _canBeDodged;
};

struct GBCharacterTakeCharacterPhysicalDamageAction : GBCharacterTakePhysicalDamageAction {
    GBCharacterTakeCharacterPhysicalDamageAction(GroundBattleState& state, Character& character, Character& attacker);
    void Execute() override;

private:
    Character& _attacker;
};

// Battles of ships have an action of the same name.
namespace GroundBattle {
struct CharacterTakeMissilePhysicalDamageAction : GBCharacterTakePhysicalDamageAction {
    CharacterTakeMissilePhysicalDamageAction(GroundBattleState& state, Character& character, const Missile& missile);
};
}  // namespace GroundBattle

struct GBCharacterDodgeDamageAction : GBCharacterActionBase {
    GBCharacterDodgeDamageAction(GroundBattleState& state, Character& character)
        : GBCharacterActionBase(state, character) {
        EndAniDuration = ShortAnimation;
    }
    void Execute() override {}
    void ActionEnd(GroundBattleView& view) override;
};

// Nothing happens to the invulnerable.
struct GBCharacterTakeDamageAction : GBCharacterActionBase {
    GBCharacterTakeDamageAction(GroundBattleState& state, Character& character, double damage);
    void Execute() override;
    void ActionEnd(GroundBattleView& view) override;

private:
    int _damage;
};

// The only writer of hit points.
struct GBUpdateCharacterBattleHpAction : GBCharacterActionBase {
    GBUpdateCharacterBattleHpAction(GroundBattleState& state, Character& character, double updatedHp)
        : GBCharacterActionBase(state, character), _updatedHp(updatedHp) {}
    void Execute() override;

private:
    double _updatedHp;
};

// Some come back to life, once.
struct GBCharacterDeadCheckAction : GBCharacterActionBase {
    using GBCharacterActionBase::GBCharacterActionBase;
    void Execute() override;
};

// Takes the dead from the stage. Those behind move up.
struct GBWhenCharacterDiesAction : GBCharacterActionBase {
    GBWhenCharacterDiesAction(GroundBattleState& state, Character& character)
        : GBCharacterActionBase(state, character) {
        EndAniDuration = ShortAnimation;
    }
    void Execute() override;
    void ActionEnd(GroundBattleView& view) override;
};

struct GBCharacterTakeCharacterFreezeDamageAction : GBCharacterActionBase {
    GBCharacterTakeCharacterFreezeDamageAction(GroundBattleState& state, Character& character, int added)
        : GBCharacterActionBase(state, character), _added(added) {}
    void Execute() override;

private:
    int _added;
};

// ---- Strikes with a skill ----

struct GBCharacterSkillStrikeBase : GBCharacterActionBase {
    GBCharacterSkillStrikeBase(GroundBattleState& state, Character& character, Character& attacker)
        : GBCharacterActionBase(state, character), _attacker(attacker) {}

protected:
    Character& _attacker;
};

// May do double damage.
struct GBCharacterTakeCharacterSharpShooterDamageAction : GBCharacterSkillStrikeBase {
    using GBCharacterSkillStrikeBase::GBCharacterSkillStrikeBase;
    void Execute() override;
};

// May kill.
struct GBCharacterTakeCharacterInstantKillDamageAction : GBCharacterSkillStrikeBase {
    using GBCharacterSkillStrikeBase::GBCharacterSkillStrikeBase;
    void Execute() override;
};

// Heals the attacker by a part of the damage.
struct GBCharacterTakeCharacterBloodThirstDamageAction : GBCharacterSkillStrikeBase {
    using GBCharacterSkillStrikeBase::GBCharacterSkillStrikeBase;
    void Execute() override;
};

}  // namespace SharedModel
