#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/GameLogic/PathFinding.h"

// The way of a crew member to a room.
namespace SharedModel {

struct Character;
struct Room;
struct Ship;

// Its way between two cells of a ship, past the doors that are shut for it; empty where there is none.
const PathFinding::Path& CrewPath(const Character& character, const Ship& ship, PathFinding::Position from,
                                  PathFinding::Position to);
// Its way to the place that it would take in a room of the ship where it is.
const PathFinding::Path& WayTo(const Character& character, const Room& room);

enum class Planning { WhereNeeded, Anew };

struct UpdateCharacterWalkingPathBasedOnTargetAction : CharacterStep {
    UpdateCharacterWalkingPathBasedOnTargetAction(GameState& state, Character& character, Room* targetRoom,
                                                  Planning planning = Planning::WhereNeeded)
        : CharacterStep(state, character), _targetRoom(targetRoom), _planning(planning) {}
    void Execute() override;

private:
    Room* _targetRoom;
    Planning _planning;
    bool Plan(const Room& here);
    void ChangeTarget();
    void StartWalking();
    bool PlanOnShip();
    bool PlanWayHome();
    bool PlanWayOut(const Room& here);
};

}  // namespace SharedModel
