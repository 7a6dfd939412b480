#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Crew members that attack, repair, defuse and put out fires.
namespace SharedModel {

struct Character;
struct Room;

struct RunCharacterToRepairOrAttackAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;

private:
    void Work(Room& room);
    void Fight(Room& room);
    void HealSomebody(Room& room);
};

struct RoomTakeCharacterDamageAction : AtomActionBase {
    RoomTakeCharacterDamageAction(GameState& state, Room& room, Character& character)
        : AtomActionBase(state), _room(room), _character(character) {}
    void Execute() override;

private:
    Room& _room;
    Character& _character;
};

struct RoomTakeCharacterRepairAction : AtomActionBase {
    RoomTakeCharacterRepairAction(GameState& state, Room& room, Character& character)
        : AtomActionBase(state), _room(room), _character(character) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    Character& _character;
};

struct CharacterDefuseModuleAction : AtomActionBase {
    CharacterDefuseModuleAction(GameState& state, Character& character, Room& room)
        : AtomActionBase(state), _character(character), _room(room) {}
    void Execute() override;

private:
    Character& _character;
    Room& _room;
};

struct CharacterDelayAttackRepairAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterUrgentRepairAction : AtomActionBase {
    CharacterUrgentRepairAction(GameState& state, Room& room, Character& character)
        : AtomActionBase(state), _room(room), _character(character) {}
    void Execute() override;

private:
    Room& _room;
    Character& _character;
};

}  // namespace SharedModel
