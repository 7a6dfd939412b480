#pragma once
#include "SharedModel/GameLogic/AtomAction.h"

// Android, medical, radar and trap rooms.
namespace SharedModel {

struct Room;

struct RunAndroidRoomAction : AtomActionBase {
    RunAndroidRoomAction(GameState& state, Room& room) : AtomActionBase(state), _room(room) {}
    void Execute() override;

private:
    Room& _room;
};

struct GenerateAndroidCharacterAction : AtomActionBase {
    GenerateAndroidCharacterAction(GameState& state, Room& room, int characterDesignId, bool createAndroid)
        : AtomActionBase(state), _room(room), _characterDesignId(characterDesignId), _createAndroid(createAndroid) {}
    void Execute() override;

private:
    Room& _room;
    int _characterDesignId;
    bool _createAndroid;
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
