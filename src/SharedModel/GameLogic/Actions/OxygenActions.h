#pragma once
#include <span>

#include "SharedModel/GameLogic/AtomAction.h"

// Air: produced, shared between open doors, breathed and burnt.
namespace SharedModel {

struct Character;
struct Room;
struct Ship;

// How much of its air the room has, from 0 to 1. Below the least, whoever is there suffers.
double AirIn(const Room& room);
inline constexpr double LeastAir = 0.3;

struct RoomProduceOxygenAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RoomUpdateOxygenAction : RoomStep {
    RoomUpdateOxygenAction(GameState& state, Room& room, double updatedOxygen)
        : RoomStep(state, room), _updatedOxygen(updatedOxygen) {}
    void Execute() override;

private:
    double _updatedOxygen;
};

struct RoomOxygenRebalanceAction : ShipStep {
    using ShipStep::ShipStep;
    void Execute() override;

    // The air for each cell when these rooms share theirs, with the change. Walls hold none.
    static double AvgOxygenPerGridOfLinkedRooms(std::span<Room* const> rooms, double change);
};

struct CharacterConsumeOxygenAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

}  // namespace SharedModel
