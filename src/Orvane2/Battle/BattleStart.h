#pragma once
#include "Engine/Canvas/Graphic.h"

namespace Engine {
class CanvasGroup;
}

namespace Orvane2 {

class ShipBaseEntity;

// Has the pictures of a ship drawn as large as a battle shows it, also those that are hidden now: while the player
// thinks about an attack there is time.
void DrawForBattle(const ShipBaseEntity& ship);

// Lies over everything until both ships are there, and tells who fights whom.
class BattleStart : public Engine::Component {
public:
    Engine::Handle<Engine::CanvasGroup> cover;
    Engine::Handle<Engine::Label> title;

    void OnStart() override;
    COMPONENT

private:
    Engine::Routine Open();
};

}  // namespace Orvane2
