#pragma once
#include "Engine/Canvas/Graphic.h"
#include "Engine/Stage/Camera.h"

namespace Engine {
class CanvasGroup;
}

namespace Orvane2 {

class GlitchEffectController;
class ShipBaseEntity;

// Has the pictures of a ship drawn as large as a battle shows it, also those that are hidden now: while the player
// thinks about an attack there is time.
void DrawForBattle(const ShipBaseEntity& ship);

// Until both ships are there, it shows them bow to bow and tells who fights whom.
class BattleStart : public Engine::Component {
public:
    Engine::Handle<Engine::CanvasGroup> cover;
    Engine::Handle<Engine::Label> title;
    Engine::Handle<GlitchEffectController> startTextEffectController;
    Engine::Handle<Engine::Camera> ownBow, otherBow;  // each shows its half

    void OnStart() override;
    void Update() override;
    COMPONENT

private:
    Engine::Routine StartTextAnimation();
    Engine::Routine Open();
    float _apart = 1;
};

}  // namespace Orvane2
