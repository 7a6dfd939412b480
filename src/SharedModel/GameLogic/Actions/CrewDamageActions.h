/*
 * Declares the steps that bring damage to one crew member, from blows and missiles to poison,
 * fire, frost and shock, and on to the check for death and the removal from a room. A step is
 * bound to its character on construction and keeps its other inputs as members, so Execute and the
 * view callbacks work from the same values. CharacterCheckBuffDebuffAction runs the poison, fire,
 * frost and shock steps once a second and asks between them whether the character can still
 * suffer. Attackers are held by reference, so they must outlive the step.
 */
#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// How crew members are hurt, healed and die.
namespace SharedModel {

struct Character;
struct Missile;
struct Room;

// The numbers of a physical hit, gathered before the step is made. They start at zero, so a source
// sets only what it has.
struct Blow {
    int RawDamage = 0;
    double Accuracy = 0, Luck = 0;
    bool HoldsUp = false;  // the victim's own work
};

struct CharacterTakePhysicalDamageAction : CharacterStep {
    CharacterTakePhysicalDamageAction(GameState& state, Character& character, const Blow& blow)
        : CharacterStep(state, character), _blow(blow) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

protected:
    // Copied from the argument, so a Blow built on the spot may be gone when Execute runs.
    Blow _blow;
    // A member and not a local, so it can outlast Execute and still be read in ActionEnd.
    bool _isDodged = false;
};

// Adds only a constructor: Execute and ActionEnd are those of the base, and the attacker is not
// kept as a member.
struct CharacterTakeCharacterPhysicalDamageAction : CharacterTakePhysicalDamageAction {
    CharacterTakeCharacterPhysicalDamageAction(GameState& state, Character& victim, Character& attacker);
};

struct CharacterTakeMissilePhysicalDamageAction : CharacterTakePhysicalDamageAction {
    CharacterTakeMissilePhysicalDamageAction(GameState& state, Character& victim, Missile& missile);
};

struct CharacterTakeCharacterDamageAction : CharacterStep {
    CharacterTakeCharacterDamageAction(GameState& state, Character& character, Character& attacker)
        : CharacterStep(state, character), _attacker(attacker) {}
    void Execute() override;

private:
    // A reference, so there has to be an attacker. Harm without one, as from traps or thin air,
    // goes through CharacterTakeDamageAction.
    Character& _attacker;
    void Strike();
};

struct CharacterTakeDamageAction : CharacterStep {
    CharacterTakeDamageAction(GameState& state, Character& character, int damage)
        : CharacterStep(state, character), _damage(damage) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    // In the unit of a trap's _hpDamage, which is passed in unchanged. Thin air passes 100, in
    // hundredths one point.
    int _damage;
};

struct UpdateCharacterBattleHpAction : CharacterStep {
    UpdateCharacterBattleHpAction(GameState& state, Character& character, double hp)
        : CharacterStep(state, character), _hp(hp) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    // A double where the damage above is an int, so a fraction is not cut off here.
    double _hp;
};

struct CharacterDodgeDamageAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

// Takes no amount. The check runs it while Bio is above 0 and before it takes 50 off, so Execute
// meets the Bio that has not yet worn off.
struct CharacterTakeBioDamageAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

// Run like the poison step, but for Emp, which drops by 100 afterwards.
struct CharacterTakeEmpDamageAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterTakeFreezeDamageAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

// Run while the current room burns, so the character has a room at that point.
struct CharacterTakeFireDamageAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
    void ActionStart(BattleView& view) override;
};

struct CharacterTakeCharacterFreezeDamageAction : CharacterStep {
    CharacterTakeCharacterFreezeDamageAction(GameState& state, Character& character, int freezeFrames)
        : CharacterStep(state, character), _freezeFrames(freezeFrames) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    // Counted in frames, unlike the Freeze amount, which wears off by 50 a second.
    int _freezeFrames;
};

struct CharacterTakeCharacterSharpShooterDamageAction : CharacterStep {
    CharacterTakeCharacterSharpShooterDamageAction(GameState& state, Character& character, Character& attacker)
        : CharacterStep(state, character), _attacker(attacker) {}
    void Execute() override;

private:
    Character& _attacker;
};

struct CharacterTakeCharacterInstantKillDamageAction : CharacterStep {
    CharacterTakeCharacterInstantKillDamageAction(GameState& state, Character& character, Character& attacker)
        : CharacterStep(state, character), _attacker(attacker) {}
    void Execute() override;

private:
    Character& _attacker;
};

struct CharacterTakeCharacterBloodThirstDamageAction : CharacterStep {
    CharacterTakeCharacterBloodThirstDamageAction(GameState& state, Character& character, Character& attacker)
        : CharacterStep(state, character), _attacker(attacker) {}
    void Execute() override;

private:
    Character& _attacker;
};

struct CharacterDeadCheckAction : CharacterStep {
    CharacterDeadCheckAction(GameState& state, Character& character, Room* room)
        : CharacterStep(state, character), _room(room) {}
    void Execute() override;

private:
    // A pointer, so the type allows for no room. RemoveDeadCharacterFromRoomAction takes a
    // reference and needs one.
    Room* _room;
};

struct WhenCharacterDiesAction : CharacterStep {
    WhenCharacterDiesAction(GameState& state, Character& character, Room* room)
        : CharacterStep(state, character), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room* _room;
};

struct RemoveDeadCharacterFromRoomAction : CharacterStep {
    RemoveDeadCharacterFromRoomAction(GameState& state, Character& character, Room& room)
        : CharacterStep(state, character), _room(room) {}
    void Execute() override;

private:
    Room& _room;
    void RemoveFrom(Room& room);
};

}  // namespace SharedModel
