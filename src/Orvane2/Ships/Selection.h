#pragma once
#include "Core/Event.h"
#include "Orvane2/Ships/GameEntity.h"

namespace Orvane2 {

// What the player has picked in a scene: a room, one of the crew or a module. There is one at a time.
class Selection {
public:
    inline static Core::Event<> Changed;

    static GameEntity* Picked() { return _picked.TryGet(); }
    static void Pick(GameEntity* entity) {  // null picks nothing
        if (entity == Picked()) return;
        if (GameEntity* const before = Picked()) before->SetSelected(false);
        _picked = entity;
        if (entity) entity->SetSelected(true);
        Changed();
    }

private:
    inline static Engine::Handle<GameEntity> _picked;
};

// Held as long as something hangs on the pointer: cameras stand still, and nothing else can be picked.
class PointerTaken {
public:
    PointerTaken() { ++_count; }
    PointerTaken(const PointerTaken&) = delete;
    ~PointerTaken() { --_count; }
    static bool IsSo() { return _count; }

private:
    inline static int _count = 0;
};

}  // namespace Orvane2
