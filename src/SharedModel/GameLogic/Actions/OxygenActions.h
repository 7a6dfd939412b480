#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Air: produced, shared between open doors, breathed and burnt.
namespace SharedModel {

struct Character;
struct Room;
struct Ship;

struct RoomProduceOxygenAction : AtomActionBase {
    RoomProduceOxygenAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RoomUpdateOxygenAction : AtomActionBase {
    RoomUpdateOxygenAction(GameState& state, Room& room, double updatedOxygen)
        : AtomActionBase(state), _room(room), _updatedOxygen(updatedOxygen) {}
    void Execute() override;

private:
    Room& _room;
    double _updatedOxygen;
};

struct RoomOxygenRebalanceAction : AtomActionBase {
    RoomOxygenRebalanceAction(GameState& state, Ship& ship) : AtomActionBase(state), _ship(ship) {}
    void Execute() override;

    // The air for each cell when these rooms share theirs, with the change. Walls hold none.
    static double AvgOxygenPerGridOfLinkedRooms(const std::vector<Room*>& rooms, double change);

private:
    Ship& _ship;
};

struct CharacterConsumeOxygenAction : AtomActionBase {
    CharacterConsumeOxygenAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

}  // namespace SharedModel
