#pragma once
#include "SharedModel/GameLogic/GameState.h"

namespace SharedModel {

struct ActionType;
struct AILayout;

// The conditions and targets that the AI commands of rooms and crew members know.
struct AICandidates {
    static bool CheckActionCondition(GameState& state, Ship& ship, Ship& opponentShip, const ConditionType& condition, Room* room,
                                     Character* character);
    // The rooms that a command of a room aims at.
    static std::vector<Room*> ListCandidateRoomsByActionTypeKey(GameState& state, Room& room, GamePlayer& opponent,
                                                                const AILayout& command);
    // The rooms that a command of a crew member sends it to.
    static std::vector<Room*> ListCandidateRoomsByActionTypeKey(GameState& state, Character& character, const AILayout& command);
};

}  // namespace SharedModel
