#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// The special abilities of crew members.
namespace SharedModel {

enum class AbilityKey : int;
struct Character;
struct Room;

struct RunCharacterSpecialPowerAction : AtomActionBase {
    RunCharacterSpecialPowerAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Character& _character;
    void UseInRoom(AbilityKey power, Room& room);
    void Teleport();
};

struct CharacterFirstAidAction : AtomActionBase {
    CharacterFirstAidAction(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct CharacterHealingRainAction : AtomActionBase {
    CharacterHealingRainAction(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct CharacterRushCommandAction : AtomActionBase {
    CharacterRushCommandAction(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct CharacterUltraDismantleAction : AtomActionBase {
    CharacterUltraDismantleAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct CharacterSetPoisonAction : AtomActionBase {
    CharacterSetPoisonAction(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct CharacterCriticalHitAction : AtomActionBase {
    CharacterCriticalHitAction(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct CharacterCryoBlastAction : AtomActionBase {
    CharacterCryoBlastAction(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct CharacterUpdateInvulnerFrameAction : AtomActionBase {
    CharacterUpdateInvulnerFrameAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

}  // namespace SharedModel
