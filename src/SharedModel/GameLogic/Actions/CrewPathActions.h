#pragma once
#include "SharedModel/GameLogic/AtomAction.h"
#include "SharedModel/GameLogic/PathFinding.h"

// The way of a crew member to a room.
namespace SharedModel {

struct Character;
struct Room;
struct Ship;

// The crew's way between two cells of a ship; empty where there is none.
const PathFinding::Path& CrewPath(const Ship& ship, PathFinding::Position from, PathFinding::Position to);

// A trial is one of several: only the way that is chosen in the end calls lifts.
enum class Planning { WhereNeeded, Anew, Trial };

struct UpdateCharacterWalkingPathBasedOnTargetAction : AtomActionBase {
    UpdateCharacterWalkingPathBasedOnTargetAction(GameState& state, Character& character, Room* targetRoom,
                                                  Planning planning = Planning::WhereNeeded)
        : AtomActionBase(state), _character(character), _targetRoom(targetRoom), _planning(planning) {}
    void Execute() override;

private:
    Character& _character;
    Room* _targetRoom;
    Planning _planning;
    bool Plan(const Room& here);
    void ChangeTarget();
    void StartWalking();
    bool PlanOnShip(const Room& here);
    bool PlanWayHome();
    bool PlanWayOut(const Room& here);
    std::optional<PathFinding::Position> PlaceInTarget() const;
};

}  // namespace SharedModel
