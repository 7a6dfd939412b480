#pragma once
#include "Engine/Stage/Sprites.h"
#include "SharedModel/Models/Room/RoomBattle.h"

namespace Orvane2 {

// How a room looks in one state: its light, and what is there only then.
struct RoomLook {
    SharedModel::RoomState RoomState{};
    float Light = 1, Flicker = 0;
    std::vector<Engine::Handle<Engine::Object>> VisualEffects;
    RECORD
};

// Shows how a room fares: whole rooms are lit, hurt ones flicker, and those that are destroyed lie in the dark.
class RoomStateManager : public Engine::Component {
public:
    std::vector<RoomLook> VFXStates;                // the first one of a state holds
    Engine::Handle<Engine::SpriteRenderer> damage;  // as large as the room

    SharedModel::RoomState CurrentState() const { return _currentState; }
    void UpdateState(SharedModel::RoomState state);
    void SetModel(Engine::Object& model);  // whose lamp it is
    COMPONENT

private:
    SharedModel::RoomState _currentState = SharedModel::RoomState::Idle;
    Engine::Handle<Engine::Object> _model;
};

}  // namespace Orvane2
