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
    // An effect where it stands, of that size.
    void Explode(float scale);

private:
    bool _firstLoaded = false;
};

class ModuleEntityTrap : public ModuleEntityBattle {
public:
    void Trigger() override;
    COMPONENT

protected:
    void OnModuleActivated() override;
};

// A bomb that was sent into a room. It arrives out of thin air, sinks down, and is gone with its explosion.
class ModuleEntityExplosive : public ModuleEntityBattle {
public:
    void Initialize(std::shared_ptr<SharedModel::Item> item, RoomEntity* room, int positionIndex) override;
    Engine::Routine PlayExplosion();  // whether or not it was activated before
    COMPONENT

protected:
    void OnModuleActivated() override { PlayExplosion(); }

private:
    Engine::Routine Arrive();
};

// Wears out with each blow.
class ModuleEntitySandbag : public ModuleEntityBattle {
public:
    void TakeDamage() override { UpdateModuleHpState(); }
    COMPONENT
};

class ModuleEntityTurret : public ModuleEntitySandbag {
public:
    Engine::Handle<Engine::ParticleSystem> turretDamageEffect;  // at its muzzle
    void Shoot() override { turretDamageEffect->Play(); }
    COMPONENT
};

// Rains until the fire in its room is out.
class ModuleEntitySprinkler : public ModuleEntityBattle {
public:
    Engine::Handle<Engine::ParticleSystem> waterEffect;
    COMPONENT

protected:
    void OnModuleActivated() override;
    void OnModuleDisabled() override { waterEffect->Stop(); }

private:
    Engine::Routine StopWhenFireIsOut();
    Engine::Routine _raining;
};

std::string GetBattleModuleTemplateByType(SharedModel::ModuleType type);

}  // namespace Orvane2
