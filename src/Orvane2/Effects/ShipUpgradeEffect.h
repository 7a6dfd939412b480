#pragma once
#include "Engine/Stage/Sprites.h"
#include "Orvane2/Effects/ShaderAnimationController.h"

namespace Orvane2 {

class ShipBaseEntity;

// A finished upgrade is celebrated: sparks burst from all cells of the new hull, then its edge glows and trails follow
// the last of them.
class ShipUpgradeEffect : public Engine::Component {
public:
    static constexpr double WholeTime = 4;

    Engine::Handle<Engine::Object> trailEffect, energyEffect, exploreEffect;
    Engine::Handle<Engine::MeshRenderer> cells;  // from where they start, unseen
    Engine::Handle<ShaderAnimationController> edge;

    static void Prepare();  // its pictures may have to come first
    // Below the ship, until all is over.
    static void PlayOn(ShipBaseEntity& ship);
    void PlayEffectForShipEntity(ShipBaseEntity& ship);
    COMPONENT
};

}  // namespace Orvane2
