#pragma once
#include "Engine/Effects/Particles.h"
#include "Orvane2/Ships/ModuleEntityBase.h"

// Modules as a battle shows them: one class for each kind that does something.
namespace Orvane2 {

class ModuleEntityBattle : public ModuleEntityBase {
public:
    void UpdateModuleHpState() override;
    COMPONENT

protected:
    void Burst(float scale);  // an effect where it stands

    std::optional<double> _battleHp;  // since it was hit
};

class ModuleEntityTrap : public ModuleEntityBattle {
public:
    void Trigger() override;
    void Explode() override;
    COMPONENT
};

// A bomb that was sent into a room. It arrives out of thin air, sinks down, and is gone with its explosion, or when
// somebody has made it harmless.
class ModuleEntityExplosive : public ModuleEntityBattle {
public:
    void Initialize(std::shared_ptr<SharedModel::Item> item, RoomEntity* room) override;
    void Explode() override { _explosion = PlayExplosion(); }
    void Remove();
    COMPONENT

private:
    Engine::Routine Arrive();
    Engine::Routine PlayExplosion();
    Engine::Routine _explosion;
};

// Wears out with each blow.
class ModuleEntitySandbag : public ModuleEntityBattle {
public:
    void TakeDamage(double battleHp) override {
        _battleHp = battleHp;
        UpdateModuleHpState();
    }
    COMPONENT
};

class ModuleEntityTurret : public ModuleEntitySandbag {
public:
    Engine::Handle<Engine::ParticleSystem> turretDamageEffect;  // at its muzzle
    void Shoot() override { turretDamageEffect->Play(); }
    COMPONENT
};

class ModuleEntitySprinkler : public ModuleEntityBattle {
public:
    Engine::Handle<Engine::ParticleSystem> waterEffect;
    void SetRaining(bool rains);  // it ends with the fire in its room
    COMPONENT

private:
    Engine::Routine Rain();
    Engine::Routine _rain;
};

std::string GetBattleModuleTemplateByType(SharedModel::ModuleType type);

}  // namespace Orvane2
