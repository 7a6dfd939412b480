#pragma once
#include "SharedModel/GameLogic/GameState.h"
#include "SharedModel/Models/Designs/ConditionType.h"

namespace SharedModel {

struct AILayout;
struct ActionType;

// The conditions and targets that the AI commands of rooms and crew members know.
struct AICandidates {
    // Whether a condition holds now. A room asks with itself, a crew member with itself.
    static bool CheckActionCondition(const GameState& state, const Ship& myShip, const Ship& opponentShip,
                                     const ConditionType& condition, const Room* room, const Character* character) {
        return condition.ConditionTypeCategory == ConditionTypeCategory::None ||  // as in most commands
               Holds(state, myShip, opponentShip, condition, room, character);
    }
    // The rooms that a command aims at, or sends a crew member to.
    static RoomList ListCandidateRoomsByActionTypeKey(const GameState& state, Room& attackingRoom,
                                                      const GamePlayer& opponent, const AILayout& command);
    static RoomList ListCandidateRoomsByActionTypeKey(const GameState& state, Character& character,
                                                      const GamePlayer& opponent, const AILayout& command);
    // Whether a room is among those of the enemy ship at which an action aims, or to which it sends a crew member.
    static bool IsCandidate(const Room* room, const GamePlayer& opponent, const ActionType& action);
    static bool IsCandidate(const Room* room, const Character& character, const GamePlayer& opponent,
                            const ActionType& action);
    // The rooms of the enemy ship to which an action sends a crew member; without one, where anybody finds a place.
    static RoomList ListRoomsForBoarder(const Character* boarder, const Ship& ship, const ActionType& action);

private:
    static bool Holds(const GameState& state, const Ship& myShip, const Ship& opponentShip,
                      const ConditionType& condition, const Room* room, const Character* character);
};

}  // namespace SharedModel
