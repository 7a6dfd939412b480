#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// The way of a crew member to a room.
namespace SharedModel {

struct Character;
struct Room;

struct UpdateCharacterWalkingPathBasedOnTargetAction : AtomActionBase {
    UpdateCharacterWalkingPathBasedOnTargetAction(GameState& state, Character& character, Room* targetRoom,
                                                  bool runWithinYourRooms, bool forceRecalculate)
        : AtomActionBase(state),
          _character(character),
          _targetRoom(targetRoom),
          _runWithinYourRooms(runWithinYourRooms),
          _forceRecalculate(forceRecalculate) {}
    void Execute() override;

private:
    Character& _character;
    Room* _targetRoom;
    bool _runWithinYourRooms;
    bool _forceRecalculate;
};

}  // namespace SharedModel
