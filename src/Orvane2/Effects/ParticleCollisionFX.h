#pragma once
#include "Engine/Effects/Particles.h"
#include "Orvane2/Ships/ShieldBattleEntity.h"

namespace Orvane2 {

// Lets the particles beside it end on a floor or at a shield, with an effect of their own: rain splashes, and a shield
// rings where debris meets it.
class ParticleCollisionFX : public Engine::Component {
public:
    std::string collisionFXTemplate;  // made for a wall that looks to the right
    float lifeTime = 1.5f;
    Engine::Handle<Engine::Object> floor;  // as high as this object stands
    Engine::Handle<ShieldBattleEntity> shield;

    void OnWake() override;
    COMPONENT

private:
    bool Meet(Engine::Vector3 from, Engine::Vector3 to) const;
};

}  // namespace Orvane2
