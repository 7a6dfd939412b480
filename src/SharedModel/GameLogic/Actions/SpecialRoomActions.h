#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Android, medical, radar and trap rooms.
namespace SharedModel {

struct Character;
struct CharacterDesign;
struct Room;

struct RunAndroidRoomAction : AtomActionBase {
    RunAndroidRoomAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct GenerateAndroidCharacterAction : AtomActionBase {
    GenerateAndroidCharacterAction(GameState& state, Room& room, const CharacterDesign& design)
        : AtomActionBase(state), _room(room), _design(design) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    Room& _room;
    const CharacterDesign& _design;
    Character* _created = nullptr;
};

struct RunMedicalRoomAction : AtomActionBase {
    RunMedicalRoomAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct RunRadarRoomAction : AtomActionBase {
    RunRadarRoomAction(GameState& state, Room& room, GamePlayer& opponent)
        : AtomActionBase(state), _room(room), _opponent(opponent) {}
    void Execute() override;

private:
    Room& _room;
    GamePlayer& _opponent;
};

struct RunTrapRoomAction : AtomActionBase {
    RunTrapRoomAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

}  // namespace SharedModel
