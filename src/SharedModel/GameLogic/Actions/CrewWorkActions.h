/*
 * Declares the steps in which a crew member acts on a room, some built around the character and
 * others around the room. Where a step needs both, the second one is kept as a reference, so it
 * must outlive the step. The work is done in Execute; the step that lets a room take repair also
 * overrides ActionEnd, which is handed the battle view.
 */
#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Crew members that attack, repair, defuse and put out fires.
namespace SharedModel {

struct Character;
struct Room;

// Keeps no room of its own: the three helpers get the room as an argument, so Execute has to find
// one before it calls them.
struct RunCharacterToRepairOrAttackAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;

private:
    void Work(Room& room);
    void Fight(Room& room);
    void HealSomebody(Room& room);
};

struct RoomTakeCharacterDamageAction : RoomStep {
    RoomTakeCharacterDamageAction(GameState& state, Room& room, Character& character)
        : RoomStep(state, room), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct RoomTakeCharacterRepairAction : RoomStep {
    RoomTakeCharacterRepairAction(GameState& state, Room& room, Character& character)
        : RoomStep(state, room), _character(character) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Character& _character;
};

struct CharacterDefuseModuleAction : CharacterStep {
    CharacterDefuseModuleAction(GameState& state, Character& character, Room& room)
        : CharacterStep(state, character), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct CharacterDelayAttackRepairAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterUrgentRepairAction : RoomStep {
    CharacterUrgentRepairAction(GameState& state, Room& room, Character& character)
        : RoomStep(state, room), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

}  // namespace SharedModel
