#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/Models/ShipLayout/RoomLayout.h"

// The special abilities of crew members.
namespace SharedModel {

struct Character;

struct RunCharacterSpecialPowerAction : AtomActionBase {
    RunCharacterSpecialPowerAction(GameState& state, Character& character, bool manual, const AILayout* command)
        : AtomActionBase(state), _character(character), _manual(manual), _command(command) {}
    void Execute() override;

private:
    Character& _character;
    bool _manual;
    const AILayout* _command;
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

struct CharacterSystemHackAction : AtomActionBase {
    CharacterSystemHackAction(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}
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

struct CharacterArsonAction : AtomActionBase {
    CharacterArsonAction(GameState& state, Character& character) : AtomActionBase(state), _character(character) {}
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
