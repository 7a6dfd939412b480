#include "Orvane2/Ships/BattleModules.h"

#include "Engine/Effects/EffectPool.h"
#include "Orvane2/Ships/Rooms/RoomEntity.h"
#include "SharedModel/Models/Battle.h"
#include "SharedModel/Models/Designs/ItemDesign.h"
#include "SharedModel/Models/Item.h"
#include "SharedModel/Models/Room/Room.h"
#include "TenvoEngine/Theme.h"

namespace Orvane2 {

using Engine::Vector3;
using TenvoEngine::Theme;

DESCRIBE_COMPONENT(ModuleEntityBattle, ModuleEntityBase)
END
DESCRIBE_COMPONENT(ModuleEntityTrap, ModuleEntityBattle)
END
DESCRIBE_COMPONENT(ModuleEntityExplosive, ModuleEntityBattle)
END
DESCRIBE_COMPONENT(ModuleEntitySandbag, ModuleEntityBattle)
END
DESCRIBE_COMPONENT(ModuleEntityTurret, ModuleEntitySandbag)
    MEMBERS(turretDamageEffect)
END
DESCRIBE_COMPONENT(ModuleEntitySprinkler, ModuleEntityBattle)
    MEMBERS(waterEffect)
END

std::string GetBattleModuleTemplateByType(SharedModel::ModuleType type) {
    switch (type) {
        case SharedModel::ModuleType::Trap: return "Ships/Modules/Trap";
        case SharedModel::ModuleType::Sandbag: return "Ships/Modules/Sandbag";
        case SharedModel::ModuleType::WaterSprinkler: return "Ships/Modules/Sprinkler";
        case SharedModel::ModuleType::Turret: return "Ships/Modules/Turret";
        case SharedModel::ModuleType::Bomb: return "Ships/Modules/Bomb";
        default: return "Ships/Modules/Battle";
    }
}

void ModuleEntityBattle::UpdateModuleHpState() {
    const SharedModel::ItemDesign& design = SharedModel::OrBlank(_item->ItemDesign());
    const bool hasHp = SharedModel::Battle::ModuleTypesWithHp.contains(design.ModuleType);
    if (design.IsDestroyed()) {
        UpdateModuleDisplayState(DESTROY_STATE);
        if (!hasHp) StopAnimation();
        return;
    }
    if (!hasHp || !_battleHp) return UpdateModuleDisplayState(NORMAL_STATE);
    const double most = design.EnhancementPoint * 100.0;
    const double left = most > 0 ? std::clamp(*_battleHp / most, 0.0, 1.0) : 0;
    UpdateModuleDisplayState(DESTROY_STATE - DESTROY_STATE * static_cast<float>(left));
    if (*_battleHp <= 0) StopAnimation();
}

void ModuleEntityBattle::Burst(float scale) {
    Engine::EffectPool::PlayOnce("Effects/Explosion", *Object().Parent(),
                                 Object().Placement().Position + Vector3(0, 15, 0), Vector3(scale));
}

// ---- Traps ----

void ModuleEntityTrap::Trigger() {
    Theme::PlaySound("Beep");
    Engine::Tween::Pulse(Object(), 1.3f, 0.1);
}

void ModuleEntityTrap::Explode() {
    UpdateModuleDisplayState(DESTROY_STATE);
    Theme::PlaySound("Grenade");
    Burst(0.5f);
}

// ---- Bombs ----

void ModuleEntityExplosive::Initialize(std::shared_ptr<SharedModel::Item> item, RoomEntity* room) {
    ModuleEntityBattle::Initialize(std::move(item), room);
    Arrive();
}

Engine::Routine ModuleEntityExplosive::Arrive() {
    constexpr float Above = 40, BelowCeiling = 10, HeightOfEffect = 18;
    const Vector3 place = Object().Placement().Position;
    const float height = _moduleRoomEntity ? std::min(Above, _moduleRoomEntity->Height() - BelowCeiling) : Above;
    Object().SetPosition(place + Vector3(0, height, 0));
    model->Object().SetActive(false);
    const float aside = model->Object().Placement().Position.x;
    Engine::EffectPool::PlayOnce("Effects/Teleport", Object(), {aside, -HeightOfEffect, 0});  // it rises
    co_await Engine::Wait(1.5);
    model->Object().SetActive(true);
    Theme::PlaySound("Beep");
    Engine::Tween::Position(Object(), place, 2);
}

Engine::Routine ModuleEntityExplosive::PlayExplosion() {
    UpdateModuleDisplayState(DESTROY_STATE);
    Theme::PlaySound("MegaExplosion");
    Burst(1);
    co_await Engine::Wait(2);
    Object().Destroy();
}

void ModuleEntityExplosive::Remove() {
    constexpr double FadeTime = 0.5;
    if (_explosion.IsRunning()) return;  // which ends with it
    Engine::Tween::Scale(Object(), Vector3(0.01f), FadeTime).OnComplete([this] { Object().Destroy(); });
}

// ---- Sprinklers ----

void ModuleEntitySprinkler::SetRaining(bool rains) {
    if (rains == _rain.IsRunning()) return;
    if (rains) {
        _rain = Rain();
    } else {
        _rain.Stop();
        waterEffect->Stop();
    }
}

// Some drops are seen also where they have put the fire out at once.
Engine::Routine ModuleEntitySprinkler::Rain() {
    constexpr double TimeOfDrops = 0.2;
    waterEffect->Play();
    do co_await Engine::Wait(TimeOfDrops);
    while (_moduleRoomEntity && _moduleRoomEntity->Room->Fire > 0);
    waterEffect->Stop();
}

}  // namespace Orvane2
