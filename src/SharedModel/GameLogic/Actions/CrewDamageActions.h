#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// How crew members are hurt, healed and die.
namespace SharedModel {

struct Character;
struct Missile;
struct Room;

struct Blow {
    int RawDamage = 0;
    double Accuracy = 0, Luck = 0;
    bool HoldsUp = false;  // the victim's own work
};

struct CharacterTakePhysicalDamageAction : AtomActionBase {
    CharacterTakePhysicalDamageAction(GameState& state, Character& character, const Blow& blow)
        : AtomActionBase(state), _character(character), _blow(blow) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

protected:
    Character& _character;
    Blow _blow;
};

struct CharacterTakeCharacterPhysicalDamageAction : CharacterTakePhysicalDamageAction {
    CharacterTakeCharacterPhysicalDamageAction(GameState& state, Character& victim, Character& attacker);
};

struct CharacterTakeMissilePhysicalDamageAction : CharacterTakePhysicalDamageAction {
    CharacterTakeMissilePhysicalDamageAction(GameState& state, Character& victim, Missile& missile);
};

struct CharacterTakeCharacterDamageAction : AtomActionBase {
    CharacterTakeCharacterDamageAction(GameState& state, Character& character, Character& attacker)
        : AtomActionBase(state), _character(character), _attacker(attacker) {}
    void Execute() override;

private:
    Character& _character;
    Character& _attacker;
    void Strike();
};

struct CharacterTakeDamageAction : AtomActionBase {
    CharacterTakeDamageAction(GameState& state, Character& character, int damage)
        : AtomActionBase(state), _character(character), _damage(damage) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Character& _character;
    int _damage;
};

struct UpdateCharacterBattleHpAction : AtomActionBase {
    UpdateCharacterBattleHpAction(GameState& state, Character& character, double hp)
        : AtomActionBase(state), _character(character), _hp(hp) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Character& _character;
    double _hp;
};

struct CharacterDodgeDamageAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct CharacterTakeBioDamageAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterTakeEmpDamageAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterTakeFreezeDamageAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterTakeFireDamageAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
    void ActionStart(BattleView& view) override;
};

struct CharacterTakeCharacterFreezeDamageAction : AtomActionBase {
    CharacterTakeCharacterFreezeDamageAction(GameState& state, Character& character, int freezeFrames)
        : AtomActionBase(state), _character(character), _freezeFrames(freezeFrames) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Character& _character;
    int _freezeFrames;
};

struct CharacterTakeCharacterSharpShooterDamageAction : AtomActionBase {
    CharacterTakeCharacterSharpShooterDamageAction(GameState& state, Character& character, Character& attacker)
        : AtomActionBase(state), _character(character), _attacker(attacker) {}
    void Execute() override;

private:
    Character& _character;
    Character& _attacker;
};

struct CharacterTakeCharacterInstantKillDamageAction : AtomActionBase {
    CharacterTakeCharacterInstantKillDamageAction(GameState& state, Character& character, Character& attacker)
        : AtomActionBase(state), _character(character), _attacker(attacker) {}
    void Execute() override;

private:
    Character& _character;
    Character& _attacker;
};

struct CharacterTakeCharacterBloodThirstDamageAction : AtomActionBase {
    CharacterTakeCharacterBloodThirstDamageAction(GameState& state, Character& character, Character& attacker)
        : AtomActionBase(state), _character(character), _attacker(attacker) {}
    void Execute() override;

private:
    Character& _character;
    Character& _attacker;
};

struct CharacterDeadCheckAction : AtomActionBase {
    CharacterDeadCheckAction(GameState& state, Character& character, Room* room)
        : AtomActionBase(state), _character(character), _room(room) {}
    void Execute() override;

private:
    Character& _character;
    Room* _room;
};

struct WhenCharacterDiesAction : AtomActionBase {
    WhenCharacterDiesAction(GameState& state, Character& character, Room* room)
        : AtomActionBase(state), _character(character), _room(room) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Character& _character;
    Room* _room;
};

struct RemoveDeadCharacterFromRoomAction : AtomActionBase {
    RemoveDeadCharacterFromRoomAction(GameState& state, Character& character, Room& room)
        : AtomActionBase(state), _character(character), _room(room) {}
    void Execute() override;

private:
    Character& _character;
    Room& _room;
    void RemoveFrom(Room& room);
};

}  // namespace SharedModel
