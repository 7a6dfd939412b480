#pragma once
#include "Core/Event.h"
#include "Engine/Stage/Sprites.h"
#include "SharedModel/Models/Room/RoomBattle.h"

namespace SharedModel {
enum class ItemType : int;
}

namespace Orvane2 {

class ShipBaseEntity;

// How a room looks in one state: its light, and what is there only then.
struct RoomLook {
    SharedModel::RoomState RoomState{};
    float Light = 1, Flicker = 0;
    std::vector<Engine::Handle<Engine::Object>> VisualEffects;
    RECORD
};

// Shows how a room fares: whole rooms are lit, hurt ones flicker, and those that are destroyed or without power lie in
// the dark.
class RoomStateManager : public Engine::Component {
public:
    std::vector<RoomLook> VFXStates;                // the first one of a state holds
    Engine::Handle<Engine::SpriteRenderer> damage;  // as large as the room

    SharedModel::RoomState CurrentState() const { return _currentState; }
    // Where it begins anew, its parts move as if the state had just come.
    void UpdateState(SharedModel::RoomState state, bool hasPower = true, bool beginsAnew = false);
    void SetModel(Engine::Object& model);  // whose lamp it is
    COMPONENT

private:
    void Show();

    SharedModel::RoomState _currentState = SharedModel::RoomState::Idle;
    bool _hasPower = true;
    Engine::Handle<Engine::Object> _model;
};

// On the picture of a room that stores minerals or gas: what is called fill1, fill2 and so on there stands as high as
// the ship's stock.
class StorageRoomStateManager : public Engine::Component {
public:
    void Follow(ShipBaseEntity& ship, SharedModel::ItemType resource);
    void UpdateStorage(float fraction);
    void OnDestroy() override { _stock = {}; }  // while the ship still has its events
    COMPONENT

private:
    Core::Subscription _stock;
};

}  // namespace Orvane2
