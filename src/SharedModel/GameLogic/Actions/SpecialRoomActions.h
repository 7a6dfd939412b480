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

struct GenerateAndroidCharacterAction : RoomStep {
    GenerateAndroidCharacterAction(GameState& state, Room& room, const CharacterDesign& design)
        : RoomStep(state, room), _design(design) {}
    void Execute() override;
    void ActionEnd(BattleView& view) override;

private:
    const CharacterDesign& _design;
    Character* _created = nullptr;
};

struct RunMedicalRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

struct RunRadarRoomAction : RoomStep {
    RunRadarRoomAction(GameState& state, Room& room, GamePlayer& opponent)
        : RoomStep(state, room), _opponent(opponent) {}
    void Execute() override;

private:
    GamePlayer& _opponent;
};

struct RunTrapRoomAction : RoomStep {
    using RoomStep::RoomStep;
    void Execute() override;
};

}  // namespace SharedModel
