#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Android, medical, radar and trap rooms.
namespace SharedModel {

struct Character;
struct CharacterDesign;
struct Room;

struct RunAndroidRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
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

struct RunMedicalRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RunRadarRoomAction : AtomActionBase {
    RunRadarRoomAction(GameState& state, Room& room, GamePlayer& opponent)
        : AtomActionBase(state), _room(room), _opponent(opponent) {}
    void Execute() override;

private:
    Room& _room;
    GamePlayer& _opponent;
};

struct RunTrapRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

}  // namespace SharedModel
