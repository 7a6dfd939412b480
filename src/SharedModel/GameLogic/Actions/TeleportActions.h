#pragma once
#include <span>

#include "SharedModel/GameLogic/AtomAction.h"

// Crew that teleports to the other ship and back.
namespace SharedModel {

struct Character;
struct Room;

struct RunTeleportRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RunTeleportOutboundAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RunTeleportInboundAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

// To its place in the room for which it is heading, on whichever ship that is. Stays where it is while that room is
// shut.
struct CharacterCrossOverAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct CharacterCallsTeleportAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct RemoveCharacterFromTeleportListAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
};

struct UpdateCharacterTeleportGridAction : CharacterStep {
    UpdateCharacterTeleportGridAction(GameState& state, Character& character, double x, double y)
        : CharacterStep(state, character), _x(x), _y(y) {}
    void Execute() override;

private:
    double _x;
    double _y;
};

struct CharacterStartTeleportAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
    void ActionStart(BattleView& view) override;
};

struct CharacterFinishTeleportAction : CharacterStep {
    using CharacterStep::CharacterStep;
    void Execute() override;
    void ActionEnd(BattleView& view) override;
};

struct DeterminePathForCharacterAIWhenTeleportToDifferentShipAction : CharacterStep {
    DeterminePathForCharacterAIWhenTeleportToDifferentShipAction(GameState& state, Character& character,
                                                                 std::span<Room* const> candidates)
        : CharacterStep(state, character), _candidates(candidates) {}
    void Execute() override;

private:
    std::span<Room* const> _candidates;
};

}  // namespace SharedModel
