#pragma once
#include "Engine/Math.h"

namespace Orvane2 {

class GameEntity;
class RoomBattleEntity;

// What a battle lets the player do with the weapons and the crew of their ship: GameScreen::Part<IBattleAim>() is the
// present one's.
struct IBattleAim {
    virtual ~IBattleAim() = default;
    virtual bool CanAim(const GameEntity& source) const = 0;
    // Nothing happens where nothing is picked that could aim at it.
    virtual void AimPickedAt(RoomBattleEntity& room) = 0;
    // Until the pointer is released. It was pressed there, in pixels.
    virtual void Drag(GameEntity& source, Engine::Vector2 from) = 0;
};

}  // namespace Orvane2
