#pragma once
#include <span>

#include "SharedModel/GameLogic/AtomAction.h"

// What crew members decide by themselves.
namespace SharedModel {

struct AILayout;
struct Character;
struct Room;

struct RunCharacterTargetAIsAction : CharacterStep {
    RunCharacterTargetAIsAction(GameState& state, Character& character, const GamePlayer* opponent)
        : CharacterStep(state, character), _opponent(opponent) {}
    void Execute() override;

private:
    std::span<Room* const> CandidatesOf(const AILayout& command);

    const GamePlayer* _opponent;
    Room* _target = nullptr;  // where it is heading
    RoomList _listed;         // for one command
};

struct DeterminePathForCharacterAISameShipAction : CharacterStep {
    DeterminePathForCharacterAISameShipAction(GameState& state, Character& character, std::span<Room* const> candidates)
        : CharacterStep(state, character), _candidates(candidates) {}
    void Execute() override;

private:
    std::span<Room* const> _candidates;
};

struct PickNearestRoomFromCandidateRoomsAction : CharacterStep {
    PickNearestRoomFromCandidateRoomsAction(GameState& state, Character& character, RoomList candidates)
        : CharacterStep(state, character), _candidates(std::move(candidates)) {}
    void Execute() override;

private:
    RoomList _candidates;
};

struct CharacterSetTargetManualCommandAction : CharacterStep {
    CharacterSetTargetManualCommandAction(GameState& state, Character& character, int targetRoomId)
        : CharacterStep(state, character), _targetRoomId(targetRoomId) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    int _targetRoomId;
    bool _isRefused = false;
};

}  // namespace SharedModel
