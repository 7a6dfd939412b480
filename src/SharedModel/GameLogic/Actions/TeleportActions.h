#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Crew that teleports to the other ship and back.
namespace SharedModel {

struct Character;
struct Room;

struct RunTeleportRoomAction : AtomActionBase {
    RunTeleportRoomAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RunTeleportOutboundAction : AtomActionBase {
    RunTeleportOutboundAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RunTeleportInboundAction : AtomActionBase {
    RunTeleportInboundAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct CharacterCallsTeleportAction : AtomActionBase {
    CharacterCallsTeleportAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct RemoveCharacterFromTeleportListAction : AtomActionBase {
    RemoveCharacterFromTeleportListAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;

private:
    Character& _character;
};

struct UpdateCharacterTeleportGridAction : AtomActionBase {
    UpdateCharacterTeleportGridAction(GameState& state, Character& character, double x, double y)
        : AtomActionBase(state), _character(character), _x(x), _y(y) {}
    void Execute() override;

private:
    Character& _character;
    double _x;
    double _y;
};

struct CharacterStartTeleportAction : AtomActionBase {
    CharacterStartTeleportAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;
    void ActionStart(BattleView& view) override;

private:
    Character& _character;
};

struct CharacterFinishTeleportAction : AtomActionBase {
    CharacterFinishTeleportAction(GameState& state, Character& character)
        : AtomActionBase(state), _character(character) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Character& _character;
};

struct DeterminePathForCharacterAIWhenTeleportToDifferentShipAction : AtomActionBase {
    DeterminePathForCharacterAIWhenTeleportToDifferentShipAction(GameState& state, Character& character,
                                                                 std::vector<Room*> candidates)
        : AtomActionBase(state), _character(character), _candidates(std::move(candidates)) {}
    void Execute() override;

private:
    Character& _character;
    std::vector<Room*> _candidates;
};

}  // namespace SharedModel
