#pragma once
#include "Orvane2/Ships/GameEntity.h"

namespace Orvane2 {

// What the player has picked in a scene: a room, one of the crew or a module. There is one at a time.
class Selection {
public:
    static GameEntity* Picked() { return _picked.TryGet(); }
    static void Pick(GameEntity* entity) {  // null picks nothing
        if (GameEntity* const before = Picked()) before->SetSelected(false);
        _picked = entity;
        if (entity) entity->SetSelected(true);
    }

private:
    inline static Engine::Handle<GameEntity> _picked;
};

}  // namespace Orvane2
