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

struct DeterminePathForCharacterAISameShipAction : AtomActionBase {
    DeterminePathForCharacterAISameShipAction(GameState& state, Character& character, std::span<Room* const> candidates)
        : AtomActionBase(state), _character(character), _candidates(candidates) {}
    void Execute() override;

private:
    Character& _character;
    std::span<Room* const> _candidates;
};

struct PickNearestRoomFromCandidateRoomsAction : AtomActionBase {
    PickNearestRoomFromCandidateRoomsAction(GameState& state, Character& character, RoomList candidates)
        : AtomActionBase(state), _character(character), _candidates(std::move(candidates)) {}
    void Execute() override;

private:
    Character& _character;
    RoomList _candidates;
};

struct CharacterSetTargetManualCommandAction : AtomActionBase {
    CharacterSetTargetManualCommandAction(GameState& state, Character& character, int targetRoomId)
        : AtomActionBase(state), _character(character), _targetRoomId(targetRoomId) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Character& _character;
    int _targetRoomId;
    bool _isRefused = false;
};

}  // namespace SharedModel
