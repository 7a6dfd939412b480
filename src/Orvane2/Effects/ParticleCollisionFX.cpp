#include "Orvane2/Effects/ParticleCollisionFX.h"

#include <cmath>
#include <glm/trigonometric.hpp>

#include "Core/Log.h"
#include "Engine/Effects/EffectPool.h"
#include "Engine/Rotation.h"

namespace Orvane2 {

using Engine::Vector3;
using Hit = ShieldBattleEntity::Hit;

DESCRIBE_COMPONENT(ParticleCollisionFX, Engine::Component)
    MEMBERS(collisionFXTemplate, lifeTime, floor, shield)
END

void ParticleCollisionFX::OnWake() {
    Object().Get<Engine::Particles>()->Meets = [this](Vector3 from, Vector3 to) { return Meet(from, to); };
}

static std::optional<Hit> MeetFloor(float height, Vector3 from, Vector3 to) {
    if (from.y < height || to.y >= height) return std::nullopt;
    return Hit{from + (to - from) * ((from.y - height) / (from.y - to.y)), {0, 1, 0}};
}

bool ParticleCollisionFX::Meet(Vector3 from, Vector3 to) const {
    std::optional<Hit> hit = floor ? MeetFloor(floor->WorldPosition().y, from, to) : std::nullopt;
    if (!hit && shield && shield->Holds() && (hit = shield->Meet(from, to)))
        shield->forceFieldEntity->ApplyImpact(hit->Point, hit->Normal);
    if (!hit) return false;
    if (collisionFXTemplate.empty()) {
        Core::LogWarning(Object().Path() + " has no template for what its particles hit.");
        return true;
    }
    Engine::Object& parent = *Object().Parent();
    Engine::Object& effect = Engine::EffectPool::Take(collisionFXTemplate, parent, parent.ToLocal(hit->Point));
    effect.SetWorldRotation(Engine::FromAngles({0, 0, glm::degrees(std::atan2(hit->Normal.y, hit->Normal.x))}));
    Engine::EffectPool::ReleaseLater(effect, lifeTime);
    return true;
}

}  // namespace Orvane2
